import { useState } from 'react'
import type { ActionResult } from '../../../core/actions/action-result.ts'
import { Button } from '../../../kit/buttons/button.tsx'
import { PIECES_COPY } from '../../../kit/copy/pieces-copy.ts'
import { RadioCard, RadioCardGroup } from '../../../kit/fields/radio-card.tsx'
import { EmptyState } from '../../../kit/layout/empty-state.tsx'
import { ErrorState } from '../../../kit/layout/error-state.tsx'
import { Icon } from '../../../kit/look/icon.tsx'
import { LoadingSpinner } from '../../../kit/progress/spinner.tsx'
import type { useSuggestions } from '../../../suggestions/entry/suggestions.ts'
import { showResult } from '../../../work/answers/show-result.ts'
import { DoneView } from '../frame/result.tsx'
import { StepForm } from '../frame/step-form.tsx'
import { missionsCopy } from '../missions-copy.ts'

const COPY = missionsCopy.numbers

type Suggestions = ReturnType<typeof useSuggestions>

interface NextStepProps {
  suggestions: Suggestions
  picked: Suggestions['list'][number] | undefined
  onPick: (id: string) => void
}

/** The suggestions for the ads, one of which can be carried out here. */
export const NextStep = ({ suggestions, picked, onPick }: NextStepProps) => (
  <StepForm title={COPY.nextTitle}>
    {picked ? (
      <RadioCardGroup
        aria-label={COPY.nextTitle}
        value={picked.id}
        onValueChange={onPick}
        className="gap-2"
      >
        {suggestions.list.map(({ id, title, why }) => (
          <RadioCard key={id} value={id} title={title} description={why} />
        ))}
      </RadioCardGroup>
    ) : (
      <NothingPicked {...suggestions} />
    )}
  </StepForm>
)

function NothingPicked({ status, error, adapter }: Suggestions) {
  if (status === 'ready') {
    return <EmptyState icon={<Icon name="check-circle" />} title={COPY.nothingNext} />
  }
  return status === 'error' ? (
    <ErrorState
      title={COPY.nextFailed}
      message={error}
      retryLabel={PIECES_COPY.notice.retry}
      onRetry={() => void adapter.reload()}
    />
  ) : (
    <LoadingSpinner label={COPY.nextReading} />
  )
}

interface OutcomeProps {
  title: string
  message?: string
  undo?: () => Promise<ActionResult>
}

/** Says what was done, and offers to undo it. */
export function Outcome({ title, message, undo }: OutcomeProps) {
  const [phase, setPhase] = useState<'done' | 'undoing' | 'undone'>('done')

  async function takeBack(run: () => Promise<ActionResult>) {
    setPhase('undoing')
    const result = await run()
    setPhase(result.ok ? 'undone' : 'done')
    showResult(result, 'mission_undo')
  }

  return (
    <DoneView title={title} sub={phase === 'undone' ? COPY.taken : message}>
      {undo && phase !== 'undone' && (
        <Button
          disabled={phase === 'undoing'}
          onClick={() => void takeBack(undo)}
          className="self-start"
        >
          <Icon name="undo" />
          {COPY.undo}
        </Button>
      )}
    </DoneView>
  )
}
