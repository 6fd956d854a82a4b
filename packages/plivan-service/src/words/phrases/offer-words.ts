import { sumsIn } from '@plivan/contract/money.ts'
import { SECONDS_MAX } from '../../orders/order.ts'
import { means, type Sense, isWord } from '../senses.ts'
import { firstFormAt, type Form, formAt } from './forms.ts'

/** "9.99", but not "at 9.30" */
const isDecimal = ({ is, value }: Sense, before?: Sense) =>
  is === 'number' && /^\d+\.\d\d$/.test(value) && before?.plain !== 'at'

/** Whether some words mention an offer or a price, which may end on a day. */
export const tellsOffer = (senses: readonly Sense[]) =>
  senses.some(
    (sense, at) =>
      ['money', 'percent'].includes(sense.is) ||
      means(sense, 'deal', 'free', 'stocks', 'costs') ||
      // "Buy 2 get 1", but not "I should spend less"
      (means(sense, 'buy') && /^(?:number|money)$/.test(senses[at + 1]?.is ?? '')) ||
      isDecimal(sense, senses[at - 1]) ||
      // "3 for 2"
      (sense.is === 'number' && senses[at + 1]?.plain === 'for' && senses[at + 2]?.is === 'number'),
  )

/** Whether some words say what customers save. Only then can an ad announce "our sale". */
export const tellsSaving = (senses: readonly Sense[]) =>
  senses.some((sense) => sense.is === 'percent' || means(sense, 'deal', 'free', 'buy'))

/** Whether a number alone may be a price. In "three videos, 15 each" it is not. */
export function speaksOfPrices(
  senses: readonly Sense[],
  told: readonly (string | undefined)[] = [],
) {
  if (senses.some((sense) => means(sense, 'seconds'))) return false
  if (senses.some((_, at) => isPriced(at, senses))) return true
  const sums = told.flatMap((sum) => sumsIn(sum ?? '').map((money) => Number(money.sum)))
  // Once a price is known, "45 not 49" corrects it. No film lasts 290 seconds or until Sunday.
  const isTold = senses.some(
    ({ is, value, plain }, at) =>
      plain === 'now' ||
      (is === 'number' &&
        (Number(value) >= SECONDS_MAX || sums.includes(Number(value)) || isDay(senses[at + 1]))),
  )
  return sums.length > 0 && isTold && !senses.some((sense) => means(sense, 'media'))
}

const isDay = (sense?: Sense) => means(sense, 'until', 'soon', 'weekday')

/** The phrases in which a number is a price */
const PRICED: readonly Form[] = [
  [['money', 'price', 'costs']],
  // "Was 35, now 28", and "25 each, they were 35"
  ['before', 'number', ['and', '=,', ''], '=now', 'at?', 'number'],
  ['number', 'per', '=,?', 'thing?', 'before', 'number'],
  [['=normally', '=usually'], 'number'],
  ['number', ['=normally', '=usually']],
  // "Set of 5 at 899"
  ['setOf', 'number', 'at', 'number'],
]

function isPriced(at: number, senses: readonly Sense[]) {
  const sense = senses[at]
  if (firstFormAt(PRICED, at, senses) || isReduced(at, senses)) return true
  // "We sell the mug for 28"
  const isSold = isWord(sense, 'sell', 'sells', 'selling')
  return (
    (sense !== undefined && isDecimal(sense, senses[at - 1])) ||
    (isSold && senses.some((_, place) => place > at && formAt(['at', 'number'], place, senses)))
  )
}

/** "45 but 30 this week" */
export function isReduced(at: number, senses: readonly Sense[]) {
  const [sense, second, third, fourth] = senses.slice(at, at + 4)
  return (
    sense?.is === 'number' &&
    /^(?:but|now|,)$/.test(second?.plain ?? '') &&
    third?.is === 'number' &&
    isDay(fourth) &&
    Number(third.value) < Number(sense.value)
  )
}
