import {
  type CreditLedgerFilter,
  CreditLedgerEntrySchema,
} from '@plivan/contract/records/credits.ts'
import { z } from 'zod'
import { createCreditsAdapter } from '../../account/credits/credits-adapter.ts'
import { CREDITS_COPY } from '../../account/credits/credits-copy.ts'
import { DEFAULT_CREDIT_PRICES } from '../../account/credits/credits-snapshot.ts'
import { createUserStorage } from '../../core/storage/user-storage.ts'
import { mockNow } from '../../data/entry/page-clock.ts'
import { buildMockLedger } from './mock-ledger.ts'

/** What was spent here, the newest first. It lasts until the session ends. */
const spentHere = createUserStorage('sampleCredits', z.array(CreditLedgerEntrySchema))

const rowsOf = (filter: CreditLedgerFilter) =>
  [...(spentHere.read() ?? []), ...buildMockLedger(mockNow())].filter(
    ({ amount }) => filter === 'all' || (filter === 'added') === amount > 0,
  )

/** The sample shop's credits: a history, but neither a balance nor anything to buy. */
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
      if (cost > 0) {
        const row = {
          id: crypto.randomUUID(),
          title: what || 'Generation',
          amount: -cost,
          at: new Date().toISOString(),
        }
        spentHere.write([row, ...(spentHere.read() ?? [])])
        await adapter.refreshAnew()
      }
      return { ok: true }
    },
  }
}
