import type { Kind } from '../lexicon.ts'
import type { Reader } from '../pieces.ts'
import { means } from '../senses.ts'
import { readOffer } from './read-offer.ts'

/** Kinds of words that are ignored if no other reader has understood them */
const TALKS: readonly Kind[] = [
  'filler',
  'enough',
  'courtesy',
  'want',
  'bad',
  'anew',
  'dislike',
  'is',
  'must',
  'the',
  'a',
  'whole',
  'text',
  'sound',
  'love',
  'praise',
  'thing',
  'given',
  'eachOf',
  'versions',
  'tooMany',
  'bit',
  'some',
  'long',
  'say',
  'same',
  'who',
  'media',
  'because',
  'chat',
  'view',
]

export const readFiller: Reader = (at, { senses, isNew }) =>
  means(senses[at], ...TALKS) ||
  // "As a gift" says what a product is good for, but "the same, but as a gift" asks to see one.
  (isNew && means(senses[at], 'gift') && senses[at - 1]?.plain !== 'but') ||
  // "It doesn’t have to be fancy"
  (isNew && means(senses[at], 'isNot') && means(senses[at + 1], 'filler', 'courtesy')) ||
  // "First a video, then a picture"
  (means(senses[at], 'nth') && means(senses[at + 1], 'a', 'the', 'make')) ||
  // "Show two lamps"
  (senses[at]?.is === 'number' && senses[at + 1]?.is === 'product') ||
  senses[at]?.is === 'mark'
    ? { to: at + 1, says: [{ is: 'talk' }] }
    : undefined

/** "£5 or 3 for £12" gives both prices. Any other "or" leaves something open. */
export const readOrDeal: Reader = (at, about) =>
  about.senses[at]?.plain === 'or' && readOffer(at + 1, about)
    ? { to: at + 1, says: [{ is: 'talk' }] }
    : undefined
