import type { Reader } from '../pieces.ts'
import { isWord, means } from '../senses.ts'
import { readThing } from './read-thing.ts'
import { isBareBefore } from './thing-words.ts'

/**
 * Reads which of the existing results are meant: "one of them", "one of the videos", "two of my
 * three pictures", "one is too dark"
 */
export const readSome: Reader = (at, about) => {
  const { senses, isNew, made } = about
  const [sense, next, after] = senses.slice(at, at + 3)
  if (sense?.is !== 'number') return undefined
  const count = Number(sense.value)
  // "1 is too dark" is about the first result, unlike "one is too dark".
  const isJudged =
    count < made &&
    sense.plain !== sense.value &&
    means(next, 'is') &&
    means(after, 'turn', 'bit', 'bad', 'praise')
  const isOfThem = isWord(next, 'of them', 'of which', 'of those', 'of these')
  // "One of these pictures"
  const isRow = isOfThem ? means(after, 'media') : !isNew && means(next, 'of')
  const row = isRow ? readThing(at + 2, about) : undefined
  const [all, ...looks] = row?.says ?? []
  const named = all?.is === 'thing' ? all.thing : undefined
  const to = row?.to ?? at + (isJudged ? 1 : 2)
  // "One of the other mug" is an order.
  const isThere = named?.isThe && !isWord(senses[to - 1], 'other')
  if (!isJudged && !isOfThem && !isThere) return undefined
  const isBare = isBareBefore(senses.slice(to, to + 2))
  const thing = { slugs: [], ...named, isThe: true, isAmong: true, count, isBare }
  return { to, says: [{ is: 'thing', thing }, ...looks] }
}
