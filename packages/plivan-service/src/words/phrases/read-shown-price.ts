import type { Reader, Said } from '../pieces.ts'
import { isPause, means, type Sense, isWord } from '../senses.ts'

/** "Wrong price! It’s $26" and "show the old price too, it was $35" tell the sum elsewhere. */
export const readPriceWord: Reader = (at, { senses }) =>
  (means(senses[at], 'price') || senses[at]?.plain.endsWith(' price')) &&
  (isPause(senses[at + 1]) || means(senses[at + 1], 'also', 'of')) &&
  senses.some(({ is }) => is === 'money')
    ? { to: at + 1, says: [{ is: 'talk' }] }
    : undefined

/** "Say the price last", "the price at the end, please": a film tells it there. */
const isLast = ([place, next]: readonly Sense[]) =>
  (place?.means.nth === '-1' || place?.plain === 'at the end') &&
  (isPause(next) || means(next, 'courtesy'))

/** "With the price", "write the price", "what it costs" */
export const readShownPrice: Reader = (start, { senses, isPriceTold }) => {
  let at = start
  let isRefused = false
  while (
    (means(
      senses[at],
      'with',
      'say',
      'the',
      'a',
      'also',
      'change',
      'and',
      'refuse',
      'make',
      'text',
      'given',
      'end',
    ) ||
      isWord(
        senses[at],
        'put',
        'sure',
        'new',
        'current',
        'right',
        'its',
        'name',
        'any',
        'showing',
        'including',
        'incl',
      )) &&
    at < start + 4
  ) {
    isRefused ||= means(senses[at], 'refuse')
    at += 1
  }
  const next = senses[at + 1]
  // "Make the price on it bigger"
  if (senses.slice(at + 1, at + 3).some((sense) => means(sense, 'near'))) return undefined
  // "Make sure the price is on it"
  const isSeen = /^(?:on|in) (?:it|them)$|^(?:visible|there|shown)$/.test(
    senses[at + 2]?.plain ?? '',
  )
  const isAtEnd = isLast(senses.slice(at + 1, at + 3))
  const isTold =
    next?.is === 'number' ||
    next?.is === 'quote' ||
    next?.is === 'money' ||
    (means(next, 'nth') && !isAtEnd) ||
    (next?.plain === 'of' && senses[at + 2]?.is === 'money') ||
    (means(next, 'is', 'isNot', 'into', 'before') && !isSeen) ||
    next?.plain === ':'
  // "The price is wrong, we sell it for $32"
  const isWrong = means(next, 'is') && isWord(senses[at + 2], 'wrong', 'old', 'outdated')
  if (means(senses[at], 'price') && isWrong) return { to: at + 3, says: [{ is: 'talk' }] }
  // "Take the price off"
  const isOff = means(next, 'out')
  if (means(senses[at], 'price') && isOff) return { to: at + 2, says: [{ is: 'talk' }] }
  // "Text “Be mine”, price too", "price included"
  const isBehind =
    isAtEnd ||
    means(next, 'also') ||
    /^(?:included|visible|shown|displayed|on (?:it|them))$/.test(next?.plain ?? '') ||
    (next?.plain === 'on' && means(senses[at + 2], 'all'))
  if (!means(senses[at], 'price') || (at === start && !isBehind) || isTold) return undefined
  // "The price of the mug is a secret"
  if (isPause(senses[start - 1]) && means(senses[start], 'the') && next?.plain === 'of')
    return undefined
  // "Remove the text and the price"
  isRefused ||=
    means(senses[start], 'and') &&
    senses.slice(Math.max(0, start - 4), start).some((sense) => means(sense, 'refuse'))
  // "One more, but without the price" says so of that one.
  const refused: Said = isPriceTold ? { is: 'wish', wishes: { price: '' } } : { is: 'talk' }
  return {
    to: isBehind && !means(next, 'also') ? at + 2 : at + 1,
    says: [isRefused ? refused : { is: 'offer', offer: { isPriceShown: true } }],
  }
}
