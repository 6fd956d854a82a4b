import type { BillingInterval, PlanOffer } from '@plivan/contract/records/billing.ts'
import type { PlanSale } from '@plivan/contract/records/content.ts'
import type { CreditPriceList, CreditPurchaseOptions } from '@plivan/contract/records/credits.ts'

const PLANS: PlanOffer[] = [
  { id: 'free', name: 'Free', monthlyCents: 0, yearlyCents: 0, credits: 0 },
  { id: 'creator', name: 'Creator', monthlyCents: 2900, yearlyCents: 2400, credits: 1200 },
  {
    id: 'plivan',
    name: 'Plivan',
    monthlyCents: 9900,
    yearlyCents: 7900,
    credits: 5850,
    recommended: true,
  },
  { id: 'agency', name: 'Agency', monthlyCents: 29_900, yearlyCents: 23_900, credits: 20_000 },
]

/** Monthly and yearly prices during a sale: 20% off, in whole dollars. */
const SALE_CENTS: Record<string, [monthly: number, yearly: number]> = {
  creator: [2300, 1900],
  plivan: [7900, 6300],
  agency: [23_900, 19_100],
}

export const SALE: Omit<PlanSale, 'endsAt'> = {
  id: 'quiet-season',
  name: 'Quiet season sale',
  line: 'A fifth off every plan, for as long as you keep it',
  tag: '20% off',
  before: Object.fromEntries(PLANS.map(({ id, monthlyCents }) => [id, monthlyCents])),
}

export const pricedPlans = (onSale: boolean) =>
  PLANS.map((plan) => {
    const [monthlyCents, yearlyCents] = (onSale && SALE_CENTS[plan.id]) || [
      plan.monthlyCents,
      plan.yearlyCents,
    ]
    return { ...plan, monthlyCents, yearlyCents }
  })

export const planNamed = (id: string | null | undefined) => PLANS.find((plan) => plan.id === id)

/** The price per month, depending on whether the plan is billed monthly or yearly. */
export const monthCents = (plan: PlanOffer, interval: BillingInterval) =>
  interval === 'year' ? plan.yearlyCents : plan.monthlyCents

export const CREDIT_PRICES: CreditPriceList = {
  image: 90,
  video: 225,
  videoLengths: [
    { seconds: 15, credits: 225 },
    { seconds: 30, credits: 450 },
  ],
}

/** The monthly credits of enterprise plans. */
export const COMPANY_CREDITS = 40_000

export const PURCHASE = {
  min: 500,
  max: 5000,
  start: 1000,
  limit: 20_000,
  price: { cents: 400, credits: 100, currency: 'USD' },
} satisfies CreditPurchaseOptions

export const purchaseCents = (credits: number) =>
  Math.round((credits * PURCHASE.price.cents) / PURCHASE.price.credits)
