import { plainWords } from '@plivan/contract/plain-words.ts'
import { anyPhrase, type Taken } from '../reading/sentence.ts'
import { type IdeaTable, readerOf } from '../reading/take-ideas.ts'
import type { Media } from '../tickets/shop.ts'
import type { Wishes } from './order.ts'
import type { Request } from './quotes.ts'
import { isForPicture } from './read-lines.ts'

/** A number of videos or pictures of one product, or of one that is not known yet. */
export interface Job {
  media: Media
  count: number
  product: string | null
  /** What is said of these and not of the others, such as their words. */
  wishes?: Wishes
}

interface Product {
  slug: string
  name: string
}

const IDEAS = {
  video:
    'video, videos, vidio, vid, vids, clip, clips, reel, reels, film, films, movie, movies, gif, gifs, tiktoks, spot, spots, commercial, commercials, footage',
  image:
    'picture, pictures, pic, pics, photo, photos, image, images, photograph, photographs, banner, banners, carousel, carousels, poster, posters, a still, 1 still, 1x still, stills, static, statics, visual, visuals, graphic, graphics, flyer, flyers, product shot, product shots',
  /** "A video with three openings" means three videos. */
  versions:
    'openings, versions, variations, variants, hooks, takes, ideas, ads, adverts, creatives',
  each: 'each, apiece, every one',
  also: 'also, as well, additionally, plus, on top, another, one more, 1 more, more, extra, add, throw in',
  fewer: '1 less, 1 fewer, drop 1, remove 1, delete 1, minus 1, without 1 of them',
  /** Of several, one is enough. */
  single: 'only 1 of them, just 1 of them, only 1 of those, just 1 of those',
  second:
    'the second one, the second 1, the other one, the other 1, the last one, the last 1, one of them, 1 of them, 1 of the videos, 1 of the pictures, 1 of the clips, 1 of the reels',
} as const satisfies IdeaTable<string>
const ideas = readerOf(IDEAS)
export const JOB_WORDS = ideas.words
export const MEDIA = ideas.finds('video', 'image')

/** "One for the mug and the other for the vase" */
const THE_OTHER = /\b(?:the (?:other|second)|another)(?: 1)?(?= (?:of|for|with|about) )/
/** "One should be square" counts nothing. */
const COUNT =
  /\bx ?(\d{1,2})\b|(?<![$€£\d.,])\b(\d{1,2})x?\b(?!%|[.,]\d| (?:should|must|shall|could|with|without|in)\b)/
const PARTLY =
  /\b(?:1|the (?:first|second|third|last|other)(?: 1)?) (?:should|must|shall|could|with|without|in|says?|saying)\b/
/** Only before what was taken: "not the lamp" names no lamp, and "don't do that" is for others to read. */
const NOT =
  /\b(?:no|not|without|instead of|rather than|except(?: for)?|(?:don't|do not|dont) (?:want|need|make|like))(?= (?:(?:any|the|a|an|my|our|of) )*¦)/
const isMedia = (is: Mark['is']): is is Media => is === 'video' || is === 'image'

export interface Mark extends Taken {
  is: keyof typeof IDEAS | 'count' | 'product' | 'not'
  count?: number
  product?: string
}

interface Group {
  from: number
  to: number
  media: Media
  count: number | undefined
  products: string[]
  /** "One of the Dusk lamp", after "two videos". */
  isPart?: boolean
  /** "A video with the mug and the vase" shows several at once, which nobody here can make. */
  isTogether?: boolean
  wishes?: Wishes
}

/** What was asked for before these words. It is open until it is made. */
export interface Earlier {
  jobs: Job[]
  isOpen: boolean
}

export interface SaidJobs {
  jobs: Job[]
  /** The words name videos, pictures, products or how many of them. */
  isSaid: boolean
  namesMedia: boolean
  /** Something is said of one among several. */
  isPartly: boolean
  /** The wishes that each of the jobs has for itself. */
  own: readonly (keyof Wishes)[]
}

/**
 * Takes which and how many videos and pictures a request asks for. What it leaves open is as it was
 * before: in the plan that it changes, or in the round that it follows.
 */
export function takeJobs(
  request: Request,
  products: readonly Mark[],
  earlier: Earlier,
  wishesIn: (part: string) => Wishes,
): SaidJobs {
  const { said } = request
  const marks = [...products, ...marksIn(request)]
    .toSorted((a, b) => a.from - b.from)
    .filter((mark, at, all) => !isReplaced(mark, all[at + 1], said))
  const { groups: found, refused, versions } = groupsOf(marks, said, earlier.jobs.length > 0)
  const { groups, own } = withWishes(found, said, wishesIn)
  const kinds = new Set(marks.map(({ is }) => is))
  const asked: Asked = {
    groups,
    products: [
      ...new Set(
        marks.flatMap(({ product }) => (product && !refused.includes(product) ? product : [])),
      ),
    ],
    count: kinds.has('single')
      ? 1
      : (marks.findLast((mark, at) => isLoneCount(mark, marks[at + 1], said))?.count ?? versions),
    isEach: kinds.has('each'),
    isAdded: earlier.isOpen && (kinds.has('also') || ALSO.test(said)),
    isFewer: kinds.has('fewer'),
    isOneOf: earlier.isOpen && kinds.has('second'),
  }
  // "Without the picture" leaves the video of a plan.
  const kept = earlier.isOpen ? earlier.jobs.filter(({ media }) => !refused.includes(media)) : []
  const before = kept.length > 0 ? kept : earlier.jobs
  return {
    jobs: joined(
      groups.length > 0 ? newJobs(asked, { ...earlier, jobs: before }) : changedJobs(asked, before),
    ),
    isSaid:
      groups.length > 0 ||
      asked.products.length > 0 ||
      asked.count !== undefined ||
      asked.isFewer ||
      before.length < earlier.jobs.length,
    namesMedia: groups.length > 0,
    isPartly: !asked.isOneOf && PARTLY.test(said),
    own,
  }
}

/** "Replace the mug with the vase" */
const isReplaced = (mark: Mark, next: Mark | undefined, said: string) =>
  mark.is === 'product' &&
  next?.is === 'product' &&
  /\b(?:replace|swap|change|switch|exchange) (?:(?:the|my|our) )?$/.test(
    said.slice(0, mark.from),
  ) &&
  /^ (?:with|for|to|by|against) (?:(?:the|my|our) )?$/.test(said.slice(mark.to, next.from))

/** Of "a picture of the mug saying A and one of the vase saying B", each gets its own words. */
function withWishes(groups: Group[], said: string, wishesIn: (part: string) => Wishes) {
  if (groups.length < 2) return { groups, own: [] }
  const each = groups.map(({ from }, at) =>
    wishesIn(said.slice(at === 0 ? 0 : from, groups[at + 1]?.from)),
  )
  const keys = new Set(each.flatMap((wishes) => Object.keys(wishes) as (keyof Wishes)[]))
  const own = [...keys].filter((key) => {
    const values = each.flatMap((wishes) => (key in wishes ? JSON.stringify(wishes[key]) : []))
    return new Set(values).size > 1
  })
  if (own.length === 0) return { groups, own }
  const ownOf = (wishes: Wishes = {}) =>
    Object.fromEntries(Object.entries(wishes).filter(([key]) => own.some((one) => one === key)))
  return { groups: groups.map((group, at) => ({ ...group, wishes: ownOf(each[at]) })), own }
}

interface Asked {
  groups: Group[]
  products: string[]
  count: number | undefined
  isEach: boolean
  /** What is there already stays beside it. */
  isAdded: boolean
  isFewer: boolean
  isOneOf: boolean
}

function newJobs(asked: Asked, { jobs: before, isOpen }: Earlier): Job[] {
  const [first] = before
  // "Pictures instead of videos" keeps how many there are.
  const usual = isOpen && !asked.isAdded && before.length === 1 ? first?.count : undefined
  const jobs = jobsOf(asked, first?.product ?? null, usual)
  if (asked.isAdded) {
    // "Make two, and add a picture"
    const more = asked.count !== undefined && before.length === 1 ? { count: asked.count } : {}
    return [...before.map((each) => ({ ...each, ...more })), ...jobs]
  }
  const [job] = jobs
  if (asked.isOneOf && first && first.count > 1 && job) {
    return [{ ...first, count: first.count - 1 }, ...before.slice(1), { ...job, count: 1 }]
  }
  // "Two pictures of the mug" says how many of them there are, and nothing of the other jobs.
  const isAbout = (one: Job) => (other: Job) =>
    one.media === other.media && one.product === other.product
  const isKnown = isOpen && jobs.every((each) => before.some(isAbout(each)))
  return isKnown ? before.map((each) => jobs.find(isAbout(each)) ?? each) : jobs
}

/** "Make it three", "I meant the mug": the words name no videos or pictures, so they mean those before. */
function changedJobs({ products, count, isAdded, isFewer, isOneOf }: Asked, before: Job[]): Job[] {
  const [first = { media: 'video', count: 1, product: null } as const, ...others] = before
  const [product] = products
  if (product === undefined) {
    if (before.length === 0) return []
    if (isFewer) return [{ ...first, count: Math.max(1, first.count - 1) }, ...others]
    if (count === undefined || others.length > 0) return before
    return [{ ...first, count: isAdded ? first.count + count : count }]
  }
  const added = products.map((each): Job => ({ ...first, count: count ?? 1, product: each }))
  if (isAdded) return [...before, ...added]
  if (isOneOf && first.count > 1) {
    return [{ ...first, count: first.count - 1 }, ...others, { ...first, count: 1, product }]
  }
  const isSame = products.length === 1 && count === undefined && before.length > 0
  return isSame ? before.map((job) => ({ ...job, product })) : added
}

const LONE =
  /^(?: (?:of (?:them|those|these|it)|like (?:it|this|that|these|those)|please|pls|instead|is|are|enough|would|will|do|more|less|now))*\s*(?:$|[,.!?;]|and\b)/
const OF_PRODUCT = /^ (?:more )?(?:of |for |with |about )?(?:the |my |our )?$/

/** Whoever says "make it 20" means seconds, or something else that nobody here can know. */
const LONE_MAX = 12

/** "Make it three" and "two of the mug" count, "the first 5 seconds" and "in 10 days" do not. */
const isLoneCount = ({ is, to, count = 0 }: Mark, next: Mark | undefined, said: string) =>
  is === 'count' &&
  count <= LONE_MAX &&
  (LONE.test(said.slice(to)) ||
    (next?.is === 'product' && OF_PRODUCT.test(said.slice(to, next.from))))

const ALSO = /^and\b|\btoo(?: please)?\W*$/
/** "My candles" and "two candles" may be any of them. */
const ALL_OF =
  /\b(?:each|all|every|any|which) (?:1 )?(?:of )?(?:my|our|the|your)\b|\b(?:with|of|for) \d+ \w+s\b/

/** "The mug" may mean the Speckle mug. */
export const thingOf = (name: string) => plainWords(name).split(' ').at(-1) ?? name

/**
 * Takes the products that a request names, by their names or by the last word of it when no other product
 * ends in that word. Beside a photo only whole names count: "my blue mug" is the one on the photo.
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
  const things = products.map(({ name }) => thingOf(name))
  const isSeveral = ALL_OF.test(request.said)
  return [
    ...whole,
    ...quoted,
    ...products.flatMap(({ slug }, at) => {
      const thing = things[at] ?? ''
      const isOnly = things.indexOf(thing) === things.lastIndexOf(thing)
      if (!isOnly || !/\p{L}{2}/u.test(thing)) return []
      return marks(isSeveral ? [thing] : [thing, `${thing}s`], slug)
    }),
  ]
}

const marksIn = (request: Request): Mark[] => [
  ...ideas.take(request).map(({ idea, ...taken }) => ({ ...taken, is: idea })),
  ...request.takeAll(COUNT).map((taken) => ({
    ...taken,
    is: 'count' as const,
    count: Number(taken.groups.find(Boolean)),
  })),
  ...request.takeAll(THE_OTHER).map((taken) => ({ ...taken, is: 'count' as const, count: 1 })),
  ...request.takeAll(NOT).map((taken) => ({ ...taken, is: 'not' as const })),
]

/** Between a number and what it counts there may be a few words, but no pause. */
const NEAR = /^(?: [\w':-]+){0,3} $|^$/
const ONE = /\b(?:an?|another)(?: [\w':-]+){0,3} $/
const LISTED = /(?:[+&/]|\b(?:and|plus)) ?$/
const THE_ONE = /\b(?:the|this|that|these|those|my|your|its)(?: (?!\d)\w+)? $/
const ARTICLES = /^(?: (?:the|a|an|any|my|our|want|need|make|of))* $/

/** Gathers what is said of videos and pictures, with the products of each. `goesOn` tells that there are some. */
function groupsOf(marks: Mark[], said: string, goesOn: boolean) {
  const groups: Group[] = []
  const waiting = new Set<string>()
  /** Products and media. */
  const refused: string[] = []
  /** "Three versions of a video" */
  let versions: number | undefined

  function takeMedia(
    media: Media,
    { from, to }: Mark,
    previous: Mark | undefined,
    counted?: number,
  ) {
    // "The video" is the one that is there.
    if (goesOn && THE_ONE.test(said.slice(0, from))) return
    const article = ONE.test(said.slice(previous?.to ?? 0, from)) ? 1 : undefined
    const count = versions ?? counted ?? article
    // Beside a video, "these photos" may be what it is made from.
    const isListed = LISTED.test(said.slice(0, from))
    if (groups.length > 0 && media === 'image' && count === undefined && !isListed) return
    const begins = counted === undefined ? from : (previous?.from ?? from)
    groups.push({ from: begins, to, media, count, products: [...waiting] })
    waiting.clear()
  }

  function takeProduct(product: string, { from, to }: Mark, previous?: Mark, counted?: number) {
    const gap = said.slice(previous?.to ?? 0, from)
    const group = groups.at(-1)
    const next = marks.find((mark) => mark.from >= to && isMedia(mark.is))
    // "The Dusk lamp in two pictures" begins anew.
    const leadsOn = next && /^ (?:in|on|as) (?:an?|\d+) $/.test(said.slice(to, next.from))
    if (!group || leadsOn) waiting.add(product)
    else if (counted !== undefined && OF_PRODUCT.test(gap)) {
      const begins = previous?.from ?? from
      const { media } = group
      groups.push({ from: begins, to, media, count: counted, products: [product], isPart: true })
    } else if (!group.products.includes(product)) {
      group.isTogether ||= group.count === 1 && TOGETHER.test(said.slice(group.to, from))
      group.products.push(product)
    }
  }

  for (const [at, mark] of marks.entries()) {
    const previous = marks[at - 1]
    const gap = previous ? said.slice(previous.to, mark.from) : ''
    const counted = previous?.is === 'count' && NEAR.test(gap) ? previous.count : undefined
    const group = groups.at(-1)
    const isThing = isMedia(mark.is) || mark.is === 'product'
    if (isThing && previous?.is === 'not' && ARTICLES.test(gap))
      refused.push(mark.product ?? mark.is)
    else if (isMedia(mark.is)) takeMedia(mark.is, mark, previous, counted)
    else if (mark.product) takeProduct(mark.product, mark, previous, counted)
    else if (mark.is === 'versions' && group) group.count = counted ?? group.count
    else if (mark.is === 'versions') versions = counted
    else if (mark.is === 'count' && group && mark.words.startsWith('x')) group.count = mark.count
  }
  return { groups: withoutSums(groups), refused, versions }
}

const TOGETHER = /\b(?:with|both|together|beside|next to|showing)\b/

/** "Two videos: one of the mug and one of the vase" are two, not four. */
const withoutSums = (groups: Group[]) =>
  groups.filter(({ products, count }, at) => {
    const parts = groups.slice(at + 1).filter(({ isPart }) => isPart)
    const sum = parts.reduce((all, part) => all + (part.count ?? 1), 0)
    return products.length > 0 || parts.length === 0 || sum !== count
  })

function jobsOf(
  { groups, products, isEach, count: lone }: Asked,
  known: string | null,
  usual = 1,
): Job[] {
  // "Mug pictures, 3"
  const unsaid = (groups.length === 1 && lone) || usual
  return groups.flatMap(({ media, count = unsaid, products: own, isTogether, wishes }, at) => {
    if (isTogether && own.length > 1) return [{ media, product: null, count }]
    const others = [...groups.slice(0, at).toReversed(), ...groups.slice(at + 1)]
    const near = [own, ...others.map((group) => group.products), products]
    const about = near.find((each) => each.length > 0) ?? [known]
    // Three videos for two products make two for the first and one for the second.
    const shareOf = (place: number) => Math.max(1, Math.ceil((count - place) / about.length))
    return about.map((product, place) => ({
      media,
      product,
      count: isEach ? count : shareOf(place),
      ...(wishes && { wishes }),
    }))
  })
}

/** The same twice is one job. */
const joined = (jobs: Job[]) =>
  jobs.reduce<Job[]>((all, job) => {
    const same = all.findIndex(
      ({ media, product, wishes }) =>
        media === job.media &&
        product === job.product &&
        JSON.stringify(wishes) === JSON.stringify(job.wishes),
    )
    const before = all[same]
    return before ? all.with(same, { ...before, count: before.count + job.count }) : [...all, job]
  }, [])
