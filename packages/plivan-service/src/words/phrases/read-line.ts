import { sumsIn } from '@plivan/contract/money.ts'
import type { Kind } from '../lexicon.ts'
import type { About, LineWish, Read, Reader } from '../pieces.ts'
import { isPause, isWord, means, type Sense } from '../senses.ts'
import { type Form, formAt } from './forms.ts'
import { isOnlyNamed, type Quoted, quotedFrom } from './quoted.ts'

const line = (to: number, line: LineWish): Read => ({ to, says: [{ is: 'line', line }] })
const has = (senses: readonly Sense[], ...kinds: Kind[]) =>
  senses.some((sense) => means(sense, ...kinds))
const hasWord = (senses: readonly Sense[], ...words: string[]) =>
  senses.some((sense) => isWord(sense, ...words))

/** Reads which words to write on a result and which to remove. */
export const readLine: Reader = (start, about) => {
  const quoted = quotedFrom(start, about)
  if (!quoted) return undefined
  const to = quoted.at + 1
  if (isOnlyNamed(quoted, about)) return { to, says: [{ is: 'talk' }] }
  // "My son says “cool”"
  const isToldBy = means(quoted.led[0], 'say') && means(about.senses[start - 1], 'who')
  if (isToldBy && !about.isNew) return { to, says: [{ is: 'unknown' }] }
  // "There’s still “Merry Christmas” on it, please remove"
  const isSeen = hasWord(quoted.led, 'still') && !has(quoted.led, 'must', 'make')
  if (isSeen && has(about.senses.slice(to), 'refuse'))
    return line(to, { do: 'remove', old: quoted.words })
  return readReplaced(quoted, about) ?? readRemoved(quoted, about) ?? readWritten(quoted, about)
}

const isSum = (text: string) => sumsIn(text)[0]?.written === text

/** "Change “A” to “B”", "“A” sounds odd, write “B”", "“B” instead of “A”" */
function readReplaced({ led, words, between, next }: Quoted, { before }: About): Read | undefined {
  if (!next) return undefined
  const to = next.at + 1
  if (has(between, 'instead') && !has(led, 'instead')) {
    // "It says “A” instead of “B”" finds fault with “A”.
    const isFault = hasWord(led, 'says', 'reads') && !has(led, 'must', 'make')
    const [old, right] = isFault ? [words, next.words] : [next.words, words]
    return line(to, { do: 'replace', old, words: right })
  }
  // "It should say “$18”, not “$22”" gives a price.
  if (isSum(words) && isSum(next.words) && hasWord(between, 'not'))
    return { to, says: [{ is: 'offer', offer: { price: words } }] }
  // "It's spelled “B”, not “A”"
  if (hasWord(between, 'not') && before.lines?.includes(next.words))
    return line(to, { do: 'replace', old: next.words, words })
  // "It says “A”, it should be “B”", and "“A” should be “B”"
  const isCorrected =
    has(between, 'must') && (led.length === 0 || (has(led, 'say') && !has(led, 'must')))
  const isWrong = has(between, 'isNot') || hasWord(between, '→', 'odd', 'wrong', 'typo')
  const isChange = isCorrected || isWrong || has(led, 'change', 'refuse', 'instead')
  const isRather =
    has(between, 'into', 'must', 'say', 'isNot') ||
    hasWord(
      between,
      '→',
      '=',
      '>',
      'but',
      'write',
      'use',
      'odd',
      'wrong',
      'with',
      'by',
      'for',
      'rather',
    )
  // "Change “A” to “B” and “C” to “D”"
  const isArrow = between.length === 1 && has(between, 'into')
  return isArrow || (isChange && isRather && !has(between, 'also'))
    ? line(to, { do: 'replace', old: words, words: next.words })
    : undefined
}

/** "Remove “A”, “B” and “C”", "take “A” off", "take “A” out of the second one" */
function readRemoved({ at, led }: Quoted, { senses }: About): Read | undefined {
  const isOff = isWord(senses[at + 1], 'off', 'out', 'away')
  if (!isOff && !isWord(senses[at + 1], 'out of') && !has(led, 'refuse')) return undefined
  const says: Read['says'] = []
  let last = at
  for (;;) {
    says.push({ is: 'line', line: { do: 'remove', old: senses[last]?.value ?? '' } })
    const more = formAt([['and', '=,'], 'quote'], last + 1, senses)
    // "Remove “A”, “B” is enough"
    if (!more || means(senses[last + 3], 'is', 'must', 'courtesy')) break
    last += 2
  }
  return { to: isOff ? at + 2 : last + 1, says }
}

/** Returns the line number in "the second line". The headline is the first line. */
const nthLine = (led: readonly Sense[]) =>
  (has(led, 'text') ? led.find((sense) => means(sense, 'nth'))?.means.nth : undefined) ??
  (hasWord(led, 'headline') ? 1 : undefined)

/** Reads where to write the words: "start with “A”", "the headline should be “A”", "also “A”". */
function readWritten({ at, led, words }: Quoted, { senses, before }: About): Read {
  if (has(led, 'only') && before.lines) return line(at + 1, { do: 'only', words })
  const { place, to, ...behind } = placeBehind(at + 1, senses)
  // "One more at the end: “Order today”" adds a line. Otherwise the closing words change.
  if (place === 'end' || has(led, 'end'))
    return line(to, { do: has(led, 'more') ? 'add' : 'end', words })
  const nth = Number(behind.nth ?? nthLine(led)) || 0
  // Lines are counted from 0, and -1 is the last one.
  if (nth !== 0) return line(to, { do: 'place', words, nth: nth > 0 ? nth - 1 : nth })
  if (means(senses[to], 'also') && isPause(senses[to + 1]))
    return line(to + 1, { do: 'add', words })
  // "Write “A” on it instead" replaces all other words.
  const isBeside = place === 'on it' && !means(senses[to], 'instead')
  if (isBeside && has(led, 'say', 'change') && !has(led, 'must'))
    return line(to, { do: 'on', words })
  if (place === 'start' || led.some(({ plain }) => /^(?:start|begin|open)/.test(plain)))
    return line(to, { do: has(led, 'also') ? 'add first' : 'place', words, nth: 0 })
  if (has(led, 'also', 'more')) return line(to, { do: 'add', words })
  const isOfOne = hasWord(led, 'text', 'line', 'caption', 'title', 'slogan', 'sentence', 'typo')
  const isOther = isOfOne && has(led, 'change', 'must', 'make')
  return line(to, { do: isOther ? 'place' : 'write', words })
}

/** Positions for a quote, by the words after it */
const PLACES: readonly (readonly [Form, 'nth' | 'end' | 'start' | 'on it'])[] = [
  // "Make “A” the last line"
  [['=as?', '=the', 'nth', 'text'], 'nth'],
  [['=at the end'], 'end'],
  [['=on it?', '=at', '=the', ['=start', '=beginning']], 'start'],
  [['=on it'], 'on it'],
]

function placeBehind(at: number, senses: readonly Sense[]) {
  for (const [form, place] of PLACES) {
    const words = formAt(form, at, senses)
    if (words) return { place, to: at + words.length, nth: words.at(-2)?.means.nth }
  }
  return { place: undefined, to: at }
}
