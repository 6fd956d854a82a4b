import { demoId } from '../accounts/demo-accounts.ts'
import type { Service } from '../module.ts'
import type { Change } from '../store/store.ts'
import { addMonths, beginCompanyMonth, beginPeriod, billingOf } from './billing-account.ts'
import { monthCents, planNamed } from './catalogue.ts'
import { enterCredits, spendCredits } from './credits.ts'

const HOUR_MS = 60 * 60_000
const DAY_MS = 24 * HOUR_MS

const SPENT: [daysAgo: number, amount: number, what: string][] = [
  [26, 675, 'Three videos for “Hearth candle”'],
  [22, 360, 'Four pictures for “Speckle mug”'],
  [11.2, 675, 'Three videos for “Amber and cedar”'],
  [8.4, 450, 'A long video for “Gift box”'],
  [5.1, 540, 'Six pictures for “Soap trio”'],
  [1.3, 225, 'One video for “Fluted vase”'],
]

/** Seeds a shop that has paid for some time, and the companies' monthly credits. */
export function seedBilling({ store, now }: Service, change: Change) {
  const ago = (days: number) => new Date(now() - days * DAY_MS).toISOString()
  const paying = store.get('organizations', demoId('organization', 'paying@mail.example'))
  const offer = planNamed('plivan')
  if (!paying || !offer) return

  const begun = ago(12)
  const before = addMonths(begun, -1)
  const card = {
    brand: 'visa',
    last4: '4242',
    expMonth: 8,
    expYear: 2031,
    declines: false,
    holderId: demoId('account', 'paying@mail.example'),
  }
  const spend = (from: number, to: number) => {
    for (const [days, amount, what] of SPENT) {
      if (days <= from && days > to)
        spendCredits(change, { organizationId: paying.id, title: what }, amount, ago(days))
    }
  }
  const month = { kind: 'plan', title: 'Plivan, credits of the month' } as const
  enterCredits(change, { ...month, organizationId: paying.id, amount: offer.credits }, before)
  spend(30, 12)
  const bought = { kind: 'bought', title: 'Credits you bought', amount: 500 } as const
  enterCredits(change, { ...bought, organizationId: paying.id }, ago(20))

  const invoices = [{ title: 'Plivan, one month', cents: offer.monthlyCents, at: before }]
  const billing = { ...billingOf(store, paying.id), card, invoices }
  const choice = {
    plan: 'plivan',
    interval: 'month',
    monthCents: monthCents(offer, 'month'),
  } as const
  beginPeriod(store, change, { organization: paying, billing }, choice, begun)
  spend(12, 0)

  for (const { id, platform } of store.all('organizations')) {
    if (platform === 'enterprise') beginCompanyMonth(change, id, ago(9))
  }
}
