import { api } from '../../core/api/api.ts'
import { Button } from '../../kit/buttons/button.tsx'
import { PressGuard } from '../../kit/layers/press-guard.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { cn } from '../../lib/cn.ts'
import { ApprovalHoldNotice, approvalSentence } from './approval-hold-notice.tsx'
import { APPROVALS_COPY as COPY } from './approvals-copy.ts'
import { dropHeld, type HeldChange, addHeldChange, useHeldChanges } from './held-changes.ts'
import { showResult } from './show-result.ts'

/**
 * The changes that wait for an approval, or only the one named by `what`. Members who may approve
 * them can do so here.
 */
export function HeldNotices({
  what,
  className,
}: {
  what?: string | undefined
  className?: string
}) {
  const held = useHeldChanges(({ changes }) => changes)
  const changes = what === undefined ? held : held.filter((change) => change.what === what)
  if (changes.length === 0) return null
  return (
    <ul className={cn('flex flex-col gap-2', className)}>
      {changes.map((held, place) => (
        <li key={held.what} className="group/held flex items-center gap-2">
          <PressGuard meaning={String(place)}>
            <div className="min-w-0 flex-1">
              <ApprovalHoldNotice
                hold={held.hold}
                partly={held.partly}
                message={`${held.what} · ${approvalSentence(held.hold)}`}
                summary={held.what}
                action={COPY.approveAndGoOn}
                onRetry={() => sendAgain(held)}
              />
            </div>
            <Button
              variant="ghost"
              size="icon-sm"
              aria-label={COPY.drop(held.what)}
              title={COPY.drop(held.what)}
              // A change can no longer be dropped while its approval is being sent.
              className="group-has-aria-busy/held:invisible"
              onClick={() => dropHeld(held)}
            >
              <Icon name="x" />
            </Button>
          </PressGuard>
        </li>
      ))}
    </ul>
  )
}

async function sendAgain(held: HeldChange): Promise<void> {
  const result = await held.again()
  const hold = !result.ok && result.why === 'held' ? result.hold : held.hold
  if (hold.changeHash !== held.hold.changeHash) {
    const next = { ...held, hold }
    addHeldChange(next)
    // Ad sets that share a budget are held one by one, but approving the budget covers all of them.
    if (hold.rule !== held.hold.rule) return undefined
    const { rule, changeHash } = hold
    await api.approvals.approve({ rule, changeHash, summary: held.what })
    return sendAgain(next)
  }
  // The notice stays, and shows the error.
  if (!result.ok && 'message' in result) throw new Error(result.message)
  dropHeld(held)
  return showResult(result, 'held_change')
}
