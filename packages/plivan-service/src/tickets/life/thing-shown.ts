import { MEDIA } from '../../words/find-words.ts'
import { isKnown, ownNameAtStart, thingAtStart } from './name-at-start.ts'
import { IS, type NameTold, PRICE, readable } from './names-told.ts'

const WE =
  "\\b(?:i|we)(?:['’](?:ve|re|m|d))?(?: (?:also|just|now|have|are|am|all|still|can|finally|got))*"
/** "My hands making the pots" and "a dog eating this" are to be seen, and not for sale. */
const NO_SCENE = String.raw`(?![^,.;:!?]* \p{L}+ing (?:this|that|these|it|them|the|my|our|an?)\b)`

const leads = (...patterns: string[]) => patterns.map((lead) => new RegExp(lead, 'giu'))
/** "These are our salmon bites" */
const IS_OURS = leads(
  String.raw`\b(?:(?:this|that|these|those|here)(?: here| one)?${IS} (?=(?:my|our|his|her|their|an?|the|some) )|(?:it|they)${IS} (?=(?:my|our) ))`,
)
const THIS = leads(
  String.raw`(?<!\b(?:make|let|(?<!\b(?:i|we|and) )have|get|like|do|does|is|can|will|all|than) )\b(?:this|these|those) (?!one\b)`,
)
const IT_IS_A = leads(String.raw`\bit${IS} (?=an? )`)
/** What stands behind these is for sale, whatever it is. */
const SELLS = leads(
  String.raw`(?:\b(?:ad|advert|commercial) for|(?<!\b(?:this|with) )${MEDIA.source} (?:of|about)) (?:my|our|the) ${NO_SCENE}`,
  String.raw`\b(?:free|sale|discount|deal|offer|off|\d for \d)\b(?:[^.,;:!?\n]{0,20} on)?(?: (?:all|the|my|our))+ `,
  String.raw`${WE} (?:(?:run|own|have)\b[^.!?\n]* and )?(?:make|making|build|building|craft|do|offer|serve|grow|roast|brew|print|paint|start|starting|bake|knit|sew|weave|carve|crochet|design|teach|rent(?: out)?|launched) (?:these )?|\b(?:sell|selling|launching) `,
  String.raw`(?:^|[.!?\n] *|\b(?:got|have) an? |\b(?:our|my) )(?:an? )?(?:brand )?new(?:est)? `,
  String.raw`(?:^|[.!?\n] *)(?=[^.,;:!?]+ are (?:finally |now )?(?:back|here)\b)`,
)
/** Behind these may also stand what is only to be seen: "to show my kitchen" */
const SHOWS = leads(
  String.raw`(?<!\bout )\b(?:(?<!\bthis \p{L}+ )of|about|show|advertise|promote|clearing out) (?:my|our|the) ${NO_SCENE}`,
  String.raw`(?:^|[.!?\n] *)(?:just )?got (?=an? )|${WE} (?:(?<=(?:\bgot|\bhave|['’]ve) )|have )(?=(?:an?|some|our|the) |[^.!?\n]*${PRICE})`,
  String.raw`\b(?:ad|advert|commercial|promo) for |${MEDIA.source} (?:of|about|for(?= the [^,.;:!?]+,? *${PRICE})) ${NO_SCENE}`,
)
/** Behind these stands anything: "Our lip balm is vegan", "these are wool socks" */
const MAY_SHOW = leads(
  String.raw`(?<!\b(?:in|at|on|from|to|into|by|near|under) )\b(?:our|my) |(?:^|[.!?\n] *)the (?=[^.,;:!?]+ (?:is|are|comes?|has|have|costs?)\b)`,
  String.raw`\b(?:this|these|those|it|they)${IS} |\b(?:sale|off) on |${MEDIA.source} for the `,
)

/** "For our matcha latte" tells what is sold, and "for our language school" only who sells. */
const FOR_OURS = leads(String.raw`\b(?:for|off) (?:my|our) `)

/** What the first words of a chat show or sell, by its own name if it has one. */
export function thingIn(written: string): NameTold | undefined {
  const text = readable(written)
  // Whoever tells a price sells something. Without one, only what many shops sell is sure to be no other subject.
  const isSold = (thing: string) => text.includes(PRICE) || isKnown(thing)
  const found =
    behind([...IS_OURS, ...THIS], text, isSold) ??
    behind(SELLS, text) ??
    behind([...SHOWS, ...MAY_SHOW], text, isKnown) ??
    alone(text, isKnown) ??
    behind([...SHOWS, ...IT_IS_A], text, isSold) ??
    (behind(FOR_OURS, text) ? undefined : alone(text, isSold))
  return found && withOwnName(written, text, found)
}

/** The same of a later message, which speaks of more than the thing: "This part is too long" */
export function thingToldLater(written: string): NameTold | undefined {
  const text = readable(written)
  // "It's a steal" and "oops, 20 dollars" tell no name.
  const isSure = (name: string) => /^\p{Lu}| /u.test(name) || isKnown(name)
  const found =
    behind(IS_OURS, text) ??
    behind(IT_IS_A, text, isSure) ??
    (text.includes(PRICE) ? alone(text, isSure) : undefined)
  return found && withOwnName(written, text, found)
}

const NAME_LENGTH_MAX = 100

interface Found {
  thing: string
  from: number
  to: number
}

type IsMeant = (thing: string, to: number) => boolean

const thingAt = (text: string, at: number): Found => {
  const thing = thingAtStart(text.slice(at, at + NAME_LENGTH_MAX))
  const from = text.indexOf(thing, at)
  return { thing, from, to: from + thing.length }
}

function behind(patterns: RegExp[], text: string, isMeant: IsMeant = () => true) {
  for (const lead of patterns) {
    for (const { 0: before, index } of text.matchAll(lead)) {
      const found = thingAt(text, index + before.length)
      if (found.thing && isMeant(found.thing, found.to)) return found
    }
  }
  return undefined
}

/** Stands for "video" and "picture". */
const FILM = '”'
const FILMS = new RegExp(MEDIA.source, 'giu')
/** "3 euros a bunch" names no bunch. */
const PART = new RegExp(String.raw`(?:^|[,.:;!?\n${FILM}]|${PRICE}(?! *an? )) *`, 'gu')
const ENDS_PART = new RegExp(
  String.raw`^(?: \d+\S*(?: \p{Ll}+)?)?(?: *(?:[,.:;!?\n(“${FILM}${PRICE}–-]|$)| (?:with|w/|in|for|from|just|at|now|only|this|every|made|delivered|ads?)(?!\p{L}))`,
  'iu',
)

/** Where a thing stands by itself: "Honeycomb, 18 dollars", "gel nails 35€", "honey video please", "oak stool" */
function alone(readableText: string, isMeant: IsMeant) {
  const text = readableText.replaceAll(FILMS, (words) => FILM.repeat(words.length))
  // "Soap, candle and bath salts, $40 for all three" tells what none of them costs alone.
  if (new RegExp(`${PRICE} *for (?:all|both|every|the lot)\\b`).test(text)) return undefined
  return behind([PART], text, (thing, to) => {
    const rest = text.slice(to, to + NAME_LENGTH_MAX)
    // "Hair clips"
    const isOf = rest.startsWith(` ${FILM}`)
    return (isOf ? isKnown(thing) : isMeant(thing, to)) && ENDS_PART.test(rest)
  })
}

/** "“The Captain”, our rum cake", "Rosie, my new doll" */
const OWN_BEFORE =
  /(?:[“„«"]([^“”„«»"]{1,40})[”“»"], (?:my|our) (?:\p{L}+ )?|(?<=^|[.!?\n] *)(?:\p{L}+ is )?(?:[Tt]he )?(\p{Lu}[^,.!?\n“„«"]*), (?:my|our|an?) (?:brand )?(?:new|newest|latest) )$/u
/** "Candle “Dusk”", "the book is “Letters”", "my book. It's “30 Days”" */
const QUOTED_BEHIND = /^(?: (?:is )?|[.!?] [Ii]t['’]?s )[“„«"]([^“”„«»".!?%]{1,40})[”“»"]/u
/** "Pale ale, Driftwood", "hot sauce!!! Red Widow" */
const BEFORE_OWN =
  /^(?: in the \p{L}+)?(?:,| [-–]|:|[.!?]+(?= \p{Lu}\S*(?: \p{Lu}|, ?¤))) (?:it['’]?s )?(?:the )?/u

function withOwnName(written: string, text: string, { thing, from, to }: Found): NameTold {
  // "Candle Winter Forest"
  const [kind = ''] = /^\p{Ll}.*? (?=\p{Lu})/u.exec(thing) ?? []
  const within = kind && ownNameAtStart(text.slice(from + kind.length))
  if (within) return { name: within, words: kind + within }
  const [before = '', inQuotes, called = ''] = OWN_BEFORE.exec(written.slice(0, from)) ?? []
  const own = inQuotes ?? ownNameAtStart(called)
  if (own) return { name: own, words: before + thing }
  const [quote = '', quoted] = QUOTED_BEHIND.exec(written.slice(to)) ?? []
  if (quoted) return { name: quoted, words: thing + quote }
  const [lead = ''] = BEFORE_OWN.exec(text.slice(to)) ?? []
  const name = lead && ownNameAtStart(text.slice(to + lead.length))
  return name ? { name, words: thing + lead + name } : { name: thing, words: thing }
}

/** Where a name of its own may begin: "the Gnarly Knot", but not "in the North End" */
const OWN_AT =
  /(?<=^|[.,;:!?\n¤(–-] *|\b(?:for|of) |(?<!\b(?:in|at|from|on|to|near|by|of) )\b(?:the|our|my|an?) (?:\p{Ll}+ ){0,2})(?=\p{Lu})/gu

const FILM_OF = new RegExp(String.raw`${MEDIA.source} (?:of|for) (?:(?:my|our) )?$`, 'iu')
/** "¤", ", 50 ml" and " is for little ones" tell of something that is sold. */
const IS_SOLD = new RegExp(
  String.raw`^\W*(?:(?:is|are|costs?|for|at) )?${PRICE}|^, \d+ ?(?:[mc]l|k?g|oz)\b|^ (?:is|are|comes) (?!my\b|here\b)`,
  'u',
)

/**
 * The only name of several words that somebody writes with capitals, beside a general word or none: "Wooden ducks.
 * Waddle the Duck is $35", but not "Kind regards, Anna Keller"
 */
export function ownNameIn(written: string, general?: NameTold): NameTold | undefined {
  const text = readable(written)
  const start = general ? written.indexOf(general.name) : 0
  const isFirst = /(?:^|[.!?\n]) *$/.test(written.slice(0, start))
  if (general && /\p{Lu}/u.test(general.name.slice(isFirst ? 1 : 0))) return undefined
  const names = [...text.matchAll(OWN_AT)]
    .map(({ index }) => {
      const name = ownNameAtStart(text.slice(index, index + NAME_LENGTH_MAX))
      const before = text.slice(0, index)
      const isShown = before.endsWith(', the ') || (!general && FILM_OF.test(before))
      return isShown || IS_SOLD.test(text.slice(index + name.length)) ? name : ''
    })
    .filter((name) => name.includes(' ') && name !== general?.name)
  const [name, another] = new Set(names)
  return name && !another ? { name, words: name } : undefined
}
