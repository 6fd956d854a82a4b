import { CREDIT_LEDGER_FILTERS, type CreditLedgerFilter } from '@plivan/contract/records/credits.ts'
import { createStore } from 'zustand/vanilla'
import { derive } from '../../core/adapters/derive.ts'
import type { Api } from '../../core/api/api.ts'
import { isRefusal } from '../../core/errors/api-error.ts'
import { createStoreRead, type ReadState, UNREAD } from '../../core/reads/store-read.ts'
import { type CostKind, creditLine, creditPriceTable } from '../entry/credit-costs.ts'
import { CREDITS_COPY } from './credits-copy.ts'
import {
  type HeldCredits,
  heldCredits,
  type LedgerPages,
  NO_PAGES,
  snapshotOf,
  UNKNOWN,
} from './credits-snapshot.ts'
import { creditsLedgerRows } from './ledger-rows.ts'

type CreditCalls = Pick<
  Api,
  'credits' | 'creditsLedger' | 'creditPurchaseOptions' | 'startCreditCheckout'
>

interface LedgerState extends ReadState {
  pages: LedgerPages
}

/** Reads the organisation's credits from the server, and shares them with the whole window. */
export function createCreditsAdapter(calls: CreditCalls) {
  const credits = createStore<HeldCredits>(() => UNKNOWN)
  const creditsRead = createStoreRead(credits, async () => heldCredits(await calls.credits()))
  const ledgers = createStore<LedgerState>(() => ({ ...UNREAD, pages: NO_PAGES }))
  const ledgersRead = createStoreRead(ledgers, async () => {
    const fresh = await readPages(calls.creditsLedger)
    return { pages: { ...ledgers.getState().pages, ...fresh } }
  })
  const { getSnapshot, subscribe } = derive([credits, ledgers], () =>
    snapshotOf(credits.getState(), ledgers.getState().pages),
  )

  /** Never fails. */
  async function refresh() {
    await Promise.all([creditsRead.refresh(), ledgersRead.refresh()])
    return getSnapshot()
  }

  const costOf = (kind: CostKind, n = 1, seconds: number | null = null) =>
    creditPriceTable(credits.getState().priceList, seconds)[kind] * n

  return {
    getSnapshot,
    subscribe,
    refresh,
    /** Reads again after a payment, since a read in progress may have started before it. */
    async refreshAnew() {
      await Promise.all([creditsRead, ledgersRead].map(({ load }) => load({ force: true })))
      return getSnapshot()
    },
    load: async () => (getSnapshot().status === 'ready' ? getSnapshot() : refresh()),
    reset() {
      creditsRead.reset()
      ledgersRead.reset()
    },

    cost: costOf,
    /** True while the balance is unknown, since the server decides in the end. */
    can: (cost: number) => (credits.getState().balance ?? Infinity) >= cost,
    line: (cost: number, what?: string) => creditLine(cost, credits.getState().balance, what),
    /**
     * Only checks the balance: the server takes the credits of a run itself and records what they
     * were for.
     */
    async spend(cost: number, _what: string) {
      const { balance } = credits.getState()
      if (cost === 0 || balance === null || balance >= cost) return { ok: true } as const
      return { ok: false, short: cost - balance, toast: CREDITS_COPY.shortToast } as const
    },
    async purchaseOptions() {
      const { options } = await calls.creditPurchaseOptions()
      return options ?? null
    },
    checkout: (amount: number, key: string) => calls.startCreditCheckout({ credits: amount, key }),
  }
}

/** Reads the tabs of the credits history. Leaves out a tab whose request fails. */
async function readPages(ledger: CreditCalls['creditsLedger']): Promise<Partial<LedgerPages>> {
  const all = ledger({ filter: 'all' })
  async function rowsOf(filter: CreditLedgerFilter) {
    if (filter === 'all') return (await all).rows
    // Some servers support only the filter "all": they refuse the others, or answer as if none were
    // set.
    const { rows } = await ledger({ filter }).catch((error: unknown) => {
      if (isRefusal(error)) return all
      throw error
    })
    return rows.filter(({ amount }) => (filter === 'added') === amount > 0)
  }
  const readPage = async (filter: CreditLedgerFilter) => {
    const rows = await rowsOf(filter).catch(() => null)
    return rows && { [filter]: creditsLedgerRows(rows) }
  }
  return Object.assign({}, ...(await Promise.all(CREDIT_LEDGER_FILTERS.map(readPage))))
}
