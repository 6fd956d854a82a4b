import { creditLine } from '../../account/entry/credit-costs.ts'
import { useCredits } from '../../account/entry/credits.ts'
import { useUiStore } from '../../frame/ui-store.ts'
import { Button } from '../../kit/buttons/button.tsx'
import { LoadingButton } from '../../kit/buttons/loading-button.tsx'
import { DialogClose, DialogFooter } from '../../kit/layers/dialog.tsx'
import { InlineError } from '../../kit/text/inline-error.tsx'
import { cn } from '../../lib/cn.ts'
import { num } from '../../lib/figures.ts'
import { REUSE_COPY as COPY } from './reuse-copy.ts'

interface ReuseFootProps {
  cost: number
  label: string
  ready: boolean
  busy: boolean
  /** Why the last attempt failed, or null. */
  failure: string | null
  onStart: () => void
}

/** The start button with its price. If the operator has too few credits, it offers to buy more. */
export function ReuseFoot({ cost, label, ready, busy, failure, onStart }: ReuseFootProps) {
  const { balance } = useCredits()
  const { after, short } = creditLine(cost, balance)

  function press() {
    if (short) useUiStore.getState().openBuyCredits('library_reuse', cost)
    else onStart()
  }

  return (
    <>
      {failure && <InlineError>{failure}</InlineError>}
      <DialogFooter>
        <DialogClose asChild>
          <Button variant="ghost">{COPY.cancel}</Button>
        </DialogClose>
        <span className={cn('mr-2 text-12 tabular-nums', short ? 'text-amber-text' : 'text-ink-3')}>
          {after}
        </span>
        <Button
          variant="gen"
          cost={busy ? undefined : num(cost)}
          disabled={!ready || busy}
          onClick={press}
        >
          <LoadingButton isLoading={busy} loadingText={COPY.starting}>
            {label}
          </LoadingButton>
        </Button>
      </DialogFooter>
    </>
  )
}
