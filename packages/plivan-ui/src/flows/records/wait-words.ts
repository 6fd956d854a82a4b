import type { StepOf, WaitUnit } from './page-flow.ts'

/** "1 hour", "1.5 days". */
export const delayWords = (n: number, unit: WaitUnit) =>
  `${n} ${n === 1 ? unit.slice(0, -1) : unit}`

export const waitTitle = (n: number, unit: WaitUnit) => `Wait ${delayWords(n, unit)}`

/** The delay without the word "Wait". */
export const delayOf = ({ title }: Pick<StepOf<'wait'>, 'title'>) => title.replace(/^Wait /, '')

export const isWithinHour = ({ n, unit }: Pick<StepOf<'wait'>, 'n' | 'unit'>) =>
  n <= { minutes: 60, hours: 1, days: 0 }[unit]

/** No wait is longer than 999 days. */
const WAIT_MAX: Record<WaitUnit, number> = { minutes: 999 * 24 * 60, hours: 999 * 24, days: 999 }

/** Reads a typed amount. Anything that is not at least 1 becomes 1. */
export function amountOf(typed: string, unit: WaitUnit) {
  const n = Number(typed.trim().replace(',', '.'))
  return n >= 1 ? Math.min(n, WAIT_MAX[unit]) : 1
}
