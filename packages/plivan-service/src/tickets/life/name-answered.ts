import { sumsIn } from '@plivan/contract/money.ts'
import { withSigns } from '../../orders/bare-prices.ts'
import { quotesIn } from '../../orders/quotes.ts'
import { pickIn, wantsNothing } from '../../reading/loose-answers.ts'
import { capital } from './photographed.ts'
import { wholeName } from './whole-name.ts'

/** "It's called", "a", "The name is" */
const BEFORE_NAME =
  /^\W*(?:(?:(?:it|this|that|they|these|those)(?:['’]?s| is| are|['’]re)|the name(?:['’]?s| is)|(?:i|we|you can|just) call (?:it|this|them)|name:)(?: just)?(?: called| named)?(?: the)? |called )?(?:(?:an?|our|my|some) )?/i
const HAS_NONE =
  /^\W*(?:it (?:has|['’]?s got) )?(?:(?:no|without)(?: an?)?(?: real)? names?\b.*|no(?:ne|thing)?\W*$)/i
/** "Luna, a table lamp", but not "No. 5" */
const ENDS = /[,;:!?\n]|\.(?= \p{L}|$)| [-–—] /u

const BEFORE_PRICE =
  /(?: (?:and|it|they|its|it['’]s|is|are|costs?|sells?|for|at|price|only|just))+ *$/i

/** "Handmade ceramic vase with a blue glaze that my wife paints" */
const WORDS_MAX = 6

/** The name in "It's called Luna, 12 euros", and a price beside it, which is read with the request. */
export function nameAnswered(answer: string) {
  if (pickIn(answer, []) || wantsNothing(answer) || HAS_NONE.test(answer))
    return { name: null, more: '' }
  const told = answer.replace(BEFORE_NAME, '')
  const priced = withSigns(told)
  const [price] = sumsIn(priced)
  const [before = ''] = priced.slice(0, price?.at).split(ENDS)
  const words = (price ? before.replace(BEFORE_PRICE, '') : before).trim()
  const name = words.split(' ').length > WORDS_MAX ? wholeName(words, () => true) : words
  const more = price ? told.slice(words.length).replace(/^[\s,.;:–-]+/, '') : ''
  return { name: capital(quotesIn(answer)[0] ?? name) || null, more }
}
