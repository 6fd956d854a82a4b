import type {
  CreditLedgerFilter,
  CreditPriceList,
  Credits,
} from '@plivan/contract/records/credits.ts'
import { type ReadState, UNREAD } from '../../core/reads/store-read.ts'
import { num } from '../../lib/figures.ts'
import { creditPlanLine, creditPriceTable, creditsLowLevel } from '../entry/credit-costs.ts'
import { CREDITS_COPY } from './credits-copy.ts'
import type { CreditLedgerRow } from './ledger-rows.ts'

export type LedgerPages = Readonly<Record<CreditLedgerFilter, readonly CreditLedgerRow[]>>

export const NO_PAGES: LedgerPages = { all: [], spent: [], added: [] }

/** Used until the server has sent its prices. */
export const DEFAULT_CREDIT_PRICES: CreditPriceList = { image: 90, video: 225 }

export interface HeldCredits extends ReadState {
  /** The service's own credits, or those of an outside video provider's account. */
  source: 'zorvel' | 'higgsfield'
  balance: number | null
  plan: string | null
  connected: boolean
  monthly: number | null
  monthlyLeft: number | null
  monthlyUsed: number | null
  bought: number | null
  resetsAt: string | null
  priceList: CreditPriceList
  /** True once the prices come from the server. Only then may they be shown. */
  pricesKnown: boolean
  topUpUrl: string | null
}

export const UNKNOWN: HeldCredits = {
  ...UNREAD,
  source: 'zorvel',
  balance: null,
  plan: null,
  connected: false,
  monthly: null,
  monthlyLeft: null,
  monthlyUsed: null,
  bought: null,
  resetsAt: null,
  priceList: DEFAULT_CREDIT_PRICES,
  pricesKnown: false,
  topUpUrl: null,
}

export function heldCredits(answer: Credits): Omit<HeldCredits, keyof ReadState> {
  const own = answer.source === 'zorvel'
  const ownOnly = <Value>(value: Value | null | undefined) => (own ? (value ?? null) : null)
  return {
    source: own ? 'zorvel' : 'higgsfield',
    balance: answer.balance,
    plan: answer.plan ?? null,
    connected: answer.connected ?? false,
    monthly: ownOnly(answer.monthly),
    monthlyLeft: ownOnly(answer.monthlyLeft),
    monthlyUsed: ownOnly(answer.monthlyUsed),
    bought: ownOnly(answer.bought),
    resetsAt: ownOnly(answer.resetsAt),
    priceList: answer.prices ?? DEFAULT_CREDIT_PRICES,
    pricesKnown: answer.prices !== undefined,
    topUpUrl: answer.topUpUrl ?? null,
  }
}

export function snapshotOf(held: HeldCredits, ledgers: LedgerPages) {
  const { balance, plan, monthly, monthlyLeft, bought, resetsAt, priceList } = held
  const known = (n: number | null) => (balance === null || n === null ? '-' : num(n))
  return {
    ...held,
    // An old balance must not look like the current one.
    status: held.error === null ? held.status : 'error',
    balanceText: known(balance),
    low: creditsLowLevel(balance, priceList) > 0,
    prices: creditPriceTable(priceList),
    ledgers,
    ledger: ledgers.all,
    planLine: creditPlanLine(plan, monthly, resetsAt),
    priceLine: CREDITS_COPY.priceLine(num(priceList.image), num(priceList.video)),
    split: { left: known(balance), fromPlan: known(monthlyLeft), topup: known(bought) },
  }
}
