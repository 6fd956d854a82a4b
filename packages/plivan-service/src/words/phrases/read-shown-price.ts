import type { Reader, PieceContent } from '../pieces.ts'
import { isPause, isWord, means, type Sense } from '../senses.ts'
import { endOf } from './clauses.ts'
import { firstFormAt, type Form } from './forms.ts'

/**
 * Skips the word "price" if the sum comes later: "wrong price! It’s $26", "show the old price too,
 * it was $35"
 */
export const readPriceWord: Reader = (at, { senses }) =>
  (means(senses[at], 'price') || senses[at]?.plain.endsWith(' price')) &&
  (isPause(senses[at + 1]) || means(senses[at + 1], 'also', 'of')) &&
  senses.some(({ is }) => is === 'money')
    ? { to: at + 1, says: [{ is: 'talk' }] }
    : undefined

const isLead = (sense: Sense) =>
  means(sense, 'with', 'say', 'the', 'a', 'also', 'change', 'and', 'refuse', 'make', 'text') ||
  means(sense, 'given', 'end') ||
  isWord(sense, 'put', 'sure', 'new', 'current', 'right', 'its', 'name', 'any', 'showing') ||
  isWord(sense, 'including', 'incl')

/** After "the price", these only say that it should be visible, or where. */
const SHOWN: readonly Form[] = [
  [
    [
      'also',
      '=included',
      '=visible',
      '=shown',
      '=displayed',
      '=on it',
      '=on them',
      '=at the end',
      '=last',
    ],
  ],
  ['=on', 'all'],
  ['is', ['=on it', '=in it', '=on them', '=in them', '=visible', '=there', '=shown']],
]
/** After "the price", these find fault with it or remove it. */
const REFUSED: readonly Form[] = [['is', ['=wrong', '=old', '=outdated']], [['out', 'goes']]]
/** After "the price", these introduce the sum or its size. */
const TOLD: readonly Form[] = [
  [['number', 'quote', 'money', 'nth', 'is', 'isNot', 'before', '=:', 'near']],
  // "The price to $39", but not "the price to the first one"
  ['into', ['number', 'quote', 'money']],
  ['=of', 'money'],
  ['=on it', 'near'],
]

const hasPrice = (senses: readonly Sense[]) => senses.some((sense) => means(sense, 'price'))

/** "With the price", "write the price", "what it costs" */
export const readShownPrice: Reader = (start, { senses, isPriceTold }) => {
  const without: PieceContent = { is: 'wish', wishes: { price: '' } }
  const at = endOf(start, senses, (sense) => !isLead(sense))
  if (!means(senses[at], 'price')) return undefined
  const refused = firstFormAt(REFUSED, at + 1, senses)
  if (refused) return { to: at + 1 + refused.length, says: [{ is: 'talk' }] }
  const shown = means(senses[at + 2], 'near') ? undefined : firstFormAt(SHOWN, at + 1, senses)
  if (!shown && (at === start || firstFormAt(TOLD, at + 1, senses))) return undefined
  // "The price of the mug is a secret"
  const isTopic = isPause(senses[start - 1]) && means(senses[start], 'the')
  if (isTopic && isWord(senses[at + 1], 'of')) return undefined
  // "Without the price", "remove the text and the price"
  const from = means(senses[start], 'and') ? Math.max(0, start - 4) : start
  const isRefused = senses.slice(from, at).some((sense) => means(sense, 'refuse'))
  // "One more, but without the price" and "one with the price, one without the price" are about a
  // single result.
  const isOfOne = isPriceTold || hasPrice(senses.slice(0, start))
  return {
    to: at + 1 + (shown?.length ?? 0),
    says: isRefused
      ? [isOfOne ? without : { is: 'talk' }]
      : [{ is: 'offer', offer: { isPriceShown: true } }],
  }
}
