import { makesWords } from '../../account/entry/credit-costs.ts'
import { useCredits } from '../../account/entry/credits.ts'
import { usePaymentFailed } from '../../account/entry/payment-due.ts'
import { planName } from '../../account/entry/plan-catalogue.ts'
import { PlanRows } from '../../account/entry/plan-rows.tsx'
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

/** Hidden if the credits belong to an account at an outside video provider. */
export function CreditsCard({ className }: { className?: string }) {
  const credits = useCredits()
  const stopped = usePaymentFailed()
  const { source, balance, balanceText, plan, monthly, priceList, pricesKnown } = credits
  if (source !== 'zorvel' || balance === null) return null
  const name = planName(plan ?? 'free')
  const makes = pricesKnown ? makesWords(balance, priceList) : undefined
  const { openCreditHistory, openBuyCredits } = useUiStore.getState()

  return (
    <Card className={className}>
      <CardHeader className="flex-wrap gap-y-1">
        <CardTitle className="text-16">{COPY.title}</CardTitle>
        {!stopped && (
          <CardMeta className="ml-0 basis-full text-13">
            {monthly !== null && monthly > 0
              ? COPY.meta(name, num(monthly))
              : COPY.metaNoMonthly(name)}
          </CardMeta>
        )}
      </CardHeader>
      <CardContent className="grow">
        <PlanRows
          credits={credits}
          bar="md"
          className="grow justify-between border-t border-line-1 py-4"
        />
        <div className="flex items-center justify-between gap-4 border-t border-line-1 pt-4">
          <div>
            <p className="text-13 font-semibold">{COPY.total}</p>
            {makes && <p className="text-12 text-ink-3">{makes}</p>}
          </div>
          <p className="text-44 font-semibold tabular-nums">{balanceText}</p>
        </div>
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
