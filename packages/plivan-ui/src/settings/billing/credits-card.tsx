import { makesWords } from '../../account/entry/credit-costs.ts'
import { useCredits } from '../../account/entry/credits.ts'
import { usePaymentFailed } from '../../account/entry/payment-due.ts'
import { planName } from '../../account/entry/plan-catalogue.ts'
import { CreditsRow, PlanRows } from '../../account/entry/plan-rows.tsx'
import { useUiStore } from '../../frame/ui-store.ts'
import { Button } from '../../kit/buttons/button.tsx'
import {
  Card,
  CardContent,
  CardFooter,
  CardHeader,
  CardMeta,
  CardTitle,
} from '../../kit/layout/card.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { num } from '../../lib/figures.ts'
import { billingClicked } from './billing-clicked.ts'
import { BILLING_COPY } from './billing-copy.ts'

const COPY = BILLING_COPY.credits

/** Only the service's own credits are billed here. */
export function CreditsCard() {
  const credits = useCredits()
  const stopped = usePaymentFailed()
  const { source, balance, balanceText, plan, monthly, priceList, pricesKnown } = credits
  if (source !== 'zorvel' || balance === null) return null
  const name = planName(plan ?? 'free')
  const makes = pricesKnown ? makesWords(balance, priceList) : undefined
  const { openCreditHistory, openBuyCredits } = useUiStore.getState()

  return (
    <Card>
      <CardHeader>
        <CardTitle>{COPY.title}</CardTitle>
        {!stopped && (
          <CardMeta className="ml-0">
            {monthly !== null && monthly > 0
              ? COPY.meta(name, num(monthly))
              : COPY.metaNoMonthly(name)}
          </CardMeta>
        )}
      </CardHeader>
      <CardContent className="max-w-110 gap-3">
        <PlanRows credits={credits} bar="md" />
        <CreditsRow label={COPY.total} note={makes}>
          {balanceText}
        </CreditsRow>
      </CardContent>
      <CardFooter>
        <Button
          variant="ghost"
          className="-ml-4"
          onClick={() => {
            billingClicked('credit_history', 'dialog')
            openCreditHistory()
          }}
        >
          <Icon name="history" />
          {COPY.history}
        </Button>
        <Button
          variant="primary"
          className="ml-auto"
          onClick={() => {
            billingClicked('buy_credits', 'dialog')
            openBuyCredits('settings_billing')
          }}
        >
          <Icon name="plus" />
          {COPY.buy}
        </Button>
      </CardFooter>
    </Card>
  )
}
