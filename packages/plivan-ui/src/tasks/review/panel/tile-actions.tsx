import { Icon } from '../../../kit/look/icon.tsx'
import { MediaButton } from '../../../kit/media/media-button.tsx'
import { REVIEW_COPY as COPY } from '../review-copy.ts'
import { retryResult } from '../verdicts/change-result.ts'
import { dropHeld, holdApprove } from '../verdicts/held-approvals.ts'
import { judge } from '../verdicts/judge.ts'
import { type ReviewDesk, useReview } from '../verdicts/review-desk.ts'
import { canAskChange, canSkip, categoryOf } from '../verdicts/verdict-rights.ts'
import { askForChange } from '../words/focus-words.ts'
import type { PanelCard } from './panel-model.ts'
import { resultName } from './result-words.ts'

interface TileActionsProps {
  desk: ReviewDesk
  card: PanelCard
  disabled: boolean
  state: 'open' | 'held' | 'sending'
  onFull: () => void
}

/** The decisions available for a result, at the bottom of its picture. */
export function TileActions({ desk, card, disabled, state, onFull }: TileActionsProps) {
  const { variant, ticket, waits } = card
  const name = resultName(variant)
  const chosen = useReview(desk.chatId, ({ categories }) => categories[variant.id] ?? null)
  const { needs } = categoryOf(variant, chosen)
  if (state === 'sending' || disabled || !waits) return null
  if (state === 'held') {
    return (
      <Foot>
        <MediaButton
          look="white"
          className="flex-1"
          // Ignores the second click of a double click on "Approve", which hits this button.
          onClick={({ detail }) => detail < 2 && dropHeld(desk, [variant.id])}
        >
          <Icon name="undo" />
          {COPY.undo}
        </MediaButton>
      </Foot>
    )
  }
  if (variant.status === 'failed') {
    return (
      <Foot>
        <MediaButton
          look="white"
          className="flex-1"
          onClick={() => void retryResult(desk, variant)}
        >
          {COPY.retry}
        </MediaButton>
        {canSkip(variant) && (
          <MediaButton
            size="icon-sm"
            aria-label={`${COPY.skip}: ${name}`}
            title={COPY.skip}
            onClick={() => void judge(desk, { verdict: 'skip', press: 'skip' }, [variant])}
          >
            <Icon name="x" />
          </MediaButton>
        )}
      </Foot>
    )
  }
  if (variant.status !== 'pending') return null
  return (
    <Foot>
      {needs ? (
        <MediaButton look="amber" className="flex-1" onClick={onFull}>
          {COPY.full_view.category}
        </MediaButton>
      ) : (
        <MediaButton
          look="white"
          className="flex-1"
          aria-label={`${COPY.approve} ${name}`}
          onClick={() => holdApprove(desk, variant)}
        >
          <Icon name="check" />
          {COPY.approve}
        </MediaButton>
      )}
      {canAskChange(ticket, variant) && (
        <MediaButton
          size="icon-sm"
          aria-label={COPY.changeName(name)}
          title={COPY.change}
          onClick={() => askForChange(desk.chatId, variant)}
        >
          <Icon name="edit" />
        </MediaButton>
      )}
    </Foot>
  )
}

const Foot = ({ children }: { children: React.ReactNode }) => (
  <div className="absolute inset-x-2 bottom-2 flex gap-1.5">{children}</div>
)
