import type { Reader } from '../pieces.ts'
import { isPause, isStop, means, isWord } from '../senses.ts'
import { endOf } from './clauses.ts'

/** Skips "another background" and "other words", which are handled elsewhere. */
export const readOther: Reader = (at, { senses }) => {
  const isOther =
    means(senses[at], 'more', 'other', 'same') ||
    isWord(senses[at], 'new', 'different', 'change', 'replace')
  let next = at + 1
  while (means(senses[next], 'the') || senses[next]?.plain === 'new') next += 1
  const behind = senses.slice(next + 1, next + 9)
  const end = behind.findIndex((sense) => isStop(sense) && sense.plain !== ':')
  // "Change the headline to “Good night”", "one more line that says “Order today”"
  const isTold =
    means(behind[0], 'into') ||
    behind.slice(0, end < 0 ? undefined : end).some(({ is }) => is === 'quote')
  if (!isOther || !means(senses[next], 'whole', 'text') || isTold) return undefined
  // "New text: Happy New Year" lacks the quotation marks.
  const isColon = means(senses[next], 'text') && behind[0]?.plain === ':'
  const words = senses.findIndex((sense, place) => place > next + 1 && !isPause(sense))
  return isColon && words > 0 && senses[words]?.is !== 'quote'
    ? { to: endOf(words, senses, isStop), says: [{ is: 'unknown' }] }
    : { to: next + 1, says: [{ is: 'talk' }] }
}

/** "A video with and without music" asks for both. */
export const readBothWays: Reader = (at, { senses }) => {
  const words = senses.slice(at, at + 3).map(({ plain }) => plain)
  const last = senses[at + 3]
  if (words.join(' ') !== 'with and without' || !means(last, 'sound', 'text')) return undefined
  const other = { is: 'thing' as const, thing: { slugs: [], count: 1 } }
  return means(last, 'sound')
    ? { to: at + 4, says: [other, { is: 'wish', wishes: { music: null } }] }
    : { to: at + 4, says: [other, { is: 'line', line: { do: 'clear' } }] }
}
