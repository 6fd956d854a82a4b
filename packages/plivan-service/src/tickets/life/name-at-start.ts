import { anyOf } from '@plivan/contract/word-patterns.ts'
import { readRequest } from '../../orders/read-request.ts'
import { isKnownThing } from '../../products/product-kind.ts'
import { MEDIA } from '../../words/find-words.ts'
import { endsName, hasOwnLetters, wholeName } from './whole-name.ts'

export const SHOP = anyOf(
  '(?:web|work|book|coffee )?shops?, stores?, business, brand, company, (?:web ?)?site, homepage, page, profile, status, account, studio, salon, bakery, caf[eé]s?, restaurant, pub, place, gym, spa, club, farm, truck, market, fair, stall',
)
export const PEOPLE = anyOf(
  'customers?, clients?, guests?, followers?, people, friends?, students, members, fans, family, families, m[uo]ms?, mothers?, dads?, fathers?, parents?, wife, husband, partner, boss, sisters?, brothers?, daughters?, sons?, kids?, children, (?:wo)?m[ea]n, grandm[ao]ther, grandma, nan, team',
)
/** They stand for what is sold, or for something that is not. */
const NO_THING = new RegExp(
  [
    String.raw`^${anyOf('a\\d, (?:any|some)(?:thing|body|one), items?, bar, home, hand, entry, entrance, logo, names?, titles?, years?, time, summer, winter, spring, autumn, fall, season, feed, newsletter, menu, questions?, mistake, few, morning(?: (?:all|guys|team|there))?, couple, gifts?, presents?, birthday, flavou?rs?, scents?, colou?rs?, range, collection, harvest, styles?, vibes?, fonts?, trends?, templates?, links?, beaut(?:y|ies), news, drop, appointments?, meetings?, events?, ebay, marketplace, amazon, pinterest, linkedin, social media, internet, bottles?, jars?, tubs?, tins?, cans?, box(?:es)?, packs?, cover, recipes?')}$`,
    String.raw`^(?:set|pack|box|pair) of \d+$`,
    String.raw`^(?:m[uo]m|mother|dad|father|wife|husband|partner|boss|friend|sister|brother|daughter|son|neighbou?r|free|limited|best|bestsell\w+|most|top|favou?rites?|first|last|only|anniversary|opening|h[ei]+y*a?|hello|g['’]?day|howdy|good \w+|salaam|dear|alright|order|oops|ups|completely|fully|totally|freshly|something|whatever)\b`,
    String.raw`\b(?:${SHOP}|${PEOPLE}|facebook|instagram|etsy|listing|header|app|town|village|terrace|sales?|offers?|deals?|discounts?|prices?|shipping|delivery|days?|holidays?|months?|weeks?|weekends?|ideas?|numbers?|address|voice|face|budget)$`,
  ].join('|'),
  'iu',
)
const BEFORE_THING = new RegExp(
  String.raw`^(?:(?:the|an?|our|my|his|her|their|some|more|own|little|small|lovely|(?:brand[ -])?new|newest|latest|used|years?['’]?s|${PEOPLE}['’]s) )+`,
  'iu',
)
const THING_WORDS_MAX = 5

/** Whether it can be sold: no reader knows another meaning of these words. */
const isThing = (words: string) =>
  /^(?:\d0s )?\p{L}/u.test(words) &&
  !endsName(words.split(' ')[0]) &&
  words.split(' ').length <= THING_WORDS_MAX &&
  !NO_THING.test(words) &&
  words.toLowerCase().search(MEDIA) < 0 &&
  (isKnown(words) || readRequest(words, { products: [] }).unread.length > 0)

/** Whether it is called what many shops sell, as "teapot Moss" is. "Italian leather" tells only a material. */
export const isKnown = (name: string) => {
  const [thing = ''] = /^\p{Ll}.*?(?= \p{Lu}|$)/u.exec(name) ?? [name]
  return isKnownThing(thing.split(' ').at(-1) ?? '') && !/\b(?:leather|glass)$/i.test(thing)
}

/** "Our little cardigan" is a cardigan, and "the Little Lamb cardigan" keeps its name. */
const withoutArticle = (text: string) =>
  text.replace(BEFORE_THING, (before, at: number) => {
    const [own = ''] = /(?:Little|Small|Lovely|New) $/.exec(before) ?? []
    return /^\p{Lu}/u.test(text.slice(at + before.length)) ? own : ''
  })

/** What somebody sells by any word for it: "lavender soap" of "our lavender soap in a tin" */
export function thingAtStart(text: string): string {
  const thing = wholeName(
    withoutArticle(text),
    // A hairdresser sells "cut and colour".
    (more) => thingAtStart(more) !== '' || /^colou?r(?: for)?$/i.test(more),
  )
  // "Crystal set 7 stones" tells what is in it.
  const name = thing.replace(/(?: x ?\d+|(?<! of) \d+ \p{Ll}+)$/u, '')
  return isThing(name) ? name : ''
}

/** "Wren Vase" and "Luna", but neither "Norwegian wool" nor "Instagram" */
export function ownNameAtStart(text: string, isCalled = false) {
  const name = wholeName(text, (more) => hasOwnLetters(more.split(' ')[0]))
  const isOwn = /^\p{Lu}/u.test(name) && name.split(' ').every(hasOwnLetters)
  // What is called "Velvet Day" is no day.
  return isOwn && ((isCalled && name.includes(' ')) || isThing(name)) ? name : ''
}
