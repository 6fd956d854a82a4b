import type { CreditPriceList } from '@plivan/contract/records/credits.ts'
import { Button } from '../../../kit/buttons/button.tsx'
import { Badge } from '../../../kit/look/badge.tsx'
import { LoadingSpinner } from '../../../kit/progress/spinner.tsx'
import { cn } from '../../../lib/cn.ts'
import { num } from '../../../lib/figures.ts'
import { countOf } from '../../entry/credit-costs.ts'
import {
  type Cycle,
  isPaidPlan,
  perMonth,
  saveOf,
  yearlyTotal,
} from '../../entry/plan-catalogue.ts'
import { PLANS_COPY as COPY } from '../plans-copy.ts'
import type { PickerCard } from './picker-cards.ts'

interface PlanCardProps {
  card: PickerCard
  cycle: Cycle
  /** True if any plan is cheaper when paid yearly. Every card then reserves space for its saving. */
  saves: boolean
  prices: CreditPriceList | null
  /** The day on which a planned change of plan happens. */
  begins: string | null
  busyPlan: string | null
  onPick: () => void
}

/** Actions whose buttons only show a status. */
const SETTLED: PickerCard['action'][] = ['own', 'next', 'awaited']

export function PlanCard({ card, cycle, saves, prices, begins, busyPlan, onPick }: PlanCardProps) {
  const { offer, action, forward, was } = card
  const { id, name, credits, recommended } = offer
  const price = perMonth(offer, cycle)
  const isOwn = action === 'own' || action === 'keep'
  return (
    <section
      aria-label={name}
      data-plan={id}
      className={cn(
        'flex flex-col rounded-14 bg-bg-3 p-5 text-left shadow-card light:bg-bg-2',
        recommended && !isOwn && 'shadow-ring-select',
        isOwn && 'bg-glass-1',
      )}
    >
      <h3 className="flex h-6 items-center gap-2 text-14 font-semibold">
        {name}
        {recommended && <Badge tone="blue">{COPY.recommended}</Badge>}
      </h3>
      <p className="mt-2.5 flex items-baseline gap-1.5 tabular-nums">
        <span className="text-32 font-semibold">${num(price)}</span>
        <span className="text-13 text-ink-3">{COPY.perMonth}</span>
        {was !== null && (
          <s className="text-14 text-ink-3" aria-label={COPY.before(num(was))}>
            ${num(was)}
          </s>
        )}
      </p>
      <p className="text-12 text-ink-3">{billingLine(card, cycle)}</p>
      {saves && (
        <p className="min-h-4 text-12 font-medium text-green-text">{savingLine(card, cycle)}</p>
      )}
      <hr className="my-4 h-px border-0 bg-line-1" />
      <p className="text-14">
        <b className="font-semibold">{COPY.credits(num(credits))}</b>
        {COPY.aMonth}
      </p>
      {prices && <p className="mb-5 text-12 text-ink-3">{makesLine(credits, prices)}</p>}
      <Button
        block
        variant={forward ? 'primary' : 'secondary'}
        className="mt-auto"
        disabled={SETTLED.includes(action) || busyPlan !== null}
        onClick={onPick}
      >
        {(busyPlan === id || action === 'awaited') && <LoadingSpinner size="sm" tone="current" />}
        {BUTTONS[action](name, begins)}
      </Button>
    </section>
  )
}

const BUTTONS: Record<PickerCard['action'], (name: string, begins: string | null) => string> = {
  own: () => COPY.yourPlan,
  keep: COPY.keep,
  next: (_, begins) => COPY.begins(begins),
  awaited: () => COPY.awaited,
  start: COPY.look.startWith,
  move_up: COPY.moveUp,
  switch: COPY.switchTo,
}

function billingLine({ offer }: PickerCard, cycle: Cycle) {
  if (!isPaidPlan(offer)) return COPY.freeForever
  return cycle === 'yearly' ? COPY.billedYearly(num(yearlyTotal(offer))) : COPY.billedMonthly
}

function savingLine({ offer }: PickerCard, cycle: Cycle) {
  const amount = saveOf(offer)
  if (amount === 0) return null
  return (cycle === 'yearly' ? COPY.saveYearly : COPY.saveOnYearly)(num(amount))
}

function makesLine(credits: number, { video, image }: CreditPriceList) {
  const videos = countOf(credits, video)
  return COPY.makes(num(videos), num(countOf(credits, image)), videos === 1)
}
