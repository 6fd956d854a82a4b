import { type Called, callingsIn, type Product, SPOKEN } from '../orders/product-callings.ts'
import { type Kind, keyOf, phraseAt } from './lexicon.ts'
import { isPersonOrPlace } from './limits.ts'
import { nameInMarks, type Named, type Text } from './names-in-marks.ts'
import type { Token } from './tokens.ts'

const LONGEST = 12
/** What a name may contain besides words: "mug, large", "salt & pepper", "No. 5" */
const INSIDE = new Set([
  '+',
  "'",
  '!',
  '#',
  ',',
  '&',
  'and',
  '(',
  ')',
  '.',
  '"',
  '-',
  '–',
  '/',
  '|',
])

/** Finds the products that a text names, by their whole names or by a part that identifies them. */
export function productNamesIn(
  tokens: readonly Token[],
  products: readonly Product[],
  { isWholeOnly = false } = {},
): Named[] {
  const text = { tokens, keys: tokens.map(keyOf), called: callingsIn(products), isWholeOnly }
  const found: Named[] = []
  for (let at = 0; at < tokens.length; at += 1) {
    const named = nameInMarks(text, at) ?? nameAt(text, at, found.at(-1))
    if (!named) continue
    found.push({
      ...named,
      slugs: withAtHand(named.slugs, products, tokens[at - 1]?.plain === 'other'),
    })
    at = named.to
  }
  return found
}

function nameAt(text: Text, from: number, last?: Named): Named | undefined {
  const { tokens, called } = text
  let words: string[] = []
  let best: Named | undefined
  for (let to = from; to < Math.min(tokens.length, from + LONGEST); to += 1) {
    const token = tokens[to]
    if (!token || token.is === 'link') break
    if (INSIDE.has(token.plain)) {
      if (words.length === 0) break
      continue
    }
    if (token.is !== 'quote' && !/^[\p{L}\p{M}\p{N}]/u.test(token.plain)) break
    const said = [...words, ...wordsOf(token)]
    // A "tea pot" is a teapot.
    const all = called.get(said.join(' ')) ?? called.get(said.join('')) ?? []
    words = [...words, ...wordsOf(token, { isInside: true })]
    // A quote alone may be a text to write.
    if (token.is === 'quote' && to === from) continue
    const meant = all.filter((each) => isNamed(each, text, from, to, last))
    const whole = meant.filter(({ strength }) => strength === 'name')
    const those = whole.length > 0 ? whole : meant
    if (those.length === 0) continue
    best = {
      from,
      to,
      slugs: [...new Set(those.map(({ slug }) => slug))],
      isOtherNumber: those.every((each) => each.isOtherNumber),
    }
  }
  const isInBrackets = best && tokens.slice(best.from, best.to).some(({ plain }) => plain === '(')
  return best && isInBrackets && tokens[best.to + 1]?.plain === ')'
    ? { ...best, to: best.to + 1 }
    : best
}

/** "The vase's" names the vase, and the print “Stay wild” is named in quotation marks. */
function wordsOf({ is, plain, value = '' }: Token, { isInside = false } = {}) {
  if (is === 'number') return [value]
  // "Grandma’s jam"
  const word = isInside ? plain.replaceAll("'", '') : plain.replace(/'s?$/, '')
  return (is === 'quote' ? value.toLowerCase() : word).match(/[\p{L}\p{M}]+|\p{N}+/gu) ?? [plain]
}

/**
 * The more vaguely a word identifies a product, the more the words around it have to confirm it.
 */
function isNamed(
  { strength }: Called,
  { tokens, keys, isWholeOnly }: Text,
  from: number,
  to: number,
  last?: Named,
) {
  if (strength === 'name') return true
  // "Two videos of the two-tone scarf"
  if (from === to && tokens[from]?.is === 'number') return false
  if (isWholeOnly) return false
  const means = (at: number, ...kinds: Kind[]) =>
    kinds.some((kind) => phraseAt(keys, at)?.means[kind] !== undefined)
  // "For Christmas" does not mean a Christmas wreath.
  if (from === to && means(from, 'occasion')) return false
  const next = tokens[to + 1]
  // "Slow, with candle light"
  if (strength === 'thing') return next?.plain !== 'light'
  // "My leather saddle bag" does not mean the Leather saddle cover.
  const isEnd = !next || next.is !== 'word' || SPOKEN.has(next.plain)
  const isThe = means(from - 1, 'the')
  // "The white one" may be a shirt, but "the white text" is not.
  if (strength === 'look') return isThe && isEnd && !means(to + 1, 'text', 'whole')
  const isBeforeMedia = means(to + 1, 'media')
  // "Soap" alone is too vague. Only phrases such as "a video of the soap" mean the Soap trio.
  const isBehindOf =
    isThe || means(from - 1, 'a')
      ? means(from - 2, 'of', 'make', 'change')
      : means(from - 1, 'of', 'media') || tokens[from - 1]?.plain === 'on'
  // "The candle, the soap and the mug" names three products.
  const isListed = isThe && isEnd && last !== undefined && from - last.to <= 3
  // "Fern, vase, print", "one soap, one balm"
  const isInRow =
    next?.is !== 'word' &&
    ((last !== undefined && from - last.to === 2) || tokens[from - 1]?.is === 'number')
  if (strength === 'material') return isListed || isInRow || isBehindOf || isBeforeMedia
  const isAbout = isBehindOf && isEnd
  if (strength === 'vague') return isAbout || isInRow || isListed
  // "The pebble one" means the Pebble diffuser.
  const isOne = isThe && tokens[to + 1]?.plain === 'one'
  // "My dog" does not mean the dog biscuits.
  return !isPersonOrPlace(tokens[from]?.plain ?? '') && (isAbout || isBeforeMedia || isOne)
}

/** If the shop has several mugs, "the mug" is the one that the chat is about. */
function withAtHand(slugs: string[], products: readonly Product[], isOther: boolean) {
  const isKnown = products.some(({ isAtHand }) => isAtHand)
  const atHand = products.filter(
    ({ slug, isAtHand = false }) => isKnown && isAtHand !== isOther && slugs.includes(slug),
  )
  return atHand.length === 1 ? atHand.map(({ slug }) => slug) : slugs
}
