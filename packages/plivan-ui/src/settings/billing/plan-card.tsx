import type { BillingVisible } from '@plivan/contract/records/billing.ts'
import { useCredits } from '../../account/entry/credits.ts'
import { paymentDueCode, usePaymentFailed } from '../../account/entry/payment-due.ts'
import {
  billedLine,
  planRank,
  planShown,
  scheduledLine,
} from '../../account/entry/plan-catalogue.ts'
import { SaleDoorTag } from '../../account/entry/sale-door-tag.tsx'
import { saleDoorTag, useSale } from '../../account/entry/sale.ts'
import { ContactUs, useCanContactUs } from '../../assistant/entry/support-door.tsx'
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
import { Fact, Facts } from '../../kit/layout/facts.tsx'
import { Badge } from '../../kit/look/badge.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { Progress } from '../../kit/progress/progress.tsx'
import { Note } from '../../kit/text/note.tsx'
import { num } from '../../lib/figures.ts'
import { billingClicked } from './billing-clicked.ts'
import { BILLING_COPY as COPY } from './billing-copy.ts'
import { PortalButton } from './portal-button.tsx'
import { includedSeats, nextDate, subscriptionTag } from './subscription.ts'
import type { BillingPortal } from './use-billing-portal.ts'

interface PlanCardProps {
  billing: BillingVisible
  portal: BillingPortal | null
}

export function PlanCard({ billing, portal }: PlanCardProps) {
  const { name, terms } = planShown(billing.plan, billing, useCredits())
  // The server reports a plan as free once it was stopped for a failed payment.
  const stopped = usePaymentFailed()
  const canContactUs = useCanContactUs()
  const tag = subscriptionTag(billing)
  const { used, limit } = billing.seats
  const next = nextDate(billing)
  const invoicesOrMore = billing.cancelAtPeriodEnd ? COPY.invoicesOrKeep : COPY.invoicesOrCancel
  const facts = [
    [COPY.included, includedSeats(billing.seats)],
    [COPY.subscription, tag?.label ?? COPY.noSubscription],
    [COPY.billed, billedLine(billing)],
    [next?.label, next?.value],
    [COPY.scheduled, scheduledLine(billing)],
  ] as const

  return (
    <Card>
      <CardHeader className="flex-wrap gap-y-1">
        <CardTitle className="text-16">
          {stopped || billing.plan === 'none' ? COPY.stoppedPlan : COPY.planTitle(name)}
        </CardTitle>
        {tag && <Badge tone={tag.tone}>{tag.label}</Badge>}
        {terms && !stopped && <CardMeta className="ml-0 basis-full text-13">{terms}</CardMeta>}
      </CardHeader>
      <CardContent>
        <Facts
          stacked
          className="grid-cols-[repeat(auto-fill,minmax(130px,1fr))] gap-y-4 border-t border-line-1 pt-4"
        >
          <Fact label={COPY.seats}>
            {limit === null ? COPY.seatsNoLimit(num(used)) : COPY.seatsUsed(num(used), num(limit))}
            {limit !== null && (
              <Progress className="mt-1.5" value={used} max={limit} label={COPY.seats} />
            )}
          </Fact>
          {facts.map(
            ([label, value]) =>
              value && (
                <Fact key={label} label={label}>
                  {value}
                </Fact>
              ),
          )}
        </Facts>
        {!billing.configured && <Note className="mt-3">{COPY.notConfigured}</Note>}
        {billing.configured && !billing.selfServe && (
          <Note className="mt-3 -mr-3 flex items-center gap-2 text-pretty">
            {planRank(billing.plan) > 0 ? COPY.byHand : COPY.noPlan}
            {canContactUs && <ContactUs title={COPY.title} code={paymentDueCode(billing.status)} />}
          </Note>
        )}
      </CardContent>
      <CardFooter className="-ml-4">
        {billing.selfServe && <ChangePlan billing={billing} />}
        <PortalButton
          action="invoices"
          portal={portal}
          manageUrl={billing.manageUrl}
          icon="receipt"
          variant="ghost"
        >
          {portal && next ? invoicesOrMore : COPY.invoices}
        </PortalButton>
      </CardFooter>
    </Card>
  )
}

function ChangePlan({ billing: { plan, plans } }: Pick<PlanCardProps, 'billing'>) {
  const sale = useSale()
  return (
    <Button
      variant="ghost"
      onClick={() => {
        billingClicked('change_plan', 'dialog')
        useUiStore.getState().openPlans('settings_billing')
      }}
    >
      <Icon name="sliders" />
      {COPY.changePlan}
      <SaleDoorTag tag={saleDoorTag(sale, plan, plans)} />
    </Button>
  )
}
