import { advertises } from '../orders/offer.ts'
import { means, type Sense, isWord } from './senses.ts'

/** Between "my" and its name there may be a few words: "my new winter course “Strong backs”" */
const WORDS_MAX = 5

/**
 * Whether a quote is the name of what stands before it. "My course “Strong backs”" is called so, whereas "the mug
 * “Good morning”" and "my mug “20% off”" shall say so.
 */
export function isNameInQuotes(quote: number, senses: readonly Sense[]) {
  const words = senses.slice(Math.max(0, quote - WORDS_MAX), quote)
  if (isWord(words.at(-1), 'called', 'named')) return true
  const ours = words.findLastIndex(({ plain }) => /^(?:my|our)$/.test(plain))
  const thing = words.slice(ours + 1)
  const isThing = thing.every(
    (sense) =>
      sense.is !== 'mark' &&
      sense.is !== 'quote' &&
      !means(sense, 'media', 'text', 'say', 'with', 'is'),
  )
  const isAbout = ours > 0 && means(words[ours - 1], 'of')
  return isAbout && isThing && thing.length > 0 && !advertises(senses[quote]?.value ?? '')
}
