import type { Ticket } from '@plivan/contract/records/ticket.ts'
import { useState } from 'react'
import { Link } from 'react-router'
import { errorMessage } from '../../../core/errors/api-error.ts'
import { ROUTES } from '../../../core/routes.ts'
import { saveChartsToData } from '../../../data/entry/save-charts.ts'
import { Button } from '../../../kit/buttons/button.tsx'
import { LoadingButton } from '../../../kit/buttons/loading-button.tsx'
import { toast } from '../../../kit/layers/toast.tsx'
import { Icon } from '../../../kit/look/icon.tsx'
import { InlineError } from '../../../kit/text/inline-error.tsx'
import { useMountedRef } from '../../../kit/watch/mounted-ref.ts'
import { showFailure } from '../../../work/answers/show-result.ts'
import { recordSavedToData, useSharedTaskState } from '../../../work/record/shared-task.ts'
import { resultCards } from '../../../work/results/result-cards.ts'
import { metaInsightsCharts } from './insights-charts.ts'
import { INSIGHTS_COPY } from './insights-copy.ts'

const COPY = INSIGHTS_COPY.save

/** Offers to save an answer about the ads to the data board. */
export function SaveToData({ ticket }: { ticket: Ticket }) {
  const answers = resultCards(ticket.execution.result).flatMap((card) =>
    card.kind === 'meta_insights' ? [card.result] : [],
  )
  const { savedToData } = useSharedTaskState(ticket.id)
  const [saving, setSaving] = useState(false)
  const [error, setError] = useState('')
  const isShown = useMountedRef()
  if (answers.length === 0) return null

  async function saveToData() {
    if (saving) return
    setError('')
    const charts = answers.flatMap(metaInsightsCharts)
    if (charts.length === 0) {
      setError(COPY.nothing)
      return
    }
    setSaving(true)
    try {
      await saveChartsToData(COPY.from(ticket.number), charts)
      toast.success(COPY.done(ticket.title || COPY.untitled))
      // The charts are saved, even if the chat fails to record that.
      await recordSavedToData(ticket.id).catch(() => {})
    } catch (failure) {
      if (isShown.current) setError(errorMessage(failure))
      else showFailure(failure, 'task_save_to_data', COPY.notSaved)
    } finally {
      setSaving(false)
    }
  }

  return (
    <div className="flex flex-wrap items-center gap-2">
      <Button size="sm" onClick={() => void saveToData()}>
        <LoadingButton isLoading={saving}>
          <Icon name="chart" />
          {COPY.action}
        </LoadingButton>
      </Button>
      {savedToData && (
        <Button asChild size="sm" variant="ghost">
          <Link to={ROUTES.data}>
            <Icon name="check" />
            {COPY.saved}
          </Link>
        </Button>
      )}
      {error && <InlineError>{error}</InlineError>}
    </div>
  )
}
