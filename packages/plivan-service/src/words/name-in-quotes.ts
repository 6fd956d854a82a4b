import { advertises } from '../orders/offer.ts'
import { means, type Sense, isWord } from './senses.ts'

/** A few words may come between "my" and the name: "my new winter course “Strong backs”" */
const WORDS_MAX = 5

/**
 * Whether a quote is the name of what comes before it, as in "my course “Strong backs”". In "the
 * mug “Good morning”" and "my mug “20% off”" the quote is a text to write.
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
