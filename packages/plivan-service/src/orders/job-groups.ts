import type { Media } from '../tickets/shop.ts'
import { calledBy, isMedia, type Mark, MEDIA } from './job-marks.ts'
import type { Earlier } from './job.ts'
import type { Wishes } from './order.ts'
import { SPOKEN } from './product-callings.ts'
import { OCCASION } from './read-offer.ts'

/** What is said of some videos or pictures. */
export interface Group {
  from: number
  to: number
  media: Media
  count: number | undefined
  /** How many it counts itself: one of "three versions of a video" */
  own?: number
  /** "A picture" says less of how many there are than a number does. */
  isArticle?: boolean
  products: string[]
  /** "A mug picture with the lamp" is one of the mug at least. */
  isCalled?: boolean
  /** "The mug video" beside one of the lamp: it may have been made earlier. */
  isEarlier?: boolean
  /** "One of the Dusk lamp", after "two videos". */
  isPart?: boolean
  /** "A video with the mug and the vase" shows several at once, which nobody here can make. */
  isTogether?: boolean
  wishes?: Wishes
}

/** Between a number and what it counts there may be a few words, but no pause, and no "a": "8 left: a picture" */
const NEAR = /^(?! and\b)(?: (?!an? )[\w':-]+){0,3} $|^$/
const ONE = /\b(?:an?|another)(?: [\w':-]+,?){0,3} $/
/** "Some funny pics" are two at least, but "I have some pics" orders none. */
const SOME = /(?<!\b(?:i|we|i've|we've) (?:have |got )+)\bsome(?: [\w'-]+){0,2} $/
/** It counts what was named before: "picture x2", "picture 2x, video 1x" */
const TIMES = /^(?:x ?\d|\d+x\s*(?:$|[,.;&+]|and\b))/
const LISTED = /(?:[+&/]|\b(?:and|plus|also)) ?$/
/** Before the name of one that is there already. */
export const THE = String.raw`\b(?:the|this|that|these|those|my|your|its)(?: (?!\d)\w+)? `
export const THE_ONE = new RegExp(`${THE}$`)
const ARTICLES = /^(?: (?:the|a|an|any|my|our|this|that|want|need|make|of))* $/

const ADS = /^(?:ads|adverts|creatives|posts|stories)$/

/** "In the style of a horror movie", "like a movie poster" */
const NOT_MADE =
  /(?:\b(?:style|look|feel) of|(?<!\b(?:would|i|we|also|really) |'d )\blike) (?:an? |the )?(?:[\p{L}'-]+ )?$/u
/** "A video of the mug like the one for the lamp" */
const COMPARED =
  /(?<!\b(?:would|i|we|also|really) |'d )\blike the 1 (?:of|for) (?:(?:the|my|our) )?$/
/** "Use the photo from our website", "from these two clips" */
const MATERIAL =
  /\b(?:(?:(?:use|using|take|from|out of) (?:the|my|our|this|these|your)|with (?:my|our|these)) (?:\w+ )?|(?:from|out of) \d )$/
/** "Here is a better picture" and "this is my new photo" come with a photo. */
const SENT =
  /\b(?:(?:here(?:'s| is| are| you have)|attached|i (?:have )?(?:added|send|sent|found|took|taken)) (?:(?:my|our|the) logo and )?(?:[\p{L}\d'-]+ ){0,3}|this is (?:an?|the|my|our) (?:new |better )?)$/u
/** "Photo and logo attached" */
const ATTACHED = /^ (?:and (?:(?:my|our|the) )?logo )?(?:(?:is|are) )?attached\b/
/** So does "new photo of the mug, can you make a video?". */
const SENT_NEW = /^\W*(?:(?:the|my|our) )?(?:new|better) $/
const THEN_ASKED = new RegExp(
  String.raw`^[^.,;!?]*[.,;!?–-] (?:please|(?:can|could|would) (?:you|u)) (?!.*\b(?:also|too|as well)\b)[^.,;!?]*\b(?:an?|\d+) (?:[\p{L}-]+ ){0,3}${MEDIA.source}\b(?! (?:of|for) (?:the|my|our)\b)`,
  'u',
)
/** "In the pic", "turn this photo into" and "the photo shows" speak of the one that is there. */
const IN_PHOTO = /\b(?:in|from|sees?|turn) (?:the|my|our|this|that|your|these) (?:[\p{L}-]+ )?$/u
const SHOWS =
  /^ (?:shows?|(?:is|are|was|were)(?:n't)?(?! (?:for|of|enough|fine|ok|okay)\b)|came|turned|does(?:n't)?|did(?:n't)?)\b/
/** Up to here, from where its sentence begins */
const SENTENCE = /(?:[^.!?;]|[.!?;](?! ))*$/
const COUNTED = /\b(?:an?|\d+) (?:[\w'-]+ ){0,3}$/
const ORDERS =
  /\b(?:needs?|wants?|like|love|make|do|create|get|can|could|please|pls|looking|add|also|just|only)\b|'d\b/
/** "I took 10 photos. Could I get an ad?" */
const AD_NEXT = /[.!?;,] .*\b(?:an?|\d) (?:[\w-]+ ){0,2}(?:ads?|adverts?)\b/
/** A new line of a list begins with it: "2. Picture of the mug". */
const BEGINS_LINE = /[.!?;] $/
const OF = /^ (?:of|for|with|about)\b(?![^.;!?]*\b(?:attached|attachment|below|enclosed)\b)/

/** Between things that are refused together */
const AND_THE = /^ (?:and|or|nor) (?:(?:the|my|our) )?$/
const ENDS = /^\s*(?:$|[.,;!?])/

/** What there shall not be: all of a kind, all of a product, or that kind of it. */
export type Refused = Pick<Mark, 'product'> & { media?: Media | undefined }

const thingOf = ({ is, product }: Mark): Refused => {
  if (product) return { product }
  return isMedia(is) ? { media: is } : {}
}

/** Gathers what is said of videos and pictures, with the products of each. */
export function groupsOf(all: Mark[], said: string, { jobs, isOpen }: Earlier) {
  const present = new Set(jobs.map(({ media }) => media))
  // "Two ads for the mug, one for the lamp" counts them as "two videos" would.
  const isOfAds =
    jobs.length === 0 &&
    all.every(({ is }) => !isMedia(is)) &&
    all.filter(({ is }) => is === 'product').length > 1
  // "Two more videos" are two.
  const marks = all
    .filter(({ is }) => is !== 'also' && is !== 'shared')
    .map((mark) => (isOfAds && ADS.test(mark.words) ? { ...mark, is: 'video' as const } : mark))
  const groups: Group[] = []
  const waiting = new Set<string>()
  const refused: Refused[] = []
  /** "Instead of the lamp", "without the lamp video" */
  const replaced: string[] = []
  const unused = new Set(marks.filter(({ is }) => is === 'not' || is === 'count'))
  /** "Three versions of a video" */
  let versions: number | undefined
  let versionsTo = 0

  function takeMedia(media: Media, mark: Mark, previous: Mark | undefined, counted?: number) {
    const { from, to } = mark
    const [before, behind] = [said.slice(0, from), said.slice(to)]
    const own = calledBy(mark, previous)
    // "A mug picture" is one, as "a picture of the mug" is.
    const isCalled = own !== undefined && waiting.has(own)
    const [after, until] = isCalled ? [groups.at(-1)?.to, previous?.from] : [previous?.to, from]
    const article = ONE.exec(said.slice(after, until))
    // "The video" and "videos 20 seconds" are those that are there.
    const isNew = OF.test(behind) || (isOpen && /^ instead\b/.test(behind))
    const isPlain = counted === undefined && !article && waiting.size === 0 && !isNew
    // "The mug picture" is none of the lamp that was spoken of.
    const isOfOther =
      present.size > 0 && own !== undefined && jobs.every(({ product }) => product !== own)
    if (present.size > 0 && ((THE_ONE.test(before) && !isOfOther) || SENT.test(before))) return
    if (present.has(media) && isPlain) return
    const isSent =
      SENT.test(before) ||
      ATTACHED.test(behind) ||
      (SENT_NEW.test(before) && THEN_ASKED.test(behind))
    const isShown =
      counted === undefined &&
      (IN_PHOTO.test(before) || (media === 'image' && !article && SHOWS.test(behind)))
    if (present.size === 0 && (isShown || (isPlain && isSold(mark)))) return
    const isGiven =
      MATERIAL.test(before) ||
      (media === 'image' && isSent) ||
      (counted === undefined && NOT_MADE.test(before))
    if (isGiven && (marks.some(isOtherMedia(from)) || AD_NEXT.test(behind))) return
    const isSome = SOME.test(before) && mark.words.endsWith('s')
    const one = counted ?? (article ? 1 : isSome ? 2 : undefined)
    const count = one === undefined || one === 1 ? (versions ?? one) : one
    // Beside a video, "these photos" may be what it is made from, and "footage" what is in it.
    const isBeside = groups.some((group) => group.media === media || media === 'image')
    const isListed = LISTED.test(before) || (BEGINS_LINE.test(before) && OF.test(behind))
    if (isBeside && count === undefined && waiting.size === 0 && !isListed) return
    const begins = counted ? previous?.from : article && (after ?? 0) + article.index
    const isArticle = counted === undefined
    const isEarlier = isOfOther && THE_ONE.test(said.slice(0, previous?.from))
    const products = [...waiting]
    const group = { from: begins ?? from, to, media, count, isArticle, isEarlier, products }
    groups.push({ ...group, own: one ?? 1, isCalled })
    waiting.clear()
  }

  /** "Wedding photos from €900. Can you make a video?" orders one thing, and tells of another. */
  function isSold({ from, to }: Mark) {
    const begin = said.slice(0, from).search(SENTENCE)
    const end = to + said.slice(to).search(/[.!?;] |$/)
    const sentence = said.slice(begin, end)
    return (
      !ORDERS.test(sentence) &&
      !saysHow(sentence) &&
      !/^[.!?;] (?:and|also|plus)\b/.test(said.slice(end)) &&
      marks.some((other) => {
        const before = said.slice(end, Math.max(end, other.from))
        return isMedia(other.is) && COUNTED.test(before) && !SENT.test(before)
      })
    )
  }

  function takeProduct(product: string, mark: Mark, previous?: Mark, counted?: number) {
    const { from, to } = mark
    if (groups.length > 0 && COMPARED.test(said.slice(0, from))) return
    const gap = said.slice(previous?.to ?? 0, from)
    const group = groups.at(-1)
    const next = marks.find((mark) => mark.from >= to && isMedia(mark.is))
    // "A video of the mug: film it outside" goes on with that one.
    const isItsOwn = group?.products.length === 0 && OF_PRODUCT.test(said.slice(group.to, from))
    // "The Dusk lamp in two pictures" and "vase: 1 picture" begin anew.
    const between = said.slice(to, next?.from)
    // So does the second half of "mug video 20 sec, lamp video 10 sec" and "a mug video and a lamp picture".
    const leadsOn =
      next &&
      !isItsOwn &&
      (/^(?: ?:(?: (?:an?|\d+))?| (?:in|on|as) (?:an?|\d+)) $/.test(between) ||
        (between === ' ' && (counted !== undefined || LISTS.test(said.slice(group?.to, from)))) ||
        (/[,;.]/.test(gap) && /^(?: [–-])?(?: (?:an?|\d+))? $/.test(between)))
    const named = !group || leadsOn ? [...waiting] : group.products
    const isAnew = group && between === ' '
    if (named.length > 0 && !named.includes(product) && !isAnew && isBeside(gap)) unused.add(mark)
    else if (!group || leadsOn) waiting.add(product)
    else if (counted !== undefined && OF_PRODUCT.test(gap)) {
      const begins = previous?.from ?? from
      const { media } = group
      groups.push({ from: begins, to, media, count: counted, products: [product], isPart: true })
    } else if (!group.products.includes(product)) {
      const isShown = group.count === 1 && !group.isCalled
      group.isTogether ||= isShown && TOGETHER.test(said.slice(group.to, from))
      group.products.push(product)
    }
  }

  /** "Without the picture of the lamp" and "without the lamp picture" leave the video of it. */
  const besideIt = (mark: Mark, next?: Mark) =>
    present.size > 0 &&
    next &&
    isMedia(mark.is) === Boolean(next.product) &&
    OF_PRODUCT.test(said.slice(mark.to, next.from))
      ? next
      : undefined
  /** The last word for what was refused before. */
  let last: Mark | undefined

  for (const [at, mark] of marks.entries()) {
    if (mark === last) continue
    const previous = marks[at - 1]
    const gap = previous ? said.slice(previous.to, mark.from) : ''
    // "Two mug pictures" counts the pictures.
    const [counting, thing] = calledBy(mark, previous)
      ? [marks[at - 2], previous]
      : [previous, mark]
    const between = said.slice(counting?.to, thing?.from)
    const isCounted =
      counting?.is === 'count' &&
      NEAR.test(between) &&
      // "A 3 piece sofa video" is one.
      (counting.count === 1 || mark.words.endsWith('s') || !isMedia(mark.is) || saysHow(between))
    const counted = isCounted ? counting.count : undefined
    const group = groups.at(-1)
    const isThing = isMedia(mark.is) || mark.is === 'product'
    const beside = besideIt(mark, marks[at + 1])
    // "Without the lamp and the mug", "without the lamp video and the mug video"
    const isListed =
      previous !== undefined &&
      previous === last &&
      AND_THE.test(gap) &&
      ENDS.test(said.slice((beside ?? mark).to))
    if (counted !== undefined && counting && mark.is !== 'count') unused.delete(counting)
    if (isThing && previous && (isListed || (previous.is === 'not' && ARTICLES.test(gap)))) {
      const thing: Refused = {
        ...(isListed && refused.at(-1)),
        ...(beside && thingOf(beside)),
        ...thingOf(mark),
      }
      refused.push(thing)
      const isReplaced =
        thing.media !== undefined ||
        (isListed ? replaced.length > 0 : previous.words.startsWith('instead'))
      if (thing.product && isReplaced) replaced.push(thing.product)
      last = beside ?? mark
      unused.delete(previous)
    } else if (isMedia(mark.is)) takeMedia(mark.is, mark, previous, counted)
    else if (mark.product) takeProduct(mark.product, mark, previous, counted)
    else if (mark.is === 'versions' && group) group.count = counted ?? group.count
    else if (mark.is === 'versions') [versions, versionsTo] = [counted, mark.to]
    else if (mark.is === 'count' && group && TIMES.test(said.slice(mark.from))) {
      group.count = mark.count
      unused.delete(mark)
    }
  }
  // "Two ads: a video and a picture" are two. "Two versions of a video and a picture" and "two of each" are four.
  const isTotal =
    groups.length > 1 &&
    /^(?!.*\beach\b).*(?:[,.:;()–]|- )/.test(said.slice(versionsTo, groups[0]?.from)) &&
    groups.reduce((sum, { own, count }) => sum + (own ?? count ?? 1), 0) === versions
  if (isTotal) for (const group of groups) group.count = group.own ?? group.count
  // "A picture instead of the video of the lamp" is one of the lamp.
  const isNamed = present.size === 0 || groups.some(({ products }) => products.length > 0)
  const known = isNamed ? groups : groups.map((group) => ({ ...group, products: replaced }))
  return { groups: withoutSums(known, said), refused, versions, unused }
}

/** "Short vertical" and "christmas", but not "piece sofa" */
const saysHow = (words: string) =>
  (words.replace(OCCASION, '').match(/(?<![\p{L}\d])(?!secs?\b|seconds?\b)\p{L}+/gu) ?? []).every(
    (word) => SPOKEN.has(word),
  )

const isBeside = (gap: string) => BESIDE.test(gap) && !LISTS.test(gap) && !TOGETHER.test(gap)

const isOtherMedia = (from: number) => (mark: Mark) => mark.from !== from && isMedia(mark.is)

/**
 * "The mug on a table", "in our gift box" and "for people who love candles" order one of the mug, but not
 * "the mug in blue the vase in red".
 */
const BESIDE =
  /\b(?:who|that|beside|next to|(?:on|onto|in|into|inside|under|over|around|behind|against|near)(?! \w.*(?<!\bof) (?:the|my|our) $))\b/
/** "The mug in English and the vase in German" */
const LISTS = /[,.;:&+/]|\b(?:and|or|plus|then|also|but|as well as)\b/

/** "A video with the mug and the lamp", but not "a video with calm music for the mug and the lamp" */
const TOGETHER = /\b(?:with(?!.* (?:for|of) (?:the|my|our) )|both|together|showing)\b[^.;!?]*$/

/**
 * "Two videos: one of the mug and one of the vase" are two, not four, and "a video, one of the vase" is one. A
 * video and one of the vase are two as well.
 */
const withoutSums = (groups: Group[], said: string) =>
  groups.filter(({ products, count, to }, at) => {
    const parts = groups.slice(at + 1).filter(({ isPart }) => isPart)
    const sum = parts.reduce((all, part) => all + (part.count ?? 1), 0)
    const between = said.slice(to, parts[0]?.from)
    // "Do you make pictures? I need one of the mug" orders one.
    const isAsked = count === undefined && between.includes('?')
    const isSum = isAsked || ((count ?? 1) === 1 ? /^[,:] $/.test(between) : sum === count)
    return products.length > 0 || parts.length === 0 || !isSum
  })

const OF_PRODUCT = /^ (?:more )?(?:of |for |with |about )?(?:the |my |our )?$/

/** "Two videos: the lamp wide, the vase square" says something else of each product. */
export function groupsByProduct(groups: Group[], marks: readonly Mark[]): Group[] {
  const [group, another] = groups
  if (!group || another || group.isTogether) return groups
  const { count = 1, products } = group
  if (products.length < 2 || (count !== 1 && count !== products.length)) return groups
  const named = products
    .flatMap((product) => marks.findLast((mark) => mark.product === product) ?? [])
    .toSorted((a, b) => a.from - b.from)
  return named.map(({ from, to, product = '' }, at) => ({
    ...group,
    from: at === 0 ? group.from : from,
    to,
    count: 1,
    isArticle: false,
    isPart: true,
    products: [product],
  }))
}

const PAUSES = /^.*(?:[,.;:&+]|\b(?:and|plus|but)\b)/s

/** Where the words about each begin: "and a wide one" does so before what it counts. */
export const startsOf = (spoken: readonly Pick<Mark, 'from'>[], said: string) =>
  spoken.map(({ from }, at) => {
    const pause = PAUSES.exec(said.slice(0, from))?.[0].length ?? 0
    // "The lamp darker than the mug" speaks of the lamp until it names the mug.
    return pause < (spoken[at - 1]?.from ?? 0) ? from : pause
  })

/** Of "a picture of the mug saying A and one of the vase saying B", each gets its own words. */
export function withWishes(groups: Group[], said: string, wishesIn: (part: string) => Wishes) {
  if (groups.length < 2) return { groups, own: [] }
  const starts = startsOf(groups, said)
  const each = groups.map((_, at) => wishesIn(said.slice(at && starts[at], starts[at + 1])))
  const keys = new Set(each.flatMap((wishes) => Object.keys(wishes) as (keyof Wishes)[]))
  // "A video and a square picture" says nothing of the video's shape, and neither does a list of them.
  const isList = groups.every(
    ({ from }, at) => at === 0 || /[.;!?] /.test(said.slice(groups[at - 1]?.to, from)),
  )
  const closest = groups.map(({ to }, at) => {
    const [more = ''] = (isList && /^[^.;!?]*/.exec(said.slice(to))) || []
    return wishesIn(said.slice(starts[at], to) + more)
  })
  const own = [...keys].filter((key) => {
    const values = each.flatMap((wishes) => (key in wishes ? JSON.stringify(wishes[key]) : []))
    const isMissing = groups.some(({ isPart }, at) => !isPart && !(key in (each[at] ?? {})))
    return new Set(values).size > 1 || (isMissing && closest.some((wishes) => key in wishes))
  })
  if (own.length === 0) return { groups, own }
  const ownOf = (wishes: Wishes = {}) =>
    Object.fromEntries(Object.entries(wishes).filter(([key]) => own.some((one) => one === key)))
  return { groups: groups.map((group, at) => ({ ...group, wishes: ownOf(each[at]) })), own }
}
