import { anyOf } from '@plivan/contract/word-patterns.ts'
import { MEDIA } from './job-marks.ts'

const THEIR_PEOPLE = String.raw`(?:my|our|the) ${anyOf('customers?, clients?, guests, followers, friends?, family, kids, children, wife, husband, partner, girlfriend, boyfriend, boss, team, colleagues?, neighbou?rs?, mum, mom, dad, nan, gran, grandma, daughter, son, sister, brother, niece, nephew, hubby, mates?, regulars')}`
const PEOPLE = `(?:${THEIR_PEOPLE}|${anyOf('i, we, he, she, people, customers, everybody, everyone, every 1, nobody, somebody')})`
/** Behind these, people say what they want. */
const WANTS = anyOf(
  'want, wants, need, needs, wish, would, should, must, can, prefer, prefers, like, likes, love, loves, hate, hates, dislike, say, says, think, thinks, ask, see, looking, mean, meant',
)

const SUBJECT = `(?:${PEOPLE}|${anyOf('it, its, they, this, that, these, those, there, each, every, everything, inside')})`
/** "And it's made by hand", "and I want to show it" */
const AND_TELLS = String.raw` (?:and|but|so|because)(?= (?:${SUBJECT}(?:'(?:s|re|ve|m)| ${anyOf('is, are, has, have, was, comes?, costs?')})|(?:i|we) (?:want|need|would))\b)`

/** What a buyer has to know belongs in an ad, and so does what has a name. */
const FOR_BUYERS = new RegExp(
  String.raw`\p{Sc}\d|\d[.,]\d|\d ?[\p{Sc}%]|\b${anyOf('until, till, order, starts?, ends?, only, free, codes?, discounts?, offers?, sales?, today, tomorrow, tickets?, delivery, delivered, ship, ships, shipping, guarantee, guaranteed, warranty, phone, call, booking, website, brand, name, named, called, if, unless, whether, credits?, delete, cancel')}\b`,
  'u',
)

/** What people say on the way, and why they want something. Nobody has to follow it. */
export const SMALL_TALK = [
  new RegExp(
    String.raw`\b${anyOf("o+mf?g, o+h+, na+h, nope, ye+a+h?, yep, yup, alright, hi+(?:ya)?, he+y+a?, howdy, g'day, lo+l, lmao, gosh, wow, sala+m, smth, lah, na, sick, dope, killer, hype, cracking, cheeky, wee, lil")}\b`,
  ),
  /^(?:morning|afternoon|evening)(?=\s*[,!.])|\bmy (?:bad|mistake|fault|apologies)\b/,
  /(?<!\b(?:you|they) )\b(?:i )?forgot\b(?: (?:to (?:say|mention|add|tell you)|about))?|\b(?:gone|went|going) (?:up|down)\b|\b(?:dropped|fell|rose|increased|jumped)(?= (?:to\b|from\b|¦))|\bprint(?:ed)? out\b|\b(?:might|may|would|could) help\b/,
  /\bhelp (?:(?:me|us) )?(?:to )?(?:sell|promote|with)(?: more)?\b|\bi (?:want|need) to (?:compare|choose|test)\b/,
  // "Max 10 seconds", "too many, one is fine", "no I need a picture"
  /\b(?:max|maximum|under|around|about|roughly)(?= ¦)|(?<=¦ )(?:max|maximum|tops)\b|\btoo many\b|\bno(?= (?:i|we) (?:want|need|meant)\b)/,
  // "Less dark, you can't see the stitching"
  /(?<=[.,;!?] )(?:i|we|you|people) (?:can't|cannot|can not) (?:\w+ )?(?:see|read)\b[^.,;!?]*/,
  // "Brighter, it looks like rain", "calmer, it hurts my ears", "square, that's what the page takes"
  /(?<=[.,;!?] )(?:(?:it|this|that)(?: 1)? (?:(?:looks?|sounds?|feels?) (?:like|as if)|(?:hurts|makes|gives|reminds) (?:me|us|my|our|people)|plays|runs)|that'?s (?:what|how|why|where))\b[^.,;!?]*/,
  // "No music, the radio's on in here"
  /(?<=[.,;!?] )(?:the|my|our|there's an?) (?:[\w']+ )?(?:radio|speakers?)(?:'s| is| are| plays?)\b[^.,;!?]*/,
  // "Mother's Day is coming"
  /(?<=(?:¦|\b(?:day|christmas|easter|holidays|season|spring|summer|autumn|winter)) )(?:is|are) (?:coming|(?:just )?(?:a)?round the corner|(?:almost|nearly) here)\b(?: (?:up|soon|again))*/,
  // "No price, it depends on the size"
  /\bit depends\b[^.,;!?]*|\b(?:people|they|customers) can (?:just )?ask\b(?: me| us)?/,
  // "Put together an ad"
  /\b(?:put|throw|pull) together(?= (?:an?|1|some)\b)|(?<=\b(?:put|throw|pull) )together\b/,
  // "Never done this before, but can I get a video?"
  /\b(?:not sure (?:if|whether|how|what)|(?:don't|do not|dont) know (?:if|whether|how|what)|never (?:done|tried|used)|first time)\b(?:(?! but\b)[^.,;!?])*/,
  // "My husband says two"
  new RegExp(String.raw`\b(?:${THEIR_PEOPLE}|he|she)(?= ${WANTS}\b)`),
  // "So I can test them", but not "so we see the handle"
  new RegExp(
    String.raw`\bso (?:${PEOPLE}(?! (?:can )?(?:see|notice|look)\b)|(?:it|they|that) (?:does not|doesn't|do not|don't|won't|can|fits?)) [^.;!?]*`,
  ),
  // "Without music, people watch it on mute anyway"
  new RegExp(
    String.raw`(?:(?<=[.,;:!?–-] )|(?<=\b(?:and|but|as|please|pls) ))${PEOPLE}(?:'(?:ll|m|re|ve|s))? (?!(?:(?:really|also|do|don't|do not|can't|just) )*${WANTS}\b)(?:(?!${FOR_BUYERS.source})[^.,;!?])*`,
    'u',
  ),
  new RegExp(AND_TELLS),
]

const MATERIAL = anyOf(
  'cotton, linen, wool, silk, leather, suede, denim, felt, oak, pine, walnut, maple, bamboo, silver, gold, brass, steel, ceramic, stoneware, porcelain, clay, resin, beeswax',
)
/** Here begins what may only tell something: "a reel of our juice, it has lime in it". */
const CLAUSES = new RegExp(
  [
    String.raw`[.!?;]+(?:\s+|$)| [-–—] |${AND_TELLS} `,
    String.raw`,(?: (?:and|but|so|because))? (?=${SUBJECT}\b)`,
    // "A video of our bench, solid oak, seats three"
    String.raw`, (?=(?:[\p{L}\d%-]+ ){0,2}${MATERIAL}\s*(?:$|[,.;!?]))`,
    String.raw`, (?=${anyOf('made, sewn, knitted, hand, machine, sizes?, fits?, sits?, seats?, holds?, lasts?, burns?, comes?, serves?, feeds?, weighs?')}\b)`,
    // "Baking for 20 years, need a video", "cotton romper, can I get a video"
    String.raw`, (?=(?:(?:please|just|so|now) )*(?:need|want|looking|make|do|get|(?:(?:an?|\d) )?(?:[\p{L}-]+ ){0,2}${MEDIA.source}))`,
    String.raw`,? (?=(?:can|could|would|will) (?:you|u|i|we)\b|(?:i|we) (?:want|need|would)\b)`,
  ].join('|'),
  'u',
)
/** Whoever uses one of these words may want to see something, or to have it said. */
const MAY_WISH = new RegExp(
  [
    MEDIA.source,
    String.raw`\b${anyOf("ads?, adverts?, advertisements?, posts?, story, stories, wants?, needs?, wish, would, should, must, shall, please, pls, can, could, let's, prefer, looking for, imagine, maybe, ideally, instead")}\b|'d\b`,
    String.raw`\b${anyOf('background, backdrop, scene, setting, light, lighting, sun, sunny, sunset, mood, vibe, style, colou?rs?, fonts?, text, words?, lines?, music, sounds?, voice, camera, angles?, shots?, close-?ups?, zoom, effects?, transitions?, motion, sky, table, wall, shelf')}\b`,
    // "Sparks flying", "petals around it"
    String.raw`\b${anyOf('flying, falling, rising, floating, dripping, spinning, melting, pouring, blowing, splashing')}\b|\b${anyOf('around, behind, beside, under, over, on, next to, in front of')} (?:it|them)\b`,
    String.raw`^\W*(?:(?:and|then|also|just|but) )*${anyOf("make, put, add, show, use, keep, write, film, start, begin, end, zoom, give, set, place, play, focus, let, include, try, go, do, have, no, not, don't, never, without, with, in, on, at, by, from, near, under, beside, some, lots?, more, less, only, close, like, as, for, or, except")}\b`,
  ].join('|'),
  'u',
)

/**
 * Leaves out words that only tell of a product or of who makes it: "Strong leather, sewn by hand". Nobody can
 * follow them, and nobody has to.
 */
export function withoutStories(left: string[], said: string) {
  const clauses = said.split(CLAUSES)
  const telling = clauses.filter((clause) => !MAY_WISH.test(clause))
  // "My oat soap" answers what it is for.
  if (telling.length === clauses.length) return left
  return left.filter(
    (words) => FOR_BUYERS.test(words) || !telling.some((clause) => clause.includes(words)),
  )
}
