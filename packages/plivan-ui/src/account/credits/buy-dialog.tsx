import type { CreditPurchaseOptions } from '@plivan/contract/records/credits.ts'
import { useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import { errorMessage } from '../../core/errors/api-error.ts'
import { queryClient } from '../../core/reads/query-client.ts'
import { useUiStore } from '../../frame/ui-store.ts'
import { Button } from '../../kit/buttons/button.tsx'
import { LoadingButton } from '../../kit/buttons/loading-button.tsx'
import {
  Dialog,
  DialogContent,
  DialogDescription,
  DialogFooter,
  DialogHeader,
  DialogTitle,
} from '../../kit/layers/dialog.tsx'
import { ErrorState } from '../../kit/layout/error-state.tsx'
import { LoadingPlaceholder } from '../../kit/progress/spinner.tsx'
import { InlineError } from '../../kit/text/inline-error.tsx'
import { num } from '../../lib/figures.ts'
import { makesWords } from '../entry/credit-costs.ts'
import { useCredits } from '../entry/credits.ts'
import { cardBrand, shownCard } from '../entry/payment-card.ts'
import { useBilling, visibleBilling } from '../entry/use-billing.ts'
import { purchaseOptions } from '../plans/purchase-options.ts'
import { AmountSlider } from './amount-slider.tsx'
import { CREDITS_COPY } from './credits-copy.ts'
import { CreditsWait } from './credits-wait.tsx'
import { missingCredits, purchasePrice, purchaseRange, purchaseStep } from './purchase-range.ts'
import { usePay } from './use-buying.ts'

const COPY = CREDITS_COPY.buy

/** Sells credits on top of the plan. The card is charged on a page of the payment provider. */
export function BuyCreditsDialog() {
  const open = useUiStore((ui) => ui.creditsBuyOpen)
  return (
    <Dialog open={open} onOpenChange={(next) => next || useUiStore.getState().closeBuyCredits()}>
      <DialogContent size="sm" data-testid="buy-credits">
        <DialogHeader>
          <DialogTitle>{COPY.title}</DialogTitle>
          <DialogDescription>{COPY.body}</DialogDescription>
        </DialogHeader>
        <Catalogue />
      </DialogContent>
    </Dialog>
  )
}

function Catalogue() {
  const read = useQuery(purchaseOptions, queryClient)
  // A copy, because closing the dialog clears the original while the dialog is still visible.
  const [need] = useState(useUiStore.getState().creditsBuyNeed)
  if (read.isPending) {
    return <LoadingPlaceholder height="h-56" message={COPY.loading} />
  }
  if (!read.data) {
    return (
      <ErrorState
        title={COPY.readFailed}
        message={read.error ? errorMessage(read.error) : COPY.unavailable}
        retrying={read.isFetching}
        onRetry={() => void read.refetch()}
        retryLabel={COPY.retry}
      />
    )
  }
  return <Amount options={read.data} need={need} />
}

function Amount({ options, need }: { options: CreditPurchaseOptions; need: number | null }) {
  const { balance, priceList, pricesKnown } = useCredits()
  // Computed only once, so that a new balance does not move the slider while the dialog is open.
  const [missing] = useState(() => missingCredits(need, balance))
  const range = purchaseRange(options, missing)
  const [amount, setAmount] = useState(range.start)
  const billing = visibleBilling(useBilling())
  const card = billing && shownCard(billing)
  const { pay, paying, failure } = usePay({ need, hasCard: Boolean(card) })
  const price = purchasePrice(amount, options)

  return (
    <>
      {need !== null && <p className="text-13 text-ink-2">{COPY.need(num(need), need === 1)}</p>}
      <div className="flex items-end justify-between gap-4">
        <div>
          <p className="text-32 font-semibold tabular-nums">{num(amount)}</p>
          <p className="text-13 text-ink-3">{pricesKnown && makesWords(amount, priceList)}</p>
        </div>
        {price && <p className="text-20 font-semibold tabular-nums">{price}</p>}
      </div>
      <AmountSlider
        range={range}
        step={purchaseStep(options)}
        value={amount}
        onValueChange={setAmount}
      />
      <p className="text-12 text-ink-3">
        {card ? COPY.card(cardBrand(card.brand), card.last4) : COPY.noCard}
      </p>
      {failure && <InlineError>{failure}</InlineError>}
      <DialogFooter>
        {balance !== null && (
          <span className="text-13 text-ink-3 tabular-nums">
            {COPY.after(num(balance + amount))}
          </span>
        )}
        <Button variant="primary" disabled={paying} onClick={() => void pay(amount)}>
          <LoadingButton isLoading={paying} loadingText={COPY.opening}>
            {price ? COPY.pay(price) : COPY.toPayment}
          </LoadingButton>
        </Button>
      </DialogFooter>
      {/* Last in the dialog, because it may disappear at any moment and must not move the button
          during a click. */}
      <CreditsWait />
    </>
  )
}
