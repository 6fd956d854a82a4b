import { sumsIn } from '@plivan/contract/money.ts'
import { meantWords, plainWords } from '@plivan/contract/plain-words.ts'
import { withSigns } from './bare-prices.ts'
import { MEDIA } from './job-marks.ts'
import type { Product } from './product-callings.ts'
import { takeProducts } from './product-names.ts'
import { hiddenQuotes, openRequest } from './quotes.ts'
import { OCCASION } from './read-offer.ts'
import { SECONDS_MAX, secondsIn, takeWishes } from './read-wishes.ts'

/** What was orders nothing, and "I can't make videos myself" as little. */
const PAST =
  /\b(?:was|were|been|did|had|went|sold|bought|liked|loved|saw|made|got|spent|took|can't|cannot)\b/
const VERB = new RegExp(
  String.raw`(?:${PAST.source}|\b(?:am|is|are|have|has|sells?|likes?|loves?|can wait)\b|'(?:m|re|ve|s)\b)`,
)

/** "The mug did well, now one of the lamp", but not "The mug, the lamp and the vase are back" */
const NEXT = new RegExp(
  String.raw`(?<=[.!?;])\s+|(?<!\b(?:is|are)),? (?=(?:so|now|but|because|since)\b)|, (?=(?:can|could) (?:you|u|i|we)\b|(?:we|i|take|make|use|(?:the|my|our) (?:(?!and\b)[^,.;!?])*?${VERB.source})\b)`,
  'i',
)

const PHOTO = '(?:photo|pic|picture|image)s?'
/** "Haven't got a photo yet", "Attached two photos", "That's the only picture I have", "Bad photo", "Photo by my son" */
const OF_PHOTO = String.raw`(?:(?:have|has)(?:n't| not)|(?:do(?:n't| not)|dont) have|havent|no|not|(?:only|just) have|took|taken|attached|sending|excuse|ignore|that's the|(?:bad|better|best|old)(?= ${PHOTO}\b)|(?=${PHOTO} (?:by (?:my|me|our)|taken|coming)\b))\b(?: (?!(?:in|on|of)\b)[^\s,]+)* ?\b${PHOTO}\b`

/**
 * "I posted 3 videos", "Everybody makes videos", "My friend made one": behind a person stands a verb, whichever it
 * is. "A video of the mug that my sister made" begins with what is ordered.
 */
const TELLS = new RegExp(
  String.raw`^\W*(?:(?:so|now|but|because|since|and|well) )*(?:(?:i|we|he|she|they|people|(?:every|no)(?:body|one))\b|(?:you|my|our|the|last (?:time|week|month|year))\b.*${VERB.source}|${OF_PHOTO})`,
)
const WANTS = new RegExp(
  [
    String.raw`\b(?:wants?|wanted|needs?|would|should|must|(?:has|have) to|(?:like|love) (?:an?|to)|rather|prefer|choo?se|pick|take|get|use|go|start|begin|think(?:ing)?|in mind|please|let's)\b|'d\b|[?%“]`,
    String.raw`\b(?:instead|also|too(?=\W*$)|missing|price|(?:is|are) (?:first|next|of|for|about))\b`,
    // "It was 120, now 79 euro"
    String.raw`(?<!\b(?:i|we) )\b(?:was|were|used to (?:be|cost)) \d[\d.,]*$`,
    // "I'm looking for a video" and "My idea is a film", but not "I like the lamp video"
    String.raw`(?:\b(?:am|is|are|i was|we were)|'[ms]|'re)\b.* (?:an?|\d+) (?:[\p{L}-]+ ){0,2}${MEDIA.source}`,
  ].join('|'),
  'u',
)
/**
 * "We love the mug. A video of it and one of the lamp", "We love the mug. A video, and a picture of the lamp", but
 * not "The mug did great! A video, one for the lamp"
 */
const MEANS_IT = new RegExp(
  String.raw`\b(?:of|for|about|with) (?:it|them|both|each|that)\b|${MEDIA.source}[^,.;!?]*[,.;!?].*${MEDIA.source}|${MEDIA.source}(?![,:] 1\b).*\b1 (?:of|for|with)\b`,
  'u',
)
/** "The mug is back, the lamp is too: a video of both", "The mug is the star, the lamp is beside it" */
const MEANS_ALL =
  /\b(?:of|for|about|with) (?:them|both|each)\b|\b(?:beside|next to|behind|under) it\b/
/** "We book 2 videos. And a picture of the lamp", but not "Everybody makes videos. I want one too" */
const GOES_ON = /^(?:i|we) .*(?:[.!?;] (?:and|also|plus)\b|\b(?:too|as well)\W*$)/
const SEVERAL = /[2-9]|1\d/

/** Whether a sentence only tells something. "I love calm music" is a wish, and so is "Too dark" of what is there. */
function tells(sentence: string, isNew: boolean) {
  const words = meantWords(sentence)
  const isOrder = WANTS.test(words) || OCCASION.test(words) || sumsIn(withSigns(words)).length > 0
  if (isOrder || !TELLS.test(words)) return false
  // "I only have 5 minutes" is longer than any film.
  const isOwnTime = (secondsIn(sentence) ?? 0) > SECONDS_MAX
  const wishes = takeWishes(openRequest(sentence), { seconds: 0 })
  return (isNew && PAST.test(words)) || isOwnTime || Object.keys(wishes).length === 0
}

/**
 * Leaves out what somebody tells beside an order. "The mug did well", "We are open from 9 to 5" and "We made
 * 3 videos last year" name products and numbers that nobody has ordered.
 */
export function withoutTold(text: string, products: readonly Product[], isNew: boolean) {
  const telling = hiddenQuotes(text)
    .split(NEXT)
    .filter((each) => tells(each, isNew))
  if (telling.length === 0) return text
  const without = (sentences: string[], from = 0) =>
    sentences.reduce((rest, each) => rest.replace(each, wishLeftBy(each)), text.slice(from))
  const read = (words: string) => {
    const request = openRequest(words)
    return { said: request.said, marks: takeProducts(request, products) }
  }
  const namedIn = (words: string) => read(words).marks.map(({ product }) => product)
  const ordered = namedIn(without(telling))
  /** Whether what is ordered behind a sentence is of the product that it names. */
  function isMeantBehind(sentence: string) {
    const { said, marks } = read(without(telling, text.indexOf(sentence) + sentence.length))
    const next = Math.min(...marks.map(({ from }) => from))
    return MEANS_IT.test(said.slice(0, next)) || (marks.length < 2 && MEANS_ALL.test(said))
  }
  const isOrdered = plainWords(without(telling)).search(MEDIA) >= 0
  const told = telling.filter((each) => {
    const words = plainWords(each)
    const named = namedIn(each)
    const [isPast, isOfFilm] = [PAST.test(words), words.search(MEDIA) >= 0]
    const goesOn = GOES_ON.test(plainWords(text.slice(text.indexOf(each))))
    // "We do two videos of the mug" and "We agree on two videos. The mug" order them.
    if (isOfFilm && !VERB.test(words) && (named.length > 0 || !isOrdered || goesOn)) return false
    // "The mug is on a table" says how the one that is ordered shall look, and "The text was small" what is wrong.
    const isOfOthers = isNew ? isPast || (isOfFilm && isOrdered) : isPast && isOfFilm
    const isOther = named.some((product) => !ordered.includes(product))
    return (
      (isOfOthers || isOther || SEVERAL.test(words)) && !(named.length > 0 && isMeantBehind(each))
    )
  })
  const rest = without(told)
  const isOrder =
    ordered.length > 0 || (isOrdered && !told.some((each) => namedIn(each).length > 0))
  return isOrder ? rest : text
}

/** "My last one was too dark" asks for a brighter one. How long it was, which sets the price, nobody here knows. */
function wishLeftBy(sentence: string) {
  const [complaint = ''] = /\btoo \w+/i.exec(sentence) ?? []
  const { seconds, ...wishes } = takeWishes(openRequest(complaint), { seconds: 0 })
  return seconds === undefined && Object.keys(wishes).length > 0 ? complaint : ''
}
