import { sumsIn } from '@plivan/contract/money.ts'
import { isNameInQuotes } from '../name-in-quotes.ts'
import type { About, LineWish, Read, Reader } from '../pieces.ts'
import { isPause, isStop, means, type Sense, isWord } from '../senses.ts'
import { isMissed } from './remarks.ts'

const LONGEST = 14

/** Words between “A” and “B” that put B in its place: "change “A” to “B”", "“A” sounds odd, write “B”" */
const isRather = (between: readonly Sense[]) =>
  between.some(
    (sense) =>
      means(sense, 'into', 'must', 'say', 'isNot') ||
      /^(?:→|=|>|but|write|use|odd|wrong|with|by|for|rather)$/.test(sense.plain),
  ) && !between.some((sense) => means(sense, 'also', 'with') && sense.plain !== 'with')

/** "A video like “Lights off”" and "the candle called “Dawn”" ask for no words. */
const REFERS = /^(?:like|called|named|follow|follows|as)$/

/** Reads what shall be written, and what shall no longer be there. */
export const readLine: Reader = (start, about) => {
  const { senses } = about
  const first = senses[start]
  if (first?.is !== 'quote' && !isLead(first)) return undefined
  const quote = quoteFrom(start, about)
  if (quote === undefined) return undefined
  const led = senses.slice(start, quote)
  // "There are no words on it, please write “New”"
  if (led.some((_, place) => isMissed(start + place, about))) return undefined
  const is = (...kinds: Parameters<typeof means>[1][]) =>
    led.some((sense) => means(sense, ...kinds))
  const words = senses[quote]?.value ?? ''
  const next = quoteFrom(quote + 1, about)
  const between = next === undefined ? [] : senses.slice(quote + 1, next)
  const other = next === undefined ? '' : (senses[next]?.value ?? '')
  // A name that only the chat knows comes as a star.
  if (words === '*') return { to: quote + 1, says: [{ is: 'talk' }] }
  const line = (to: number, line: LineWish) => ({ to, says: [{ is: 'line' as const, line }] })
  if (isNameInQuotes(quote, senses) || led.slice(-2).some(({ plain }) => REFERS.test(plain)))
    return { to: quote + 1, says: [{ is: 'talk' }] }
  // "It should say “Made by hand”, not “Hand made”"
  if (first?.plain === 'not' && isPause(senses[start - 1]) && senses[start - 2]?.is === 'quote')
    return { to: quote + 1, says: [{ is: 'talk' }] }
  // "My son says “cool”"
  const isToldBy = means(first, 'say') && means(senses[start - 1], 'who')
  if (isToldBy && !about.isNew) return { to: quote + 1, says: [{ is: 'unknown' }] }
  if (next !== undefined && between.some((sense) => means(sense, 'instead')) && !is('instead'))
    return line(next + 1, { do: 'replace', old: other, words })
  // "It says “A”, it should be “B”"
  const isCorrected = is('say') && !is('must') && between.some((sense) => means(sense, 'must'))
  // "“A” should be “B”"
  const isOther = led.length === 0 && between.some((sense) => means(sense, 'must'))
  const isChange =
    isCorrected ||
    isOther ||
    is('change', 'refuse', 'instead') ||
    between.some((sense) => means(sense, 'isNot') || /^(?:→|odd|wrong|typo)$/.test(sense.plain))
  // "It should say “$18”, not “$22”" tells a price.
  const isSum = (text: string) => sumsIn(text)[0]?.written === text
  if (
    next !== undefined &&
    isSum(words) &&
    isSum(other) &&
    between.some(({ plain }) => plain === 'not')
  )
    return { to: next + 1, says: [{ is: 'offer', offer: { price: words } }] }
  if (
    next !== undefined &&
    isChange &&
    isRather(between) &&
    !between.some((sense) => isWord(sense, 'add', 'also'))
  )
    return line(next + 1, { do: 'replace', old: words, words: other })
  // "Change “A” to “B” and “C” to “D”"
  const isArrow = between.length === 1 && means(between[0], 'into')
  if (next !== undefined && isArrow)
    return line(next + 1, { do: 'replace', old: words, words: other })
  if (is('only') && senses[quote]?.is === 'quote' && about.before.lines)
    return line(quote + 1, { do: 'only', words })
  if (is('refuse')) return removed(quote, about)
  // "Take “Hot” off"
  if (isWord(senses[quote + 1], 'off', 'out', 'away')) {
    const { says } = removed(quote, about)
    return { to: quote + 2, says }
  }
  const end = endBehind(quote + 1, about)
  // "One more at the end: “Order today”" is one more line.
  if (is('end') || end.isEnd) return line(end.to, { do: is('more') ? 'add' : 'end', words })
  const nth = end.nth ?? led.find((sense) => means(sense, 'nth'))?.means.nth
  if (nth && (end.nth || is('text')))
    return line(end.to, { do: 'place', words, nth: Number(nth) - (Number(nth) > 0 ? 1 : 0) })
  if (led.some(({ plain }) => plain === 'headline'))
    return line(end.to, { do: 'place', words, nth: 0 })
  if (means(senses[end.to], 'also') && isPause(senses[end.to + 1]))
    return line(end.to + 1, { do: 'add', words })
  if (end.isOnIt && is('say', 'change')) return line(end.to, { do: 'on', words })
  const isStart = led.some(({ plain }) => /^(?:start|begin|open)/.test(plain))
  if (isStart || end.isStart)
    return line(end.to, { do: is('also') ? 'add first' : 'place', words, nth: 0 })
  if (is('also', 'more')) return line(end.to, { do: 'add', words })
  const isPlace = led.some(({ plain }) =>
    /^(?:text|line|caption|headline|title|slogan|sentence|typo)$/.test(plain),
  )
  return line(end.to, { do: isPlace && is('change', 'must', 'make') ? 'place' : 'write', words })
}

const isLead = (sense?: Sense) =>
  (sense?.is === 'number' && Number(sense.value) < 9) ||
  means(
    sense,
    'say',
    'with',
    'change',
    'refuse',
    'also',
    'end',
    'text',
    'the',
    'nth',
    'instead',
    'must',
    'only',
    'make',
    'and',
    'in',
    'isNot',
    'a',
    'is',
    'more',
    'thing',
  ) ||
  REFERS.test(sense?.plain ?? '') ||
  isWord(sense, 'start', 'starts', 'begin', 'begins', 'open', 'opens', 'typo', 'there')

/** The next quote in the same sentence, if only words that lead to it stand before. */
function quoteFrom(start: number, { senses }: About) {
  let isOfText = false
  for (let at = start; at < Math.min(senses.length, start + LONGEST); at += 1) {
    const sense = senses[at]
    if (sense?.is === 'quote') return at
    if (isStop(sense) && sense?.plain !== ':') return undefined
    const isBetween =
      isLead(sense) ||
      means(sense, 'filler', 'courtesy', 'of', 'media') ||
      sense?.is === 'product' ||
      sense?.is === 'mark'
    // "Make a picture with “Hi”" orders one, and "the headline of the video" is on one.
    isOfText ||= means(sense, 'text', 'of')
    if ((means(sense, 'media') || sense?.is === 'product') && !isOfText) return undefined
    // "The second one" is no line.
    if (
      (sense?.is === 'number' || means(sense, 'nth')) &&
      !means(senses[at + 1], 'text') &&
      !(means(senses[at + 1], 'more') && means(senses[at + 2], 'text'))
    )
      return undefined
    // "The headline of the mug video", whatever a mug is
    const isOfFilm = isOfText && means(senses[at + 1], 'media')
    // Complaints between two quotes may hold any words.
    if (!isBetween && !isOfFilm && senses[start - 1]?.is !== 'quote') return undefined
  }
  return undefined
}

/** "Remove “A”, “B” and “C”" */
function removed(first: number, { senses }: About): Read {
  const says: Read['says'] = []
  let at = first
  while (senses[at]?.is === 'quote') {
    says.push({ is: 'line', line: { do: 'remove', old: senses[at]?.value ?? '' } })
    const isList = senses[at + 1]?.plain === ',' || means(senses[at + 1], 'and')
    const isLast =
      !isList || senses[at + 2]?.is !== 'quote' || means(senses[at + 3], 'is', 'must', 'courtesy')
    if (isLast) break
    at += 2
  }
  return { to: at + 1, says }
}

/** "“A” at the end", "“A” on it", "“A” at the start" */
function endBehind(at: number, { senses }: About) {
  const words = senses
    .slice(at, at + 3)
    .map(({ plain }) => plain)
    .join(' ')
  // "Make “A” the last line"
  const the = senses[at]?.plain === 'as' ? at + 1 : at
  const nth = senses[the + 1]?.means.nth
  if (senses[the]?.plain === 'the' && nth && means(senses[the + 2], 'text'))
    return { to: the + 3, nth }
  if (/^at the end\b/.test(words))
    return { to: at + (senses[at]?.plain === 'at the end' ? 1 : 3), isEnd: true }
  if (/^(?:on it )?at the (?:start|beginning)/.test(words)) return { to: at + 3, isStart: true }
  return {
    to: words.startsWith('on it') ? at + 1 : at,
    isOnIt: words.startsWith('on it') && !words.includes('instead'),
  }
}
