import { moneyAsWritten } from '@plivan/contract/money.ts'
import type { About, Reader } from '../pieces.ts'
import { means, type Sense, isWord } from '../senses.ts'
import { dealOf, listBefore, offerAsWritten } from './offer-as-written.ts'
import {
  belongs,
  leadsToPrice,
  isWrongPrice,
  isOldPrice,
  isOtherSum,
  isPrice,
  type Sum,
} from './price-words.ts'
import { endOfCondition } from './read-condition.ts'

const LEADS_MAX = 8

const offer = (to: number, offer: { price?: string; oldPrice?: string }) => ({
  to,
  says: [{ is: 'offer' as const, offer }],
})

/** "The mug ($28)" is the same as "the mug $28". */
export const readPrice: Reader = (start, about) => {
  const { senses } = about
  const isInBrackets = senses[start]?.plain === '('
  const sum = sumFrom(isInBrackets ? start + 1 : start, about)
  const read = sum && readSum(sum, about)
  if (read && isInBrackets)
    return senses[read.to]?.plain === ')' ? { ...read, to: read.to + 1 } : undefined
  // "$25 for members" is not the price for everyone.
  const said = read?.says[0]
  const isForSome = said?.is === 'offer' && said.offer.price && isOfSome(read?.to ?? 0, senses)
  const end = isForSome ? endOfCondition(read?.to ?? 0, senses) : undefined
  return sum && end !== undefined ? offerAsWritten(sum.at, end, about) : read
}

const isOfSome = (at: number, senses: readonly Sense[]) =>
  means(senses[at], 'condition', 'crowd') ||
  (senses[at]?.plain === 'for' &&
    senses.slice(at + 1, at + 3).some((sense) => means(sense, 'crowd')))

/** Finds the sum that the words from `start` on lead to. */
function sumFrom(start: number, about: About): Sum | undefined {
  const { senses } = about
  let at = start
  while (leadsToPrice(senses[at], at === start) && at < start + LEADS_MAX) at += 1
  const sense = senses[at]
  const sum = sense && { at, sense, led: senses.slice(start, at) }
  return sum && isPrice(sum, about) && !isOtherSum(sum, senses) ? sum : undefined
}

/**
 * Reads a sum as a price only if the words say so: "for $28", "$28 each", "costs $28", or right
 * after the product. A bare number counts only if the text is about prices.
 */
function readSum(sum: Sum, about: About): ReturnType<Reader> {
  const { senses } = about
  const { at, led } = sum
  const isPer = means(senses[at + 1], 'per')
  const to = at + (isPer ? 2 : 1)
  const next = senses[to]?.plain ?? ''
  // "It costs me $9 to make"
  const isMade = next === 'to' && means(senses[to + 1], 'make')
  if (isMade || led.some((sense) => means(sense, 'pays')))
    return { to: isMade ? to + 2 : to, says: [{ is: 'talk' }] }
  const price = writtenSum(sum.sense, about)
  if (means(senses[to], 'struck')) return offer(to + 1, { oldPrice: price })
  if (isWrongPrice(sum, senses)) return { to, says: [{ is: 'talk' }] }
  // "From $10", but not "from $40 to $25"
  const isFrom = isWord(led.at(-1), 'from', 'starting at', 'starting from')
  if (isFrom && !/^(?:to|down|now|for)\b/.test(next)) return offer(to, { price: `from ${price}` })
  if (/^(?:before|normally|usually)$/.test(next)) return offer(to + 1, { oldPrice: price })
  if (isOldPrice(sum)) return offer(to, { oldPrice: price })
  if (!belongs(sum, senses)) return undefined
  // "Mug + candle for $50" gives the price of both together.
  const isOfEach = isPer || led.some((sense) => means(sense, 'costs'))
  const list = isOfEach ? undefined : listBefore(at - led.length, senses)
  if (list !== undefined) return dealOf(list, to, about)
  const [again] = /(?:an?|per) (?:month|week|year)|monthly/.exec(senses[at + 1]?.plain ?? '') ?? []
  // "$25 now", "a $25 price tag"
  const isNow = next === 'now' && !/^(?:money|number)$/.test(senses[to + 1]?.is ?? '')
  const isEnd = isNow || means(senses[to], 'price')
  return offer(isEnd ? to + 1 : to, { price: again ? `${price} ${again}` : price })
}

/** Adds the shop's currency sign to a number without one. */
const writtenSum = ({ is, value, plain }: Sense, { sign }: About) =>
  is === 'money' ? value : moneyAsWritten(sign + (/\d/.test(plain) ? plain : value), '')
