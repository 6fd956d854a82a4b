import type { ReactNode } from 'react'
import { Link } from 'react-router'
import { useCredits } from '../../account/entry/credits.ts'
import { usePaymentFailed } from '../../account/entry/payment-due.ts'
import { planShown, resetDay } from '../../account/entry/plan-catalogue.ts'
import { useLookAround } from '../../account/entry/plan-lock.ts'
import { SaleDoorTag } from '../../account/entry/sale-door-tag.tsx'
import { saleDoorTag, useSale } from '../../account/entry/sale.ts'
import { type useBilling, visibleBilling } from '../../account/entry/use-billing.ts'
import { ROUTES } from '../../core/routes.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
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
import { Skeleton } from '../../kit/progress/skeleton.tsx'
import { num } from '../../lib/figures.ts'
import { ACCOUNT_COPY } from './account-copy.ts'

const COPY = ACCOUNT_COPY.plan

const openPlans = () => useUiStore.getState().openPlans('settings_account')

interface PlanCardProps {
  billing: ReturnType<typeof useBilling>
}

/** What the account's plan includes, with links to billing and to other plans. */
export const PlanCard = ({ billing }: PlanCardProps) =>
  useLookAround() ? <PlansOffer /> : <CurrentPlan billing={billing} />

function PlansOffer() {
  const failed = usePaymentFailed()
  const sale = useSale()
  return (
    <Card data-testid="account-plan-card">
      <CardHeader>
        <CardTitle>{COPY.title}</CardTitle>
        <CardMeta className="ml-0">{failed ? COPY.failedMeta : COPY.noneMeta}</CardMeta>
      </CardHeader>
      <CardContent className="flex-row flex-wrap items-center justify-between gap-4">
        <p data-testid="account-plan-none">{failed ? COPY.failed : COPY.none}</p>
        <Button variant="primary" data-testid="account-plan-see" onClick={openPlans}>
          <Icon name={failed ? 'card' : 'layers'} />
          {failed ? COPY.updateCard : COPY.seePlans}
          {!failed && <SaleDoorTag tag={sale?.tag ?? null} tone="neutral" />}
        </Button>
      </CardContent>
    </Card>
  )
}

function CurrentPlan({ billing }: PlanCardProps) {
  const credits = useCredits()
  const sale = useSale()
  const sessionPlan = usePlivan(({ session }) => session?.plan)
  const visible = visibleBilling(billing)
  const plan = visible?.plan ?? credits.plan ?? (billing.isPending ? null : sessionPlan) ?? null
  const shown = plan === null ? null : planShown(plan, visible, credits)
  const day = resetDay(credits.resetsAt)
  const back = shown?.credits && day ? COPY.back(num(shown.credits), day) : null

  return (
    <Card data-testid="account-plan-card">
      <CardHeader>
        <CardTitle>{COPY.title}</CardTitle>
        {shown && (
          <CardMeta className="ml-0" data-testid="account-plan-meta">
            {COPY.meta(shown.name)}
          </CardMeta>
        )}
      </CardHeader>
      <CardContent className="grid grid-cols-2 gap-4 pb-4">
        <Half
          title={
            shown ? (
              <span data-testid="account-plan-name">{shown.name}</span>
            ) : (
              <Skeleton className="my-1 h-5 w-24 rounded-pill" />
            )
          }
          line={shown?.terms && <span data-testid="account-plan-terms">{shown.terms}</span>}
        />
        {credits.balance !== null && (
          <Half
            title={<span data-testid="account-plan-credits">{credits.balanceText}</span>}
            line={
              <span data-testid="account-plan-left">
                {[COPY.left, back].filter(Boolean).join(' · ')}
              </span>
            }
          />
        )}
      </CardContent>
      <CardFooter className="mx-(--card-pad) justify-between border-t border-line-1 px-0 pt-3.5 pb-4">
        <Button
          asChild
          variant="ghost"
          size="sm"
          className="-ml-3"
          data-testid="account-plan-billing"
        >
          <Link to={ROUTES.settingsBilling}>
            <Icon name="receipt" />
            {COPY.billing}
          </Link>
        </Button>
        {visible?.selfServe && (
          <Button size="sm" data-testid="account-plan-change" onClick={openPlans}>
            <Icon name="layers" />
            {COPY.change}
            <SaleDoorTag tag={saleDoorTag(sale, visible.plan, visible.plans)} />
          </Button>
        )}
      </CardFooter>
    </Card>
  )
}

const Half = ({ title, line }: { title: ReactNode; line: ReactNode }) => (
  <div className="min-w-0">
    <div className="text-20 font-semibold">{title}</div>
    <div className="text-13 text-pretty text-ink-3">{line}</div>
  </div>
)
