import type { BillingPlanAnswer, BillingVisible } from '@plivan/contract/records/billing.ts'
import type { PlanSale } from '@plivan/contract/records/content.ts'
import type { CreditLedgerEntry, Credits } from '@plivan/contract/records/credits.ts'
import type { Session } from '@plivan/contract/records/session.ts'
import type { ReactNode } from 'react'
import { MemoryRouter, useLocation } from 'react-router'
import { vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { usePlivan } from '../core/store/plivan-store.ts'
import { Toaster } from '../kit/layers/toaster.tsx'
import { sessionOf } from './records.ts'
import { answer, installServer, refusal } from './stand-in-bridge.ts'

const PLANS = [
  { id: 'creator', name: 'Creator', monthlyCents: 2900, yearlyCents: 2400, credits: 1200 },
  { id: 'plivan', name: 'Plivan', monthlyCents: 9900, yearlyCents: 7900, credits: 5850 },
]

const BILLING: BillingVisible = {
  visible: true,
  plan: 'free',
  status: null,
  seats: { used: 2, limit: 3, included: 3, extra: 1 },
  renewsAt: null,
  cancelAtPeriodEnd: false,
  currentPeriodEnd: null,
  monthlyTotalCents: null,
  currency: 'usd',
  interval: null,
  periodTotalCents: null,
  scheduledPlan: null,
  scheduledInterval: null,
  plans: PLANS,
  configured: true,
  selfServe: true,
  paymentMethods: [],
  manageUrl: 'https://pay.example/manage',
}

/** A server whose plans and credits a test can change, as a payment would. */
export function openShop(more: { session?: Partial<Session>; billing?: Partial<BillingVisible> }) {
  const shop = {
    session: sessionOf('ada', { platform: 'ads', plan: 'free', ...more.session }),
    billing: { ...BILLING, ...more.billing },
    credits: { source: 'zorvel', balance: 100, bought: 100 } as Credits,
    rows: [] as CreditLedgerEntry[],
    /** Adds credits on top of the plan's monthly ones. */
    addCredits(amount: number, isBought = true) {
      const { balance, bought } = shop.credits
      const sum = { balance: (balance ?? 0) + amount, bought: (bought ?? 0) + amount }
      shop.credits = { ...shop.credits, ...sum }
      const at = new Date().toISOString()
      const row = { id: `row-${shop.rows.length}`, title: '', amount, at, bought: isBought }
      shop.rows = [row, ...shop.rows]
    },
    planAnswer: { kind: 'checkout', url: 'https://pay.example/1' } as BillingPlanAnswer,
    refuse: new Set<string>(),
    sale: null as PlanSale | null,
    /** Promises that delay an answer, by request. */
    slow: new Map<string, Promise<unknown>>(),
    requests: [] as string[],
    openExternal: vi.fn<(url: string) => Promise<void>>(async () => {}),
  }
  const answers: Record<string, () => unknown> = {
    'GET /api/session': () => shop.session,
    'GET /api/billing': () => shop.billing,
    'GET /api/credits': () => shop.credits,
    'GET /api/credits/ledger': () => ({ rows: shop.rows }),
    'GET /api/credits/purchase-options': () => ({
      options: {
        min: 500,
        max: 5000,
        start: 1000,
        limit: 20_000,
        price: { cents: 400, credits: 100, currency: 'USD' },
      },
    }),
    'POST /api/credits/checkout': () => ({ url: 'https://pay.example/2' }),
    'POST /api/billing/plan': () => shop.planAnswer,
    'POST /api/billing/portal': () => ({ url: 'https://pay.example/portal' }),
    'GET /api/content/sale': () => ({ sale: shop.sale }),
  }
  installServer(
    async (request) => {
      shop.requests.push(request)
      const name = request.replace(/\?.*/, '')
      await shop.slow.get(name)
      const found = answers[name]
      return found && !shop.refuse.has(name)
        ? answer(found())
        : refusal(500, 'INTERNAL', 'Off today')
    },
    { openExternal: shop.openExternal },
  )

  localStorage.clear()
  usePlivan.setState({ session: shop.session, sessionStatus: 'signed-in' })
  return shop
}

const Address = () => {
  const { pathname, search } = useLocation()
  return <output aria-label="Address">{pathname + search}</output>
}

export const renderAt = (address: string, children: ReactNode) =>
  render(
    <MemoryRouter initialEntries={[address]}>
      <Toaster />
      {children}
      <Address />
    </MemoryRouter>,
  )
