import type { Reader } from '../pieces.ts'
import { isPause, means, type Sense, isWord } from '../senses.ts'
import { endOf } from './clauses.ts'

/**
 * Whether a word names something to copy, like the style in "in the style of the first". In "darker
 * in the first one’s background" the background is only a place.
 */
const isPart = (sense: Sense, lead?: Sense) =>
  means(lead, 'with')
    ? means(sense, 'sound', 'text', 'whole')
    : /^(?:style|scene|look|mood|vibe|feel|colou?rs|format|shape)$/.test(sense.plain)

/** "The mug with the first one’s music", but not "something is wrong with the first one’s music" */
const isOrdered = (last?: Sense) =>
  isPause(last) ||
  /^(?:product|number|quote)$/.test(last?.is ?? '') ||
  means(last, 'media', 'nth', 'other', 'it', 'and')

/** "Of the first one", "as the lamp video" */
const isOfAnother = ([of, the, ...named]: readonly Sense[]) =>
  isWord(of, 'of', 'from', 'as') &&
  means(the, 'the') &&
  named.some((sense) => means(sense, 'media', 'nth', 'other'))

/**
 * Finds requests to copy something from another result, which is not possible here: "with the first
 * one’s music", "in the style of the second"
 */
export const readBorrowed: Reader = (start, { senses, isNew }) => {
  const lead = senses[start]
  // "With the words" is one phrase.
  const isText = means(lead, 'say') && lead?.plain.startsWith('with the ')
  if (!(isText || means(lead, 'with', 'in')) || !isOrdered(senses[start - 1])) return undefined
  const end = endOf(start + 1, senses, (sense) => isPause(sense) || means(sense, 'and'))
  const part = isText
    ? start
    : senses.findIndex((sense, at) => at > start && at < end && isPart(sense, lead))
  if (part < 0) return undefined
  // "In that style" refers to a result too.
  const isOfResult =
    isWord(senses[part - 1], "one's") ||
    (!isNew && !isText && /^(?:the same|same|that|this)$/.test(senses[part - 1]?.plain ?? ''))
  if (isOfResult) return { to: part + 1, says: [{ is: 'unknown' }] }
  return isOfAnother(senses.slice(part + 1, end))
    ? { to: end, says: [{ is: 'unknown' }] }
    : undefined
}
