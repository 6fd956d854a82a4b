import { isArticle, isCapital, isMark, isInGroup, isSmall, type Written } from './written.ts'

/**
 * Returns the end of the name that begins at a word, or the index of that word if no name begins
 * there.
 */
export function nameEnd(words: readonly Written[], from: number): number {
  const isTitle = isCapital(words[from])
  if (!isOwn(words, from)) return from
  let end = from
  while (end < words.length) {
    const word = words[end]
    if (isMark(word) || word?.isMedia) break
    const isPart = word?.is === 'number' ? isTitle && !isSmall(words[end + 1]) : isOwn(words, end)
    const next = (isTitle && isCapital(word)) || isPart ? end + 1 : joinedTo(words, from, end)
    if (next === end) break
    end = next
  }
  return end
}

/**
 * Whether a word can be part of a name. The verbs in "my quilt took me weeks" and "watch the clock"
 * cannot.
 */
const isOwn = (words: readonly Written[], at: number) =>
  !isMark(words[at]) &&
  !words[at]?.isMedia &&
  !isArticle(words[at]) &&
  !isInGroup(words[at], 'ends', 'joins', 'is', 'it', 'itIs', 'we', 'light') &&
  !isInGroup(words[at], 'called', 'calls', 'name') &&
  !isVerb(words, at)

const isVerb = (words: readonly Written[], at: number) =>
  /^(?:an?|the|me|us|it)$/.test(words[at + 1]?.plain ?? '') && !isCapital(words[at + 2])

/**
 * Skips the words that join two parts of a name: "Dublin in the Rain", "box of six", "rhubarb and
 * ginger jam"
 */
function joinedTo(words: readonly Written[], from: number, at: number) {
  const next = words.findIndex((word, place) => place > at && !isInGroup(word, 'joins'))
  if (at === from || next < 0 || !isInGroup(words[at], 'joins')) return at
  const isListed =
    /^(?:&|\+|and|of)$/.test(words[at]?.plain ?? '') &&
    next === at + 1 &&
    words[next]?.is === 'word' &&
    isOwn(words, next)
  // "Yoga with Hanna", but not "Luna with Swarovski stones"
  const isTitled = isCapital(words[from]) && isCapital(words[next]) && !isSmall(words[next + 1])
  return isListed || isTitled ? next : at
}
