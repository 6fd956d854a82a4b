import type { BillingInterval, PlanOffer } from '@plivan/contract/records/billing.ts'
import type { PlanSale } from '@plivan/contract/records/content.ts'
import type { CreditPriceList, CreditPurchaseOptions } from '@plivan/contract/records/credits.ts'
import { track } from '../../../core/analytics/track.ts'
import { Segmented } from '../../../kit/fields/segmented.tsx'
import { Badge } from '../../../kit/look/badge.tsx'
import { Icon } from '../../../kit/look/icon.tsx'
import { formatMoney } from '../../../lib/currency.ts'
import { num } from '../../../lib/figures.ts'
import { RENDER_SECONDS_MAX, VIDEO_PRICE_SECONDS, videoCredits } from '../../entry/credit-costs.ts'
import { bestSave, type Cycle, shownCycle, yearlyOffered } from '../../entry/plan-catalogue.ts'
import { saleProperty } from '../../entry/sale.ts'
import { useAwaitedPlan } from '../payment/awaited-payments.ts'
import { PLANS_COPY as COPY } from '../plans-copy.ts'
import { type PickerCard, pickerCards, type PricedPlan } from './picker-cards.ts'
import { PlanCard } from './plan-card.tsx'

const VIDEO_FINE_LENGTHS = [VIDEO_PRICE_SECONDS, RENDER_SECONDS_MAX]

interface PlansPickerProps {
  plans: readonly PlanOffer[]
  /** Null until the prices are known. Until then the picker does not say what credits pay for. */
  prices: CreditPriceList | null
  buy?: CreditPurchaseOptions | null
  cycle: Cycle
  onCycle: (cycle: Cycle) => void
  mode: 'app' | 'onboarding'
  /** Names the picker's place in the analytics events. */
  surface: 'plans_dialog' | 'plans_page'
  current?: string | null
  currentInterval?: BillingInterval | null
  /** The plan that takes over when the current period ends, with its first day if that is known. */
  next?: (PricedPlan & { begins: string | null }) | null
  onSwitch: (planId: string) => void
  /** The plan whose change is being requested. */
  busyPlan: string | null
  sale: PlanSale | null
}

/** Shows the plans side by side. The parent decides what a pick does. */
export function PlansPicker({
  plans,
  prices,
  buy = null,
  cycle,
  onCycle,
  mode,
  surface,
  current = null,
  currentInterval = null,
  next = null,
  onSwitch,
  busyPlan,
  sale,
}: PlansPickerProps) {
  const shown = shownCycle(cycle, plans)
  const awaited = useAwaitedPlan()
  const cards = pickerCards({
    plans,
    cycle: shown,
    mode,
    current,
    currentInterval,
    next,
    awaited: awaited?.choice,
    sale,
  })

  function pick({ offer, action }: PickerCard) {
    track('plan_selected', {
      plan: offer.id,
      cycle: shown,
      surface,
      action,
      current_plan: current,
      recommended: offer.recommended === true,
      ...saleProperty(sale),
    })
    onSwitch(offer.id)
  }

  return (
    <div className="flex flex-col items-center gap-4">
      {sale && <SaleBanner sale={sale} />}
      {yearlyOffered(plans) && <CycleSwitch plans={plans} cycle={cycle} onCycle={onCycle} />}
      <div className="grid w-full grid-cols-[repeat(auto-fit,minmax(220px,1fr))] gap-3">
        {cards.map((card) => (
          <PlanCard
            key={card.offer.id}
            card={card}
            cycle={shown}
            saves={yearlyOffered(plans)}
            prices={prices}
            begins={next?.begins ?? null}
            busyPlan={busyPlan}
            onPick={() => pick(card)}
          />
        ))}
      </div>
      {prices && (
        <p className="max-w-200 text-center text-12 text-balance text-ink-3">
          {COPY.fine(
            VIDEO_FINE_LENGTHS.map((seconds) => ({
              seconds,
              credits: num(videoCredits(prices, seconds)),
            })),
            num(prices.image),
            shown,
            buy?.price ? purchaseRateWords(buy.price) : null,
          )}
        </p>
      )}
    </div>
  )
}

/** "$4 for 100". */
const purchaseRateWords = (price: NonNullable<CreditPurchaseOptions['price']>) =>
  COPY.rate(formatMoney(price.cents, price.currency), num(price.credits))

const SaleBanner = ({ sale: { name, tag } }: { sale: PlanSale }) => (
  <output
    aria-label={COPY.sale.banner(name, tag)}
    className="flex items-center gap-2 rounded-pill bg-blue-tint py-1.5 pr-3.5 pl-3 text-13 text-blue-text"
  >
    <Icon name="tag" size={14} />
    {name}
    <b className="font-semibold">{tag}</b>
  </output>
)

const CycleSwitch = ({
  plans,
  cycle,
  onCycle,
}: Pick<PlansPickerProps, 'plans' | 'cycle' | 'onCycle'>) => (
  <Segmented
    aria-label={COPY.billing}
    value={cycle}
    onValueChange={(value) => onCycle(value === 'yearly' ? 'yearly' : 'monthly')}
    options={[
      {
        value: 'yearly',
        label: (
          <>
            {COPY.yearly}
            <Badge tone="green">{COPY.saveUpTo(num(bestSave(plans)))}</Badge>
          </>
        ),
      },
      { value: 'monthly', label: COPY.monthly },
    ]}
  />
)
