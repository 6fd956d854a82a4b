import type { CreditPriceList } from '@plivan/contract/records/credits.ts'
import { num } from '../../lib/figures.ts'
import { countOf } from '../entry/credit-costs.ts'
import { resetDay } from '../entry/plan-catalogue.ts'
import { CREDITS_COPY } from './credits-copy.ts'

const COPY = CREDITS_COPY.low

interface PlanOfMonth {
  name: string | null
  monthly: number | null
  resetsAt: string | null
}

export function creditsLowWords(
  level: number,
  balance: number,
  prices: CreditPriceList,
  { name, monthly, resetsAt }: PlanOfMonth,
) {
  const day = resetDay(resetsAt)
  const back = name && monthly !== null && monthly > 0 && day ? ` ${COPY.comeBack(name, day)}` : ''
  if (level === 3) return { title: COPY.titleOut, strong: null, rest: COPY.out + back }
  const images = countOf(balance, prices.image)
  const enough = level === 1 ? COPY.oneMore : COPY.noVideo(num(images), images === 1)
  return { title: COPY.title, strong: COPY.left(num(balance), balance === 1), rest: enough + back }
}

interface Month {
  monthly: number | null
  monthlyUsed: number | null
  monthlyLeft: number | null
}

/**
 * Returns the used share of the month's credits in whole percent. Only 100 means that nothing is
 * left. Null if nothing was used or the figures are missing.
 */
export function creditsUsedShare({ monthly, monthlyUsed, monthlyLeft }: Month) {
  if (monthly === null || !Number.isFinite(monthly) || monthly <= 0) return null
  const used = monthlyUsed ?? (monthlyLeft === null ? null : monthly - monthlyLeft)
  if (used === null || !Number.isFinite(used) || used <= 0) return null
  const someLeft = monthlyLeft === null ? used < monthly : monthlyLeft > 0
  const share = Math.round((used / monthly) * 100)
  return Math.min(Math.max(share, 1), someLeft ? 99 : 100)
}

export function creditsStripWords(level: number, balance: number, month: Month) {
  if (level === 3) return { title: COPY.titleOut, line: COPY.out }
  const share = creditsUsedShare(month)
  const line =
    share === null ? COPY.left(num(balance), balance === 1) : COPY.strip.used(share, num(balance))
  return { title: COPY.title, line }
}

/** Returns the remaining share of the month's credits in percent, or null without a monthly amount. */
export const creditsLowBar = (balance: number, monthly: number | null) =>
  monthly !== null && monthly > 0 ? Math.min((balance / monthly) * 100, 100) : null
