import { endOf } from './phrases/clauses.ts'
import { isPause, isWord, means, type Sense, sensesIn } from './senses.ts'

/** The parts of a result that can be replaced without describing the replacement */
export type ReplaceablePart = 'take' | 'music' | 'place' | 'words' | 'opening'

/**
 * Finds what should be replaced: "Another background", "I don't like the music", "it's kinda
 * blurry". The replacement is chosen elsewhere.
 */
export function partsToReplace(text: string): ReadonlySet<ReplaceablePart> {
  const senses = sensesIn(text, [])
  return new Set(senses.flatMap((_, at) => [...takeAt(at, senses), ...thingAt(at, senses)]))
}

const isRefused = (at: number, senses: readonly Sense[]) => means(senses[at - 1], 'refuse')

/** "Something else", "one more", "I don't like it", "a New Year version" */
function takeAt(at: number, senses: readonly Sense[]): ReplaceablePart[] {
  const isMore = senses[at]?.plain === 'more' && senses[at - 1]?.value === '1'
  const isVersion =
    means(senses[at], 'versions') &&
    senses.slice(Math.max(0, at - 3), at).some((sense) => means(sense, 'a'))
  // "New text" does not ask for another video.
  const isOfThing = ['music', 'place', 'words'].includes(thingOf(senses[at + 1]) ?? '')
  // "That one, not the other"
  const isThere = means(senses[at], 'other') && means(senses[at - 1], 'the')
  const isFound = senses[at]?.plain === 'better' && !asksForBetter(at, senses)
  const isAnew =
    (means(senses[at], 'anew') && !isOfThing && !isThere && !isFound) ||
    means(senses[at], 'dislike')
  return (isMore || isVersion || isAnew) && !isRefused(at, senses) ? ['take'] : []
}

/**
 * "Do it better" and "a better one", but neither "much better, thanks" nor "that's a better one"
 */
function asksForBetter(at: number, senses: readonly Sense[]) {
  const clause = senses.slice(
    senses.findLastIndex((sense, place) => place < at && isPause(sense)) + 1,
    endOf(at, senses, isPause),
  )
  return clause.some((sense) => means(sense, 'make', 'want', 'must'))
}

function thingAt(at: number, senses: readonly Sense[]): ReplaceablePart[] {
  const thing = thingOf(senses[at])
  if (!thing) return []
  let next = at + 1
  while (means(senses[next], 'is', 'bit')) next += 1
  const isTold = next > at + 1 || means(senses[at], 'is')
  const isBad = isTold && means(senses[next], 'bad')
  const isOther = thing !== 'take' && isOtherAt(at, senses) && !tellsWhich(senses[at + 1])
  return isBad || isOther ? [thing] : []
}

function thingOf(sense?: Sense): ReplaceablePart | undefined {
  if (means(sense, 'sound')) return 'music'
  if (means(sense, 'scene')) return 'place'
  if (sense?.plain === 'opening') return 'opening'
  if (means(sense, 'text')) return 'words'
  return means(sense, 'thing') || sense?.plain === 'one' ? 'take' : undefined
}

/**
 * "Another background", "change the music", "not this text", but neither "the new text" nor "don't
 * change the text"
 */
function isOtherAt(at: number, senses: readonly Sense[]) {
  const [first, last] = [senses[at - 2], senses[at - 1]]
  if (!means(last, 'the')) return means(last, 'anew')
  return (
    means(first, 'dislike') ||
    isWord(first, 'not') ||
    (means(first, 'change') && !isRefused(at - 2, senses))
  )
}

/** "Another text size", "replace the music with piano", "new text: …" */
const tellsWhich = (next?: Sense) =>
  means(next, 'into', 'whole') || /^(?:with|at|size|font|style|:)/.test(next?.plain ?? '')
