import {
  type AnalysisState as State,
  planningAtMetaLimit,
  type TicketRequest,
} from '@plivan/contract/records/request.ts'
import { useState } from 'react'
import { api } from '../../../core/api/api.ts'
import { errorMessage } from '../../../core/errors/api-error.ts'
import { usePlivan } from '../../../core/store/plivan-store.ts'
import { Button } from '../../../kit/buttons/button.tsx'
import { Icon } from '../../../kit/look/icon.tsx'
import { taskEvents } from '../../../work/reading/chat-events.ts'

/** The states that end without a plan. */
const ENDS: Partial<Record<State, string>> = {
  failed: 'There is no plan: reading your request did not work.',
  uncertain: 'There is no plan: it is not clear what should be made. Say it in other words below.',
  cancelled: 'You stopped the planning.',
}

const COPY = {
  metaLimit: 'Meta’s usage limit is reached. Try again in a while.',
  retry: 'Try again',
}

interface AnalysisStateProps {
  request: TicketRequest
  /** True while planning is not possible. */
  disabled: boolean
}

/**
 * Says why the latest request has no plan, and offers to plan it again. Renders nothing if there is
 * no problem.
 */
export function AnalysisState({ request, disabled }: AnalysisStateProps) {
  const { ticketId, analysisState, analysisError } = request
  const [busy, setBusy] = useState(false)
  const [failure, setFailure] = useState<string | null>(null)
  const isAtMetaLimit = planningAtMetaLimit(request)
  const text = isAtMetaLimit ? COPY.metaLimit : ENDS[analysisState]
  if (text === undefined) return null

  async function retry() {
    const report = taskEvents(ticketId)
    const was = { analysis_state: isAtMetaLimit ? 'meta_limit' : analysisState }
    setBusy(true)
    setFailure(null)
    try {
      usePlivan.getState().setSnapshot(await api.tickets.retryAnalysis(ticketId))
      report('task_planning_retried', { ...was, success: true })
    } catch (error) {
      setFailure(errorMessage(error))
      report('task_planning_retried', { ...was, success: false })
    }
    setBusy(false)
  }

  return (
    <div data-state={analysisState} className="flex flex-col items-start gap-2">
      <p>{text}</p>
      {analysisError && <p className="text-13 text-ink-3">{analysisError}</p>}
      <Button type="button" size="sm" disabled={disabled || busy} onClick={() => void retry()}>
        <Icon name="refresh" />
        {COPY.retry}
      </Button>
      {failure && (
        <p role="alert" className="text-13 text-red-text">
          {failure}
        </p>
      )}
    </div>
  )
}
