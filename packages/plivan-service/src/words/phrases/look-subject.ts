import type { About } from '../pieces.ts'
import { isPause, isStop, means, type Sense, isWord } from '../senses.ts'
import { endOf, endOfClause } from './clauses.ts'
import { formAt } from './forms.ts'

/**
 * Whether a look is meant for the text on a result, which cannot be made bigger, shorter or darker
 * here.
 */
export function isOfText(start: number, to: number, kind: string, { senses }: About) {
  let last = start - 1
  while (
    means(senses[last], 'is', 'bit', 'must', 'turn', 'praise') ||
    isWord(senses[last], 'not', 'but')
  )
    last -= 1
  // "The mug should be in the middle" is about the product.
  if (kind === 'place') return senses[last]?.is === 'product' && last < start
  // Words that go by too fast ask for a slower film, but a busy background does not.
  if (kind === 'pace') return means(subjectBefore(start, senses), 'scene')
  if (kind === 'shape') return false
  const isText = (sense?: Sense) => means(sense, 'text', 'price')
  // "The text is hard to read, can you make it bigger?"
  const isIt = senses[last]?.plain === 'it' && means(senses[last - 1], 'make')
  const isOfIt = isIt && isText(subjectBefore(last, senses))
  // "The words “Half price”, big"
  const isOfQuote =
    kind === 'near' && senses[last]?.plain === ',' && senses[last - 1]?.is === 'quote'
  return (
    isText(senses[to]) || isText(senses[last]) || isOfIt || isOfQuote || isTextTold(start, senses)
  )
}

/** "The words are tiny. Bigger please" */
function isTextTold(start: number, senses: readonly Sense[]) {
  if (!isWord(senses[start], 'bigger', 'larger') || !isStop(senses[start - 1])) return false
  const begin = senses.findLastIndex((sense, at) => at < start - 1 && isStop(sense)) + 1
  const before = senses.slice(begin, start)
  return before.some((sense) => means(sense, 'text')) && before.every(({ is }) => is !== 'quote')
}

/** The first thing that a sentence mentions: "the text" in "the text is hard to read, …" */
function subjectBefore(at: number, senses: readonly Sense[]) {
  const sentence = senses.slice(
    senses.findLastIndex((sense, place) => place < at && isStop(sense)) + 1,
    at,
  )
  return sentence.find((sense) => !means(sense, 'the', 'courtesy', 'and', 'filler'))
}

/** Skips the old place in "at the top instead of the bottom". */
export function endOfOther(at: number, { senses }: About) {
  const place = senses
    .slice(at, at + 4)
    .findIndex(({ plain }) => /(?:^|the )(?:top|bottom|middle|centre|center)$/.test(plain))
  return place > 0 && means(senses[at], 'instead', 'refuse') ? at + place + 1 : at
}

const isPlace = ({ means: { media } }: Sense) => media === 'post' || media === 'story'

/**
 * Returns where the words of a look end, including "background" in "darker background" and the
 * comparison in "darker than the lamp".
 */
export function endOfLook(at: number, { senses }: About) {
  if (means(senses[at], 'whole')) return at + 1
  // "For our story and a post" names two places for one picture.
  const post = formAt(['and', 'a', [isPlace]], at, senses)
  if (post && senses[at - 1]?.plain.startsWith('for ')) return at + 3
  // "Too bright for a cosy shop"
  const isToo = senses.slice(Math.max(0, at - 2), at).some(({ plain }) => /\btoo$/.test(plain))
  if (isToo && senses[at]?.plain === 'for') return endOfClause(at, senses)
  if (!isWord(senses[at], 'than', 'as')) return at
  return endOf(at, senses, (sense) => isPause(sense) || means(sense, 'and'))
}
