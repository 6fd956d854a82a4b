import { isArticle, isMark, isInGroup, type Written } from './written.ts'

/**
 * What the words before a thing say about it: "it's called Luna", "the name is Luna", "this is our
 * lamp", "we sell lamps", "a video of my lamp", "my lamp", or "lamp" by itself.
 */
export type Lead = 'called' | 'named' | 'told' | 'sold' | 'ordered' | 'ours' | 'alone'

/**
 * Reads backwards from a thing to the last punctuation mark. Undefined if the words are about
 * something else: "on the table"
 */
export function leadBefore(words: readonly Written[], first: number): Lead | undefined {
  const start = partStart(words, first)
  const before = words.slice(start, first).filter((word) => !isInGroup(word, 'light'))
  const split = before.findLastIndex((word) => !isBeforeNoun(word)) + 1
  const [lead, nouns] = [before.slice(0, split), before.slice(split)]
  const [last, prior, third] = lead.toReversed()
  const isOurs = nouns.some((word) => isInGroup(word, 'own', 'it'))
  const isFresh = nouns.some((word) => isInGroup(word, 'fresh'))
  const isTold = isInGroup(last, 'itIs') || (isInGroup(last, 'is') && isInGroup(prior, 'it'))
  const named = isInGroup(prior, 'is', 'itIs') ? third : prior

  // "Our shop is called Fern" names no product, but "a video for my bakery called Crumb" is about
  // the bakery itself.
  if (isInGroup(last, 'called') && isInGroup(named, 'shop'))
    return named && leadBefore(words, words.indexOf(named)) === 'ordered' ? 'called' : undefined
  if (isInGroup(last, 'called')) return 'called'
  if (isInGroup(last, 'it') && isInGroup(prior, 'calls') && !nouns.some(isA)) return 'called'
  // "Wrong name! It's the Tour Saddle"
  const isCorrected = words
    .slice(partStart(words, start - 1), start)
    .some((word) => isInGroup(word, 'name'))
  if (isTold && isCorrected) return 'called'
  if (tellsName(lead)) return 'named'
  if (isTold && nouns.length > 0) return 'told'
  if (
    isInGroup(last, 'shows') ||
    (isInGroup(last, 'of') && (isOurs || !prior || prior.isMedia || isInGroup(prior, 'joins')))
  )
    return 'ordered'
  if (isInGroup(last, 'sells') && lead.some((word) => isInGroup(word, 'we'))) return 'sold'
  if (isFresh && (isOurs || lead.every((word) => isInGroup(word, 'we')))) return 'sold'
  if (
    isInGroup(last, 'sale') &&
    lead.some((word) => isInGroup(word, 'offer') || word.is !== 'word')
  )
    return 'sold'
  if (isOurs && !isInGroup(last, 'joins')) return 'ours'
  return lead.length === 0 || last?.isMedia ? 'alone' : undefined
}

/** Returns where the part of the sentence around a word begins. "Name: Luna" is one part. */
export const partStart = (words: readonly Written[], at: number) =>
  words.findLastIndex(
    (word, place) =>
      place < at && isMark(word) && !(word.plain === ':' && isInGroup(words[place - 1], 'name')),
  ) + 1

/** "Call it a day" does not give a name. */
const isA = ({ plain }: Written) => plain === 'a' || plain === 'an'

const isBeforeNoun = (word: Written) =>
  !isInGroup(word, 'itIs') && (isArticle(word) || isInGroup(word, 'praise', 'fresh', 'own'))

/** "The name is Luna", "name: Luna", "the name of the bag is Luna", but not "my name is Luna" */
function tellsName(lead: readonly Written[]) {
  const at = lead.findLastIndex((word) => isInGroup(word, 'name'))
  const [next, ...others] = lead.slice(at + 1)
  const last = others.at(-1) ?? next
  const isOfThis = next === last || next?.plain === 'of'
  return (
    at >= 0 &&
    isOfThis &&
    (isInGroup(last, 'is') || isMark(last)) &&
    !isInGroup(lead[at - 1], 'own')
  )
}
