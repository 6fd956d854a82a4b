import type { CreditLedgerFilter } from '@plivan/contract/records/credits.ts'
import { createCreditsAdapter } from '../../account/credits/credits-adapter.ts'
import { CREDITS_COPY } from '../../account/credits/credits-copy.ts'
import { DEFAULT_CREDIT_PRICES } from '../../account/credits/credits-snapshot.ts'
import { creditsLedger } from './credits-ledger.ts'

const rowsOf = (filter: CreditLedgerFilter) =>
  creditsLedger
    .rows()
    .filter(({ amount }) => filter === 'all' || (filter === 'added') === amount > 0)

/** The sample shop's credits: a history, but no balance and nothing to buy. */
export function createMockCreditsAdapter(): ReturnType<typeof createCreditsAdapter> {
  const adapter = createCreditsAdapter({
    credits: async () => ({ source: 'zorvel', balance: null, prices: DEFAULT_CREDIT_PRICES }),
    creditsLedger: async ({ filter }) => ({ rows: rowsOf(filter) }),
    creditPurchaseOptions: async () => ({}),
    startCreditCheckout: () => Promise.reject(new Error(CREDITS_COPY.buy.unavailable)),
  })
  return {
    ...adapter,
    async spend(cost, what) {
      creditsLedger.spend(cost, what)
      if (cost > 0) await adapter.refreshAnew()
      return { ok: true }
    },
  }
}
