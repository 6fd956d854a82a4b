import { Button } from '../../kit/buttons/button.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { ApprovalHoldNotice, approvalSentence } from '../../settings/entry/approval-hold-notice.tsx'
import { dropHeld, type HeldChange, useHeldChanges } from '../operations/held-changes.ts'
import { showResult } from '../operations/show-result.ts'
import { ARRANGE_COPY } from './arrange-copy.ts'

/** Changes that wait for an approval. Whoever may give it does so here. */
export function HeldNotices() {
  const { changes } = useHeldChanges()
  if (changes.length === 0) return null
  return (
    <ul className="mb-4 flex flex-col gap-2">
      {changes.map((held) => (
        <li key={held.what} className="flex items-center gap-2">
          <div className="min-w-0 flex-1">
            <ApprovalHoldNotice
              hold={held.hold}
              message={`${held.what} · ${approvalSentence(held.hold)}`}
              summary={held.what}
              action={ARRANGE_COPY.approve}
              onRetry={() => sendAgain(held)}
            />
          </div>
          <Button
            variant="ghost"
            size="icon-sm"
            aria-label={ARRANGE_COPY.dropHeld(held.what)}
            title={ARRANGE_COPY.dropHeld(held.what)}
            onClick={() => dropHeld(held)}
          >
            <Icon name="x" />
          </Button>
        </li>
      ))}
    </ul>
  )
}

async function sendAgain(held: HeldChange) {
  const result = await held.again()
  // The notice stays and says why.
  if (!result.ok && 'message' in result) throw new Error(result.message)
  dropHeld(held)
  showResult(result, 'held_change')
}
