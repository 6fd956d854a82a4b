import { withoutQuotes } from './quotes.ts'

/** Bodies as a picture may show them. What is made "for a woman" or "by hand" shows nobody. */
const HANDS = 'hands?|palms?|fingers?|wrists?|arms?|shoulders?|necks?|laps?'
const PEOPLE =
  'persons?|people|humans?|m[ae]n|wom[ae]n|ladies|lady|girls?|boys?|child(?:ren)?|kids?|bab(?:y|ies)|toddlers?|teen(?:ager)?s?|couples?|famil(?:y|ies)|friends?|mum|mom|mother|dad|father|grandma|grandpa|grandmother|grandfather|daughter|son|wife|husband|bride|customers?|(?<!\\b(?:new|newest|latest|other|same) )models?|actors?|actress(?:es)?|influencers?|celebrit(?:y|ies)|somebody|someone'
const ANIMALS = 'dogs?|pupp(?:y|ies)|cats?|kittens?|horses?|pets?|animals?|birds?|rabbits?'
/** Rooms are drawn, and these are not. */
const PLACES =
  'beach|sea|ocean|lake|river|forest|woods|mountains?|snow|street|city|park|garden|cafés?|cafes?|restaurant|office|car|train|boat|desert|fields?|meadow|grass|christmas tree|flowers|roses|balloons|fireplace|fireworks'
const LIVING = `(?:${HANDS}|${PEOPLE}|${ANIMALS})`

/** Up to three words before it, such as "a smiling young". */
const SOME =
  "(?:(?!(?:for|of|to|from|that|who|and|or|like|as|at|by|in|on|with|about|made)\\b)[\\w’'-]+ ){0,3}"
const ARTICLE = "(?:an?|the|my|our|his|her|their|your|some|one|two|three|real|happy|[\\w]+['’]s)"
/** Somebody "sleeping on it" is seen, and a "kids sleeping bag" is a thing. */
const DOES =
  "(?:holding|wearing|holds|wears|(?:using|carrying|opening|walking|smiling|laughing|playing|drinking|eating|sitting|standing|running|dancing|sleeping|looking|uses|carries|opens)(?=$|[^\\w’'\\s-]| (?:it|them|an?|the|my|our|this|that|in|on|at|with|from|out|up|over|next|beside|outside)\\b))"
/** A "dog collar" is no dog, so that only these words may follow. */
const END = `(?=$|[^\\w’'\\s-]|\\s+(?:${DOES}|in|on|at|and|or|who|that|with|by|near|next|beside|of|is|are|too|please|instead|also|outside|outdoors|while|over|under|there|here)\\b)`

const SEEN = [
  // "in a hand", "on a model", "held by a child"
  `\\b(?:in|on|around|beside|near|next to|(?:held|worn|carried|used|opened|shown) by|(?<!\\b(?:share|shared|sharing|popular|hit|talk) )with) (?:${ARTICLE} ${SOME})?(?<!on the other )(?<!good )(${LIVING}|${PLACES}|me)${END}`,
  // "a woman wearing it"
  `(?<!\\bfor ${SOME})\\b(${LIVING}) ${DOES}\\b`,
  "\\b(I)(?:['’]m| am| was| were)? (?:holding|wearing|carrying)\\b",
  // "put a hand in it"
  `\\b(?:show|showing|add|put|include|draw|place|insert) (?:in )?(?:${ARTICLE} ${SOME})?(${LIVING})${END}`,
  `\\b(?:pictures?|photos?|images?|videos?|shots?|portraits?) of (?:${ARTICLE} ${SOME})?(${PEOPLE}|${ANIMALS})${END}`,
  // "next to a coffee cup"
  `\\b(?:next to|beside|in front of|on top of) (?:an?|the|my|some) (?!(?:price|logo|words?|text|name|product|window|wall|others?)\\b)((?:[\\w-]+ ){0,2}?[\\w-]+)(?=$|[^\\w’'\\s-]| (?:and|in|on|with|at|for|please|so|that)\\b)`,
].map((pattern) => new RegExp(pattern, 'i'))

/** The person, animal or place that a request wants to see beside the product, such as "hand". */
export function cannotDraw(request: string) {
  // "Who" tells of the audience.
  const scene = withoutQuotes(request).replace(/ who\b[^,.;!?\n]*/gi, '')
  const named = SEEN.map((pattern) => pattern.exec(scene)?.[1])
    .find(Boolean)
    ?.toLowerCase()
  return named && (PARTS.find(([, words]) => words.test(named))?.[0] ?? named)
}

/** What these words come down to: nobody has a wrist without its person. */
const PARTS = [
  ['hand', /^palms?$/],
  ['person', /^(?:fingers?|wrists?|arms?|shoulders?|necks?|laps?|some(?:body|one)|me|i)$/],
] as const

/** Said before it costs anything. */
export const withoutThing = (thing: string, hasPhoto: boolean) =>
  hasPhoto
    ? `I cannot add the ${thing}. You will see what is on your photo.`
    : `I cannot add the ${thing}, so you will see the product alone. A photo with the ${thing} in it would do.`
