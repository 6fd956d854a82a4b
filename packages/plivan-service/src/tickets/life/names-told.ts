import { rewriteMoney } from '@plivan/contract/money.ts'
import { anyOf } from '@plivan/contract/word-patterns.ts'
import { MEDIA } from '../../orders/job-marks.ts'
import { hiddenQuotes } from '../../orders/quotes.ts'
import { readRequest } from '../../orders/read-request.ts'
import { kindOf } from '../../products/product-kind.ts'
import { hasOwnLetters, wholeName } from './whole-name.ts'

/** What somebody calls the thing on a photo, and the words that tell it. */
export interface NameTold {
  name: string
  words: string
}

const SHOP = anyOf(
  '(?:web|work|book|coffee )?shops?, stores?, business, brand, company, (?:web ?)?site, homepage, page, profile, status, account, studio, salon, bakery, caf[eé]s?, restaurant, market, stall',
)
const PEOPLE = anyOf(
  'customers?, clients?, guests?, followers?, people, friends?, students, members, fans, family, families, m[uo]ms?, mothers?, dads?, fathers?, parents?, wife, husband, partner, boss, sisters?, brothers?, daughters?, sons?, kids?, children, (?:wo)?m[ea]n, grandm[ao]ther, grandma, nan, team',
)
/** They stand for what is sold, or for something that is not. */
const NO_THING = new RegExp(
  [
    String.raw`^${anyOf("ones?(?:['’]s)?, all, both, (?:every|any|some)(?:thing|body|one), things?, stuff, products?, items?, logo, prices?, names?, titles?, text, words, years?, time, way, summer, winter, spring, autumn, fall, season, feed, newsletter, questions?, ideas?, mistake, lot, bit, few, morning(?: (?:all|guys|team|there))?, couple, gifts?, presents?, flavou?rs?, scents?, colou?rs?, sizes?, range, collection, harvest, styles?, vibes?, fonts?, songs?, sounds?, trends?, templates?, links?, guys?, beaut(?:y|ies), news, orders?, appointments?, meetings?, events?, etsy, ebay, amazon, pinterest, linkedin, social media, internet")}$`,
    String.raw`^(?:free|limited|best|bestsell\w+|most|top|favou?rites?|first|last|only|birthday|anniversary|opening|h[ei]+y*a?|g['’]?day|howdy|good \w+|salaam|dear|alright|order|oops|ups|completely|fully|totally|freshly)\b`,
    String.raw`(?<!\bwith )\b(?:${SHOP}|${PEOPLE}|sales?|offers?|deals?|discounts?|prices?|shipping|delivery|days?|holidays?|months?|weeks?|weekends?|ideas?|numbers?|address|voice|face|budget)$`,
  ].join('|'),
  'iu',
)
const BEFORE_THING = new RegExp(
  String.raw`^(?:(?:the|an?|our|my|some|more|own|little|small|lovely|(?:brand[ -])?new|newest|latest|${PEOPLE}['’]s) )+`,
  'iu',
)
const THING_WORDS_MAX = 5

/** Whether it can be sold: no reader knows another meaning of these words. */
const isThing = (words: string) =>
  /^\p{L}|^\d+[ -](?!(?:[mc]?l|k?g|oz|lbs?|[cm]?m)\b)\p{L}/u.test(words) &&
  words.split(' ').length <= THING_WORDS_MAX &&
  !NO_THING.test(words) &&
  words.toLowerCase().search(MEDIA) < 0 &&
  (kindOf({ name: words }) !== 'any' || readRequest(words, { products: [] }).unread.length > 0)

/** "It's Italian leather" tells only what it is made of. */
const isKnown = (name: string) =>
  kindOf({ name: name.split(' ').at(-1) ?? '' }) !== 'any' && !/\b(?:leather|glass)$/i.test(name)

/** "Our little cardigan" is a cardigan, and "the Little Lamb cardigan" keeps its name. */
const withoutArticle = (text: string) =>
  text.replace(BEFORE_THING, (before, at: number) => {
    const [own = ''] = /(?:Little|Small|Lovely|New) $/.exec(before) ?? []
    return /^\p{Lu}/u.test(text.slice(at + before.length)) ? own : ''
  })

function thingAtStart(text: string): string {
  const thing = wholeName(
    withoutArticle(text),
    // A hairdresser sells "cut and colour".
    (more) => thingAtStart(more) !== '' || /^colou?r(?: for)?$/i.test(more),
  )
  return isThing(thing) ? thing : ''
}

/** "Wren Vase" and "Luna", but neither "Norwegian wool" nor "Instagram" */
function ownNameAtStart(text: string, isCalled = false) {
  const name = wholeName(text, (more) => hasOwnLetters(more.split(' ')[0]))
  const isOwn = /^\p{Lu}/u.test(name) && name.split(' ').every(hasOwnLetters)
  // What is called "Velvet Day" is no day.
  return isOwn && ((isCalled && name.includes(' ')) || isThing(name)) ? name : ''
}

/** Stands for a price, which ends a name. */
const PRICE = '¤'
const hidden = (words: string) => PRICE.padEnd(words.length)
/** The same text, as long as before, without its prices and quotes. */
const readable = (text: string) =>
  rewriteMoney(hiddenQuotes(text), ({ written }) => hidden(written)).replaceAll(
    /(?<![\p{L}\d])(?:\d+[.,]\d{2,3}(?!\d)|\d+ instead of \d+)/gu,
    hidden,
  )

const IS = "(?:['’]?s| is| are|['’]re)"
const IT = `(?:it|this|that|these|those|they)${IS}`
const NOT_OTHERS = String.raw`(?<!\b(?:my|our|your|${SHOP}(?:['’]s)?|first|last) )`

const IS_WRONG = String.raw`(?:\b(?:the )?name is(?:n['’]?t| not)? (?:right|correct|wrong)[,.;:]? )?`
/** "It's called Luna", but not "our shop is called Fern". Behind them stands a name in any letters. */
const CALLS = new RegExp(
  [
    String.raw`${IS_WRONG}(?:\b(?:${IT}|(?:the|this|these|my|our) (?!${SHOP}\b)\p{L}+(?:${IS}| should be)) )?(?<!\b(?:(?:we|i|me|us|${SHOP})(?:['’](?:s|re|m)| is| are| am)?|so) )\b(?:called|named) `,
    String.raw`(?<!\blet['’]?s )\b(?:call|name|rename) (?:it|this|that|them|these|those)(?: one)?(?: to| as)? `,
    String.raw`${NOT_OTHERS}\b(?:name|title)(?: of (?:(?:the|this|my|our) )?(?!${SHOP}\b)\p{L}+)?(?:(?:${IS}| should be| must be| to)(?: now)?|:) `,
  ].join('|'),
  'giu',
)
/** "Put the name in, Gianni's Pasta" and "it's the Wren Vase" tell a name by its capitals. */
const TELLS_OWN = new RegExp(
  [
    String.raw`${IS_WRONG}\b(?:${IT}|it should be) (?:the |our )?`,
    String.raw`${NOT_OTHERS}\bname(?: (?:should|must|be|on|in|there|it))*[,:]? `,
    String.raw`\bmeet (?:the )?|\bof the (?:day|week|month|season) is (?:the )?`,
  ].join('|'),
  'giu',
)

/** The last name that somebody gives the thing outright. */
export function calledIn(written: string): NameTold | undefined {
  const text = readable(written)
  const named = (lead: RegExp, read: (rest: string, before: string, at: number) => string) =>
    [...text.matchAll(lead)].flatMap(({ 0: before, index }) => {
      const from = index + before.length
      const name = read(text.slice(from), before, from)
      const end = written.indexOf(name, from) + name.length
      const [mark = ''] = /^[”“»"]/u.exec(written.slice(end)) ?? []
      return name ? { name, words: written.slice(index, end) + mark, index } : []
    })
  const told = [
    ...named(CALLS, (rest, before, at) => {
      const [, quoted] = /^[“„«"]([^“”„«»"]{1,60})[”“»"]/u.exec(written.slice(at)) ?? []
      // A title in quotation marks opens the film.
      if (quoted) return /title/i.test(before) ? '' : quoted
      const own = rest.replace(/^(?:the|an?|our|my) /, '')
      return ownNameAtStart(own, true) || thingAtStart(own)
    }),
    // "It's French" tells none.
    ...named(TELLS_OWN, (rest, before) => {
      const name = ownNameAtStart(rest)
      const isNamed = /(?:name.*|the|our|meet|of the \p{L}+ is) $/iu.test(before)
      if (name.includes(' ') || (name && isNamed)) return name
      // "It's the Foxes print"
      const thing = thingAtStart(rest)
      return /^\p{Lu}.* /u.test(thing) && isKnown(thing) ? thing : ''
    }),
  ]
  return told.toSorted((one, other) => one.index - other.index).at(-1)
}

const WE =
  "\\b(?:i|we)(?:['’](?:ve|re|m|d))?(?: (?:also|just|now|have|are|am|all|still|can|finally|got))*"
/** "My hands making the pots" and "a dog eating this" are to be seen, and not for sale. */
const NO_SCENE = String.raw`(?![^,.;:!?]* \p{L}+ing (?:this|that|these|it|them|the|my|our|an?)\b)`
/** Before what is shown or sold, the surest first. */
const SHOWS = [
  String.raw`\b(?:(?:this|that|these|those|here)(?: here)?${IS} (?=(?:my|our|an?|the|some) )|(?:it|they)${IS} (?=(?:my|our) ))`,
  String.raw`(?<!\b(?:make|let|have|get|like|do|does|is|can|will|all|than) )\b(?:this|these|those) `,
  String.raw`\bnew (?:flavou?r|scent|product|item|design)(?:,|:| is)+ (?:it['’]?s )?|\bproduct(?: is|:) `,
  String.raw`(?<!\bout )\b(?:(?:of|about|show|advertise|promote|clearing out) (?:my|our|the)|(?:for|with|off) (?:my|our)) ${NO_SCENE}`,
  String.raw`\b(?:free|\d for \d) on (?:all|our) |\b(?:sale|discount|deal|offer)\b[^.,;:!?\n]{0,20} on (?:all|the|my|our) |\boff (?:on )?(?:all|my|our) `,
  String.raw`${WE} (?:make|making|build|building|craft|do|offer|grow|roast|brew|print|paint|design|teach|rent(?: out)?|launched) |\b(?:sell|selling|bake|baking|knit|sew|crochet|launch|launching) `,
  String.raw`\b(?:i|we) (?:run|own|have)\b[^.!?\n]* and (?:do|make|bake|offer|serve) `,
  String.raw`${WE} (?:(?<=(?:\bgot|\bhave|['’]ve) )|have )(?=(?:an?|some|our|the) |[^.!?\n]*${PRICE})`,
  String.raw`(?:^|[,.!?\n] *)(?:got )?(?:(?:our|my|an?) )?(?:brand )?new(?:est)? `,
  String.raw`(?:^|[.!?\n] *)(?:our|my) (?=[^.,;:!?]+ (?:is|are) (?:finally|now|back|here|ready|out|available)\b)`,
  String.raw`(?:^|[.!?\n] *)(?=[^.,;:!?]+ are (?:finally |now )?(?:back|here)\b)`,
  String.raw`\b(?:ad|advert|advertisement|commercial|promo) for |${MEDIA.source} (?:of|about) ${NO_SCENE}`,
  String.raw`\bit${IS} (?=an? )`,
].map((lead) => new RegExp(lead, 'giu'))
/** Before what can only be told from other words by its kind: "Our lip balm is vegan", "these are wool socks" */
const SHOWS_KNOWN = [
  String.raw`(?:^|[.!?\n] *)(?:our|my|the) (?=[^.,;:!?]+ (?:is|are|comes?|has|have|costs?)\b)`,
  String.raw`\b(?:this|these|those|it|they)${IS} `,
  String.raw`${MEDIA.source} for the `,
].map((lead) => new RegExp(lead, 'giu'))
/** A later message speaks of more than the thing: "This part is too long, and show the back" */
const SHOWS_LATER = SHOWS.filter((_, at) => at === 0 || at === SHOWS.length - 1)

/** "It's a steal" and "oops, 20 dollars" tell no name. */
const isSure = (name: string) => /^\p{Lu}| /u.test(name) || kindOf({ name }) !== 'any'

/** What the words show or sell, by its own name if it has one. */
export function thingIn(written: string, isLater = false): NameTold | undefined {
  const text = readable(written)
  for (const lead of isLater ? SHOWS_LATER : [...SHOWS, ...SHOWS_KNOWN]) {
    for (const { 0: before, index } of text.matchAll(lead)) {
      const rest = text.slice(index + before.length)
      const thing = thingAtStart(rest)
      const isTold = SHOWS_KNOWN.includes(lead)
        ? isKnown(thing)
        : lead !== SHOWS.at(-1) || isSure(thing)
      if (thing && isTold) return withOwnName(thing, rest)
    }
  }
  return besidePrice(text).find((priced) => !isLater || isSure(priced.name))
}

/** "Pale ale, Driftwood", "linen dress, the Amalia" and "candle Winter Forest" have names of their own. */
function withOwnName(thing: string, text: string): NameTold {
  const from = text.slice(text.indexOf(thing))
  const [kind = ''] = /^\p{Ll}.*? (?=\p{Lu})/u.exec(thing) ?? []
  const within = kind && ownNameAtStart(from.slice(kind.length))
  if (within) return { name: within, words: kind + within }
  const behind = from.slice(thing.length)
  const [lead = ''] =
    /^(?: in the \p{L}+)?(?:,| [-–]|:) (?:it['’]?s )?(?:the )?/u.exec(behind) ?? []
  const name = lead && ownNameAtStart(behind.slice(lead.length))
  return name ? { name, words: thing + lead + name } : { name: thing, words: thing }
}

/** "Honeycomb, 18 dollars", "gel nails 35€" and "for the 3 pack, $27" */
function besidePrice(text: string): NameTold[] {
  const [before = '', ...behind] = text.split(PRICE)
  if (behind.length === 0) return []
  // "Soap, candle and bath salts, $40 for all three" tells what none of them costs alone.
  if (/^ *for (?:all|both|every|the lot)\b/.test(behind[0] ?? '') && /, .*, /.test(before))
    return []
  const parts = (words: string) => words.split(/(?<=[,.:;!?\n])\s+|\bfor (?=the [^,.;:!?]+,?\s*$)/u)
  return [...parts(before), ...parts(behind.join(PRICE))].flatMap((part) => {
    const thing = thingAtStart(part)
    const rest = part.slice(part.indexOf(thing) + thing.length)
    const isAlone =
      /^(?: \d+\S*)?(?: (?:with|w\/|in|for|from|just|at|now|only|this) .*)?\W*$/u.test(rest)
    return thing && isAlone ? withOwnName(thing, text) : []
  })
}
