import { BillingPlanChangeSchema } from '@plivan/contract/records/billing.ts'
import {
  CREDIT_LEDGER_FILTERS,
  CreditCheckoutSchema,
  type CreditLedgerEntry,
  type Credits,
} from '@plivan/contract/records/credits.ts'
import { z } from 'zod'
import { findAccount } from '../accounts/account.ts'
import { DEMO_ACCOUNTS } from '../accounts/demo-accounts.ts'
import { refuse } from '../http/refuse.ts'
import type { Service, ServiceModule } from '../module.ts'
import { answerAboutCredits } from './answer-about-credits.ts'
import {
  beginCompanyMonth,
  beginPeriod,
  billingOf,
  endGrace,
  endMonth,
  nextGrantAt,
} from './billing-account.ts'
import { billingAnswer } from './billing-answer.ts'
import { CREDIT_PRICES, monthCents, planNamed, PURCHASE, purchaseCents } from './catalogue.ts'
import { changePlan } from './change-plan.ts'
import { openCheckout } from './checkout.ts'
import { type CreditEntry, creditHistory, creditsOf, spendCredits } from './credits.ts'
import { expectLivePlan } from './live-plan.ts'
import { payPages } from './pay-pages.ts'
import { portalPages, portalUrl } from './portal-pages.ts'
import { seedBilling } from './seed-billing.ts'

const ROWS_MAX = 50
const WhoSchema = z.object({ email: z.string().default(DEMO_ACCOUNTS[0]?.email ?? '') })

/** Manages plans, credits and payments. */
export function createBillingModule(service: Service): ServiceModule {
  const { store, now } = service

  function payerOf(email: string) {
    const account = findAccount(store, email)
    const organization = account && store.get('organizations', account.organizationId)
    if (!organization) return refuse('NOT_FOUND', `Nobody has ${email}.`)
    return { organization, billing: billingOf(store, organization.id) }
  }

  return {
    name: 'billing',
    records: {
      edition: 1,
      tables: ['billingAccounts', 'checkouts', 'creditEntries'],
      madeFrom: ['accounts'],
    },
    seed: (change) => seedBilling(service, change),
    routes: {
      'GET /api/billing': (call) => billingAnswer(service, call),
      'POST /api/billing/plan': (call) =>
        changePlan(service, call, call.body(BillingPlanChangeSchema)),
      'POST /api/billing/portal'({ account, organization }) {
        if (!account.ownsOrganization) {
          refuse('FORBIDDEN', 'Only people with the billing permission can open this page.')
        }
        return { url: portalUrl(service, organization.id) }
      },
      'GET /api/credits'({ organization }): Credits {
        const { monthly, monthlyLeft, bought, balance } = creditsOf(store, organization.id)
        return {
          source: 'zorvel',
          balance,
          plan: organization.plan,
          connected: true,
          monthly,
          monthlyLeft,
          monthlyUsed: monthly - monthlyLeft,
          bought,
          resetsAt: nextGrantAt(store, organization.id),
          prices: CREDIT_PRICES,
        }
      },
      'GET /api/credits/ledger'({ query, organization }) {
        const { filter } = query(z.object({ filter: z.enum(CREDIT_LEDGER_FILTERS) }))
        const isIn = {
          all: () => true,
          spent: ({ kind, amount }: CreditEntry) => kind === 'spent' && amount < 0,
          added: ({ amount }: CreditEntry) => amount > 0,
        }
        const rows = creditHistory(store, organization.id)
          .filter(isIn[filter])
          // Reversed before sorting, so that entries with the same time are also listed newest
          // first.
          .reverse()
          .sort((a, b) => b.at.localeCompare(a.at))
          .slice(0, ROWS_MAX)
          .map(({ id, title, amount, at, kind }): CreditLedgerEntry => {
            return { id, title, amount, at, bought: kind === 'bought' }
          })
        return { rows }
      },
      'GET /api/credits/purchase-options': () => ({ options: PURCHASE }),
      'POST /api/credits/checkout'({ body, account, organization }) {
        expectLivePlan(organization, now())
        const { credits, key } = body(CreditCheckoutSchema)
        if (credits < PURCHASE.min || credits > PURCHASE.limit) {
          refuse('VALIDATION', 'This many credits cannot be bought at once.', { field: 'credits' })
        }
        const wish = {
          organizationId: organization.id,
          payerId: account.id,
          key,
          cents: purchaseCents(credits),
        }
        return { url: openCheckout(service, { ...wish, buys: { kind: 'credits', credits } }) }
      },
    },
    answerQuestion: (question, call) => answerAboutCredits(service, question, call),
    steps: {
      'billing-month': (change, step) => endMonth(store, change, step),
      'billing-grace': (change, step) => endGrace(store, change, step),
    },
    start() {
      // Earlier versions gave new companies no credits.
      for (const { id, platform } of store.all('organizations')) {
        if (platform === 'enterprise' && creditsOf(store, id).monthly === 0) {
          store.commit((change) => beginCompanyMonth(change, id, change.at))
        }
      }
      return () => {}
    },
    controls: {
      'billing/plan': {
        about: 'Puts {"email": …} on {"plan": "creator", "interval": "month"}, as if it was paid',
        run(body) {
          const { email, plan, interval } = body(
            WhoSchema.extend({
              plan: z.string(),
              interval: z.enum(['month', 'year']).default('month'),
            }),
          )
          const offer = planNamed(plan) ?? refuse('NOT_FOUND', `There is no plan ${plan}.`)
          const choice = { plan, interval, monthCents: monthCents(offer, interval) }
          store.commit((change) => beginPeriod(store, change, payerOf(email), choice))
        },
      },
      'billing/card': {
        about: 'The card of {"email": …} is declined from now on, or with {"none": true} gone',
        run(body) {
          const { email, none } = body(WhoSchema.extend({ none: z.boolean().default(false) }))
          const { billing } = payerOf(email)
          const card = none || !billing.card ? null : { ...billing.card, declines: true }
          store.commit((change) => change.put('billingAccounts', { ...billing, card }))
        },
      },
      'billing/credits': {
        about: 'Leaves {"email": …} with {"balance": 100} credits',
        run(body) {
          const { email, balance } = body(WhoSchema.extend({ balance: z.int().min(0) }))
          const { organization } = payerOf(email)
          const spent = creditsOf(store, organization.id).balance - balance
          store.commit((change) =>
            spendCredits(
              change,
              { organizationId: organization.id, title: 'Ads of this week' },
              spent,
            ),
          )
        },
      },
    },
    pages(app) {
      payPages(app, service)
      portalPages(app, service)
    },
  }
}
