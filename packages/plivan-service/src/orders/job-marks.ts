import type { Taken } from '@plivan/contract/reading/sentence.ts'
import { type IdeaTable, readerOf } from '@plivan/contract/reading/take-ideas.ts'
import { anyOf } from '@plivan/contract/word-patterns.ts'
import type { Media } from '../tickets/shop.ts'
import type { Request } from './quotes.ts'
import { WITHOUT } from './without.ts'

const IDEAS = {
  video:
    'video, videos, vídeo, vidéo, vidio, vid, vids, clip, clips, reel, reels, film, films, movie, movies, gif, gifs, tiktoks, spot, spots, commercial, commercials, footage',
  image:
    'picture, pictures, pic, pics, picks of, photo, photos, foto, fotos, image, images, photograph, photographs, banner, banners, carousel, carousels, poster, posters, a still, 1 still, 1x still, stills, static, statics, portraits, visual, visuals, graphic, graphics, flyer, flyers, product shot, product shots',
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
const THE_OTHER =
  /(?<=\b1 (?:of|for|with|about) [^.;!?]*)\b(?:the (?:other|second)|another)(?: 1)?(?= (?:of|for|with|about) )/
/** "20 cm x 30 cm", "5 people" and "10 years" */
export const UNIT =
  '(?:[cm]?m|k?g|[mc]?l|oz|lbs?|inch(?:es)?|°|years?|months?|weeks?|days?|hours?|times|people|persons?|stars?)'
/** "One should be square" and "mug number 3" count nothing. */
const COUNT = new RegExp(
  [
    String.raw`\bx ?(\d{1,2})\b(?![ -]?${UNIT}\b)`,
    String.raw`(?<!(?:\b(?:number|no\.|nr\.?)|#) ?)(?<![\p{Sc}\d.,/]|\d:)\b(\d{1,2})x?\b(?!%|[.,/:]\d|[ -]?${UNIT}\b| (?:should|must|shall|could|with|without|in)\b)`,
  ].join('|'),
  'u',
)
/** Only before what was taken: "not the lamp" names no lamp, and "don't do that" is for others to read. */
const NOT = new RegExp(
  `\\b(?:${WITHOUT}|not|never mind|forget(?: about)?|instead of|than|except(?: for)?)(?= (?:(?:any|the|a|an|my|our|of|this|that) )*¦)`,
)

/** "Add “Hi” to the mug video" orders no other one, but "add a picture with “Hi”" and "add “Hi” and a picture" do. */
const WORDS_NEXT = new RegExp(
  String.raw`^ (?:(?!${MEDIA.source})[\w']+ ){0,3}“(?!.*\b(?:and|plus) (?:an?|\d) (?:[\p{L}-]+ ){0,2}${MEDIA.source})`,
  'u',
)

/** "A carousel with 3 pictures", "carousel: 3 pictures" */
const CAROUSEL_OF = new RegExp(
  String.raw`^[ :(]+(?:(?:with|of|from) )?\d+ (?:[\p{L}'-]+ ){0,2}${MEDIA_NAMED.image.source}`,
  'u',
)

/** "Only 10 spots left" are places in a course, and "picture frame" and "hair clips" are things. */
const THINGS = new RegExp(
  [
    String.raw`\bspots?(?= (?:are |is )?(?:still )?(?:left|free|open|available|remaining)\b)`,
    String.raw`\b${anyOf('picture, photo, film, video, poster, image')}(?= ${anyOf('frames?, books?, albums?, cameras?, hangers?, holders?, rails?, booths?')}\b)`,
    String.raw`(?<=\b${anyOf('hair, paper, money, tie, belt, bag, nose, fishing')} )(?:clips?|reels?)\b`,
    // "£80 for 5 portraits"
    String.raw`(?<=\p{Sc}\d[\d.,]* for \d+ )${MEDIA_NAMED.image.source}`,
  ].join('|'),
  'gu',
)

/** A word that tells which or how many videos and pictures are meant. */
export interface Mark extends Taken {
  is: keyof typeof IDEAS | 'count' | 'product' | 'not'
  count?: number
  product?: string
}
export const isMedia = (is: Mark['is']): is is Media => is === 'video' || is === 'image'

/** The product that a video or picture is called by, right before it: "the mug video" */
export const calledBy = ({ is, from }: Mark, previous: Mark | undefined) =>
  isMedia(is) && previous?.to === from - 1 ? previous.product : undefined

/** Takes all such words, in their order, beside the products that were taken before. */
export function takeMarks(request: Request, products: readonly Mark[]) {
  const others = request.takeAll(THE_OTHER)
  const found = ideas.take(request)
  const named = new Set(Array.from(request.said.matchAll(THINGS), ({ index }) => index))
  const things = found.filter(({ from }) => named.has(from))
  for (const taken of things) request.putBack(taken)
  const marks: Mark[] = [
    ...products,
    ...others.map((taken) => ({ ...taken, is: 'count' as const, count: 1 })),
    ...found
      .filter((taken) => !things.includes(taken))
      .filter(({ words, to }) => words !== 'add' || !WORDS_NEXT.test(request.said.slice(to)))
      .filter(({ words, to }) => words !== 'carousel' || !CAROUSEL_OF.test(request.said.slice(to)))
      .map(({ idea, ...taken }) => ({ ...taken, is: idea })),
    ...request.takeAll(COUNT).map((taken) => ({
      ...taken,
      is: 'count' as const,
      count: Number(taken.groups.find(Boolean)),
    })),
    ...request.takeAll(NOT).map((taken) => ({ ...taken, is: 'not' as const })),
  ]
  return marks
    .toSorted((a, b) => a.from - b.from)
    .flatMap((mark, at, all) =>
      isReplaced(mark, all.slice(at + 1).find(isProduct), request.said)
        ? [notBefore(mark), mark]
        : mark,
    )
}

/** Refuses a product as "not" does. */
const notBefore = ({ from }: Mark): Mark => ({
  is: 'not',
  from: from - 1,
  to: from - 1,
  words: '',
  groups: [],
})

const ITS = '(?:(?:the|my|our) )?'
/** "The mug one", "the mug video" */
const KIND = '(?: (?:1|video|film|clip|picture|photo|ad))?'
/** "Replace the mug with the vase", "make the mug the vase", "the mug should be the vase" */
const REPLACED = new RegExp(
  [
    String.raw`\b(?:replace|swap|change|switch|exchange) ${ITS}¦${KIND} (?:with|for|to|by|against) ${ITS}$`,
    String.raw`\bmake ${ITS}¦${KIND}(?: (?:for|of|about))? (?:the|my|our) $`,
    String.raw`\b(?:the|my|our) ¦ (?:should|must) be (?:the|my|our) $`,
  ].join('|'),
)

const isProduct = ({ is }: Mark) => is === 'product'

const isReplaced = (mark: Mark, next: Mark | undefined, said: string) =>
  isProduct(mark) &&
  next !== undefined &&
  REPLACED.test(`${said.slice(0, mark.from)}¦${said.slice(mark.to, next.from)}`)
