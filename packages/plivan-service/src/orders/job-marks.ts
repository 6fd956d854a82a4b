import { plainWords } from '@plivan/contract/plain-words.ts'
import { anyPhrase, FILLERS, type Taken } from '@plivan/contract/reading/sentence.ts'
import { type IdeaTable, readerOf } from '@plivan/contract/reading/take-ideas.ts'
import type { Media } from '../tickets/shop.ts'
import { WITHOUT } from './limits.ts'
import type { Request } from './quotes.ts'
import { isForPicture } from './read-lines.ts'

interface Product {
  slug: string
  name: string
}

const IDEAS = {
  video:
    'video, videos, vidio, vid, vids, clip, clips, reel, reels, film, films, movie, movies, gif, gifs, tiktoks, spot, spots, commercial, commercials, footage',
  image:
    'picture, pictures, pic, pics, photo, photos, image, images, photograph, photographs, banner, banners, carousel, carousels, poster, posters, a still, 1 still, 1x still, stills, static, statics, portraits, visual, visuals, graphic, graphics, flyer, flyers, product shot, product shots',
  /** "A video with three openings" means three videos. */
  versions:
    'openings, versions, variations, variants, hooks, takes, ideas, ads, adverts, creatives, stories, posts',
  each: 'each, apiece, every one, same for',
  /** "Three videos, one for each" are three. */
  shared: '1 for each, 1 each, 1 of each',
  also: 'also, as well, additionally, plus, on top, another, more, extra, add, throw in',
  fewer: '1 less, 1 fewer, drop 1, remove 1, delete 1, minus 1, without 1 of them',
  /** Of several, one is enough. */
  single: 'only 1 of them, just 1 of them, only 1 of those, just 1 of those',
  second:
    'the second one, the second 1, the other one, the other 1, the last one, the last 1, one of them, 1 of them, 1 of the videos, 1 of the pictures, 1 of the clips, 1 of the reels',
} as const satisfies IdeaTable<string>
const ideas = readerOf(IDEAS)
export const JOB_WORDS = ideas.words
export const MEDIA = ideas.finds('video', 'image')
/** Each of them alone. */
export const MEDIA_NAMED = { video: ideas.finds('video'), image: ideas.finds('image') }

/** "One for the mug and the other for the vase" */
const THE_OTHER = /\b(?:the (?:other|second)|another)(?: 1)?(?= (?:of|for|with|about) )/
/** "One should be square" and "mug number 3" count nothing. */
const COUNT =
  /\bx ?(\d{1,2})\b|(?<!(?:\b(?:number|no\.|nr\.?)|#) ?)(?<![\p{Sc}\d.,/])\b(\d{1,2})x?\b(?!%|[.,/]\d| (?:should|must|shall|could|with|without|in)\b)/u
/** Only before what was taken: "not the lamp" names no lamp, and "don't do that" is for others to read. */
const NOT = new RegExp(
  `\\b(?:${WITHOUT}|not|never mind|forget(?: about)?|instead of|than|except(?: for)?)(?= (?:(?:any|the|a|an|my|our|of|this|that) )*¦)`,
)

/** A word that tells which or how many videos and pictures are meant. */
export interface Mark extends Taken {
  is: keyof typeof IDEAS | 'count' | 'product' | 'not'
  count?: number
  product?: string
}
export const isMedia = (is: Mark['is']): is is Media => is === 'video' || is === 'image'

/** Takes all such words, in their order, beside the products that were taken before. */
export function takeMarks(request: Request, products: readonly Mark[]) {
  const marks: Mark[] = [
    ...products,
    ...ideas.take(request).map(({ idea, ...taken }) => ({ ...taken, is: idea })),
    ...request.takeAll(COUNT).map((taken) => ({
      ...taken,
      is: 'count' as const,
      count: Number(taken.groups.find(Boolean)),
    })),
    ...request.takeAll(THE_OTHER).map((taken) => ({ ...taken, is: 'count' as const, count: 1 })),
    ...request.takeAll(NOT).map((taken) => ({ ...taken, is: 'not' as const })),
  ]
  return marks
    .toSorted((a, b) => a.from - b.from)
    .filter((mark, at, all) => !isReplaced(mark, all[at + 1], request.said))
}

/** "Replace the mug with the vase" */
const isReplaced = (mark: Mark, next: Mark | undefined, said: string) =>
  mark.is === 'product' &&
  next?.is === 'product' &&
  /\b(?:replace|swap|change|switch|exchange) (?:(?:the|my|our) )?$/.test(
    said.slice(0, mark.from),
  ) &&
  /^ (?:with|for|to|by|against) (?:(?:the|my|our) )?$/.test(said.slice(mark.to, next.from))

/** "My candles" and "two candles" may be any of them. */
const ALL_OF =
  /\b(?:each|all|every|any|which) (?:1 )?(?:of )?(?:my|our|the|your)\b|\b(?:with|of|for) \d+ \w+s\b/

/** Which one it is, and how much of it: "Dog biscuits, large", "Dog biscuits 500 g" */
const KIND =
  /(?:,| [(–|-]).*$|(?: (?:\d[\d.,x×]* ?(?:k?g|[mcd]?l|oz|lbs?|[cm]?m|pcs?|pieces?|packs?|stk|szt|%)?|x*[sl]|m))+$/

/** The words for the thing itself. */
const thingWords = (name: string) => {
  const plain = plainWords(name)
  return (plain.replace(KIND, '') || plain).split(' ')
}

/** "The mug" may mean the Speckle mug. */
export const thingOf = (name: string) => thingWords(name).at(-1) ?? name

/**
 * What people call a thing: a "Hand-sewn leather satchel" is also a "leather satchel" and a "satchel",
 * and a "Leather satchel deluxe" a "leather satchel".
 */
function callingsOf(name: string) {
  const words = thingWords(name)
  const endings = words.map((_, at) => words.slice(at))
  const tells = (word = '') => word.length > 2 && !FILLERS.has(word)
  const others = endings
    .flatMap((ending) => ending.map((_, at) => ending.slice(0, at + 1)))
    .filter((some) => some.length > 1 && tells(some[0]) && tells(some.at(-1)))
  return [...new Set([...endings, ...others].map((some) => some.join(' ')))]
}

/**
 * Takes the products that a request names, by their names or by a part that no other name has. Beside a photo only whole names count: "my blue mug" is the one on the photo.
 */
export function takeProducts(
  request: Request,
  products: readonly Product[],
  { isBesidePhoto = false } = {},
): Mark[] {
  const marks = (names: string[], product: string) =>
    request.takeAll(anyPhrase(names)).map((taken): Mark => ({ ...taken, is: 'product', product }))
  const whole = products
    .toSorted((a, b) => b.name.length - a.name.length)
    .flatMap(({ slug, name }) => marks([name, slug], slug))
  // Quotes may hold a name too.
  const quoted = request.quotes.flatMap((quote, at) => {
    const named = products.find(({ name }) => plainWords(name) === plainWords(quote))
    return named && !isForPicture(request.said) ? marks([`“${at}”`], named.slug) : []
  })
  if (isBesidePhoto) return [...whole, ...quoted]
  const callings = products.map(({ name }) => callingsOf(name))
  // "We sell lamps. A video of the Dusk lamp."
  const isSeveral = whole.length > 0 || ALL_OF.test(request.said)
  return [
    ...whole,
    ...quoted,
    ...products.flatMap(({ slug }, at) => {
      const own = (callings[at] ?? []).filter(
        (words) =>
          /\p{L}{2}/u.test(words) &&
          callings.every((others, place) => place === at || !others.includes(words)),
      )
      if (own.length === 0) return []
      return marks(isSeveral ? own : own.flatMap((words) => [words, `${words}s`]), slug)
    }),
  ]
}
