import type { Reader } from '../pieces.ts'
import { isPause, isUnknown, means, isWord } from '../senses.ts'
import { endOf } from './clauses.ts'
import { firstFormAt, type Form } from './forms.ts'
import { isMissed } from './remarks.ts'

/* Readers for what the operator does not want to see, apart from looks, prices and music. */

/** Skips the refusal of things that no result has anyway: "no people", "without a logo" */
export const readAbsent: Reader = (at, { senses }) => {
  if (!means(senses[at], 'refuse')) return undefined
  let next = at + 1
  while (means(senses[next], 'the', 'a') || senses[next]?.plain === 'any') next += 1
  if (means(senses[next], 'absent')) return { to: next + 1, says: [{ is: 'talk' }] }
  // "Remove the background"
  const isRemoved = isWord(senses[at], 'remove', 'delete', 'erase', 'take out')
  return isRemoved && means(senses[next], 'whole')
    ? { to: next + 1, says: [{ is: 'unknown' }] }
    : undefined
}

/** "Leave the size out" */
export const readLeftOut: Reader = (at, { senses }) => {
  if (senses[at]?.plain !== 'leave') return undefined
  const end = endOf(at, senses, (sense) => isPause(sense) || sense.plain === 'out')
  const between = senses.slice(at + 1, end)
  const isOther =
    between.length > 0 &&
    between.every((sense) => sense.is !== 'number' && means(sense, 'filler', 'the', 'whole'))
  return isOther && senses[end]?.plain === 'out'
    ? { to: end + 1, says: [{ is: 'unknown' }] }
    : undefined
}

/** "No words", "the text off" */
export const readNoWords: Reader = (at, about) => {
  const { senses } = about
  const isRefused = means(senses[at], 'refuse') && !means(senses[at], 'dislike')
  let next = isRefused ? at + 1 : at
  while (means(senses[next], 'the', 'a') || isWord(senses[next], 'any', 'all')) next += 1
  // "Write nothing on it"
  const isNothing = means(senses[at], 'say') && senses[at + 1]?.plain === 'nothing'
  if (isNothing) return { to: at + 2, says: [{ is: 'line', line: { do: 'clear' } }] }
  const nth = senses[next]?.means.nth
  if (isRefused && Number(nth) && means(senses[next + 1], 'text'))
    return {
      to: next + 2,
      says: [{ is: 'line', line: { do: 'remove', nth: Number(nth) - (Number(nth) > 0 ? 1 : 0) } }],
    }
  // "Lose the line “Good morning”"
  if (!means(senses[next], 'text') || senses[next + 1]?.is === 'quote') return undefined
  // "Don't put the text at the top" leaves it where it is.
  if (isRefused && means(senses[next + 1], 'place')) return { to: next + 2, says: [{ is: 'talk' }] }
  const isOff = means(senses[next + 1], 'out', 'goes')
  if (!isRefused && !isOff) return undefined
  if (isMissed(at, about)) return { to: next + 1, says: [{ is: 'talk' }] }
  // "Leave out the word cheap" and "do not use the words cheap or free", but not "take the word
  // off", "remove the word from it", "remove the word now" or "remove the words entirely"
  const named = senses[next + 1]
  const isNamed =
    isWord(senses[next - 1], 'the') &&
    (isWord(senses[next], 'words')
      ? isUnknown(named) && / (?:use|say|write)$/.test(senses[at]?.plain ?? '')
      : isWord(senses[next], 'word') &&
        !isPause(named) &&
        !means(named, 'out', 'goes', 'in', 'and', 'at', 'thing', 'because', 'courtesy'))
  if (isNamed) return { to: next + 2, says: [{ is: 'unknown' }] }
  return { to: next + (isOff ? 2 : 1), says: [{ is: 'line', line: { do: 'clear' } }] }
}

const WITHOUT: readonly Form[] = [
  ['=without', '=it?'],
  ['=do without', '=it?'],
  ['=take', ['=it', '=them'], ['out', '=out of']],
]

/** "One with music and one without", "the music is awful, take it out" */
export const readWithout: Reader = (at, { senses }) => {
  const words = firstFormAt(WITHOUT, at, senses)
  const to = at + (words?.length ?? 0)
  const isEnd = isPause(senses[to]) || means(senses[to], 'courtesy', 'all')
  if (!words || !isEnd) return undefined
  const last = senses
    .slice(0, at)
    .findLast((sense) => sense.is === 'quote' || means(sense, 'price', 'sound', 'text'))
  if (means(last, 'price')) return { to, says: [{ is: 'wish', wishes: { price: '' } }] }
  if (means(last, 'sound')) return { to, says: [{ is: 'wish', wishes: { music: null } }] }
  return last && { to, says: [{ is: 'line', line: { do: 'clear' } }] }
}
