import { COUNT_MAX } from '../../orders/job.ts'
import type { Reader } from '../pieces.ts'
import { means, type Sense } from '../senses.ts'
import { isBehindOf } from '../thing/thing-words.ts'

/** Whether a name has several words, such as "Fluted vase" */
const isWhole = (sense?: Sense) => sense?.plain.includes(' ') ?? false

const BESIDE = new Set(['next to', 'beside', 'near', 'behind', 'in front of'])

export const readProduct: Reader = (at, { senses, isNew }) => {
  const sense = senses[at]
  if (sense?.is !== 'product') return undefined
  // If "the mug" may mean several products, the operator has to be asked which.
  const isEach = means(senses[at - 1], 'each') || means(senses[at - 2], 'each')
  // "Two of the mug" is not about the lamp in the plan, whichever mug is meant.
  const isOther = !isNew && isBehindOf(at, senses) && !senses.some((each) => means(each, 'each'))
  if (sense.slugs.length > 1 && !isEach && !isOther)
    return { to: at + 1, says: [{ is: 'unknown' }] }
  // "The Fluted vase lamp" means the vase, and "mug lamp and vase" means three products.
  let to = at + 1
  const isNamed = (next?: Sense) => sense.slugs.length === 0 || (isWhole(sense) && !isWhole(next))
  while (senses[to]?.is === 'product' && isNamed(senses[to])) to += 1
  // "The fern next to it" cannot be added to a result that shows the mug.
  if (!isNew && BESIDE.has(senses[to]?.plain ?? '') && means(senses[to + 1], 'thing', 'the'))
    return { to: to + 2, says: [{ is: 'unknown' }] }
  const { slugs } = senses.slice(at, to).find((each) => each.slugs.length === 1) ?? sense
  // "The mug one"
  const isAny = sense.isOtherNumber && means(senses[at - 1], 'eachOf')
  const isOne =
    senses[to]?.plain === 'one' &&
    !means(senses[to + 1], 'seconds', 'more', 'media') &&
    !(isNew && isBehindOf(at, senses))
  return { to: isOne ? to + 1 : to, says: [{ is: 'product', slugs: isAny ? [] : slugs }] }
}

/** "Each of my products" */
export const readStock: Reader = (at, { senses, stock }) => {
  if (!means(senses[at], 'stock')) return undefined
  // If the shop has more products than can be made at once, orders a single result whose product is
  // chosen later.
  const says = stock.length > COUNT_MAX ? [[]] : stock.map((slug) => [slug])
  return { to: at + 1, says: says.map((slugs) => ({ is: 'product', slugs })) }
}

/** "A picture of it" */
export const readIt: Reader = (at, { senses }) =>
  means(senses[at], 'it') ? { to: at + 1, says: [{ is: 'it' }] } : undefined
