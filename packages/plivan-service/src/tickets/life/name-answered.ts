import { quotesIn } from '../../orders/quotes.ts'
import { readRequest } from '../../orders/read-request.ts'
import { pickIn, wantsNothing } from '../../reading/loose-answers.ts'
import { pricesAt } from '../../words/prices-at.ts'
import { capital } from './photographed.ts'
import { wholeName } from './whole-name.ts'

/** "The mug is called Heron", "my daughter makes them, we call them Lumi", "name to be written Gulmohar Set" */
const CALLED =
  /^.*\b(?:(?:is|are|it['’]?s|they['’]?re|just|simply) (?:called|named)|called|calls? (?:it|this|them|these)|sells? (?:it|them) as|(?:the )?name(?: of (?:the|this|my|our) \w+)?(?:['’]?s| is| should be| to be(?: written)?|:)) /is
/** "Hi, it's a", "my" */
const BEFORE_NAME =
  /^[^\p{L}\p{N}\p{Sc}]*(?:(?:hi|hello|hey|thanks|oh|hm+|sorry|well|ok|okay)[,.!]+ )*(?:(?:it|this|that|they|these|those)(?:['’]?s| is| are|['’]re) )?(?:(?:just|an?|our|my|some) )*/iu
/** "It doesn't have a name yet", "no idea, you pick one", and "1", which picks an option elsewhere */
const HAS_NONE =
  /^\W*(?:(?:no|without)(?: an?)?(?: \p{L}+)? names?\b|no(?:ne|thing)?(?: yet)?\W*$|\d\W*$|(?:idk|dunno|no idea|no clue|not sure|whatever you|any(?:thing| name)|you (?:choose|decide|pick|tell)|(?:can|could|would) you)\b)|\b(?:have|has|got|need|want)(?:n['’]?t)? (?:a |any |no )*(?:name|named)\b|(?:n['’]t|\b(?:do|does|did|have|has)nt) (?:have|got|need|want|named?)\b|\b(?:see|read|at|on) (?:the|its) (?:label|photo|picture|box|packaging)\W*$/iu
/** "Luna, a table lamp", but neither "No. 5" nor "Mr. Wick" */
const ENDS =
  /[,;:!?\n]|(?<!\b(?:Mrs?|Ms|Dr|St|Co))\.(?= \p{L}|$)|\.$| [-–—] | and (?=make\b)| (?:please|pls|thanks|thank you)\W*$/iu

const BEFORE_PRICE =
  /(?: (?:and|it|they|its|it['’]s|is|are|costs?|sells?|for|at|price|only|just))+ *$/i

/** "Handmade ceramic vase with a blue glaze that my wife paints" */
const WORDS_MAX = 6

/** The name in "It's called Luna, 12 euros". What is asked for beside it is read with the request. */
export function nameAnswered(answer: string) {
  const called = answer.replace(CALLED, '')
  if (pickIn(called, []) ?? (wantsNothing(called) || HAS_NONE.test(called)))
    return { name: null, more: '' }
  const told = called.replace(BEFORE_NAME, '').replace(/^the /, '')
  const [price] = pricesAt(told)
  const [before = ''] = told.slice(0, price?.from).split(ENDS)
  const words = (price ? before.replace(BEFORE_PRICE, '') : before).trim()
  const name = words.split(' ').length > WORDS_MAX ? wholeName(words, () => true) : words
  const rest = told.slice(words.length).replace(/^[\s,.;:!–-]+(?:and )?/, '')
  const isOrder = price ?? readRequest(rest, { products: [] }).unread.length === 0
  return { name: capital(quotesIn(answer)[0] ?? name) || null, more: isOrder ? rest : '' }
}
