import { CREDIT_LEDGER_FILTERS, type CreditLedgerFilter } from '@plivan/contract/records/credits.ts'
import type { Api } from '../../core/api/api.ts'
import { createSignal } from '../../core/signal.ts'
import { type CostKind, creditLine, creditPriceTable } from '../entry/credit-costs.ts'
import { CREDITS_COPY } from './credits-copy.ts'
import {
  type CreditsSnapshot,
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

/** The window's one view of the organisation's credits, which the server keeps. */
export function createCreditsAdapter(calls: CreditCalls) {
  const { subscribe, emit } = createSignal()
  let held = UNKNOWN
  let pages = NO_PAGES
  let snapshot: CreditsSnapshot | undefined
  let reading: Promise<CreditsSnapshot> | undefined
  let nextReading: Promise<CreditsSnapshot> | undefined
  /** What was asked for before a sign-out belongs to somebody else. */
  let generation = 0

  const getSnapshot = () => (snapshot ??= snapshotOf(held, pages))

  function hold(next: HeldCredits, nextPages = pages) {
    held = next
    pages = nextPages
    snapshot = undefined
    emit()
  }

  /** One read at a time, which everybody who asks meanwhile shares. Never fails. */
  function refresh() {
    return (reading ??= read(generation))
  }

  async function read(asked: number) {
    hold({ ...held, status: 'loading' })
    const [answer, fresh] = await Promise.all([
      calls.credits().catch(() => null),
      readPages(calls.creditsLedger),
    ])
    if (asked === generation) {
      reading = undefined
      hold(answer ? heldCredits(answer) : { ...held, status: 'error' }, { ...pages, ...fresh })
    }
    return getSnapshot()
  }

  const costOf = (kind: CostKind, n = 1, seconds: number | null = null) =>
    creditPriceTable(held.priceList, seconds)[kind] * n

  return {
    getSnapshot,
    subscribe,
    refresh,
    /** After a payment: a read that is under way may have begun before it. */
    refreshAnew() {
      if (!reading) return refresh()
      const asked = generation
      return (nextReading ??= reading.then(() => {
        if (asked !== generation) return getSnapshot()
        nextReading = undefined
        return refresh()
      }))
    },
    async load() {
      return held.status === 'idle' || held.status === 'error' ? refresh() : getSnapshot()
    },
    reset() {
      generation += 1
      reading = undefined
      nextReading = undefined
      hold(UNKNOWN, NO_PAGES)
    },

    cost: costOf,
    /** An unknown balance refuses nothing; the server has the last word. */
    can: (credits: number) => held.balance === null || held.balance >= credits,
    line: (credits: number, what?: string) => creditLine(credits, held.balance, what),
    /** Only looks: the server takes the credits of a run itself. */
    async spend(credits: number) {
      const { balance } = held
      if (credits === 0 || balance === null || balance >= credits) return { ok: true } as const
      return { ok: false, short: credits - balance, toast: CREDITS_COPY.shortToast } as const
    },
    async purchaseOptions() {
      const { options } = await calls.creditPurchaseOptions()
      return options ?? null
    },
    checkout: (credits: number, key: string) => calls.startCreditCheckout({ credits, key }),
  }
}

/** A tab that cannot be read keeps the rows it has. */
async function readPages(ledger: CreditCalls['creditsLedger']): Promise<Partial<LedgerPages>> {
  const readPage = async (filter: CreditLedgerFilter) => {
    const answer = await ledger({ filter }).catch(() => null)
    return answer && { [filter]: creditsLedgerRows(answer.rows) }
  }
  return Object.assign({}, ...(await Promise.all(CREDIT_LEDGER_FILTERS.map(readPage))))
}
