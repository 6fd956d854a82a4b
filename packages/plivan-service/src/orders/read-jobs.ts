import type { Media } from '../tickets/shop.ts'
import { groupsOf, type Group, OF_PRODUCT, withWishes } from './job-groups.ts'
import { type Mark, takeMarks } from './job-marks.ts'
import type { Wishes } from './order.ts'
import type { Request } from './quotes.ts'
import { eachOf, type Part } from './read-parts.ts'

/** A number of videos or pictures of one product, or of one that is not known yet. */
export interface Job {
  media: Media
  count: number
  product: string | null
  /** What is said of each of them and not of all, such as its words. */
  each?: Wishes[]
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
  /** The wishes that each of the jobs has for itself. */
  own: readonly (keyof Wishes)[]
}

export const omit = (wishes: Wishes, keys: readonly string[]): Wishes =>
  Object.fromEntries(Object.entries(wishes).filter(([key]) => !keys.includes(key)))

interface Known {
  products: readonly Mark[]
  parts: readonly Part[]
  earlier: Earlier
  /** What the request says of all. */
  common: readonly string[]
  wishesIn: (words: string) => Wishes
}

/**
 * Takes which and how many videos and pictures a request asks for. What it leaves open is as it was
 * before: in the plan that it changes, or in the round that it follows.
 */
export function takeJobs(
  request: Request,
  { products, parts, earlier, common, wishesIn }: Known,
): SaidJobs {
  const { said } = request
  const marks = takeMarks(request, products)
  const { groups: found, refused, versions } = groupsOf(marks, said, earlier.jobs.length > 0)
  const { groups, own } = withWishes(found, said, wishesIn)
  const kinds = new Set(marks.map(({ is }) => is))
  const asked: Asked = {
    groups,
    parts,
    products: [
      ...new Set(
        marks.flatMap(({ product }) => (product && !refused.includes(product) ? product : [])),
      ),
    ],
    count:
      kinds.has('single') || (!earlier.isOpen && ONE_MORE.test(said))
        ? 1
        : (marks.findLast((mark, at) => isLoneCount(mark, marks[at + 1], said))?.count ?? versions),
    isEach: kinds.has('each'),
    isOpen: earlier.isOpen,
    isAdded: earlier.isOpen && (kinds.has('also') || ALSO.test(said)),
    isFewer: kinds.has('fewer'),
    isOneOf: earlier.isOpen && kinds.has('second'),
  }
  // "Without the picture" leaves the video of a plan.
  const kept = earlier.isOpen ? earlier.jobs.filter(({ media }) => !refused.includes(media)) : []
  const before = kept.length > 0 ? kept : earlier.jobs
  // What is said of all counts more than what was said of one before.
  const present = before.map(({ each = [], ...job }) => ({
    ...job,
    each: each.map((wishes) => omit(wishes, common)),
  }))
  return {
    jobs: joined(
      groups.length > 0
        ? newJobs(asked, { ...earlier, jobs: before })
        : changedJobs(asked, present),
    ),
    isSaid:
      groups.length > 0 ||
      asked.products.length > 0 ||
      asked.count !== undefined ||
      asked.isFewer ||
      parts.length > 0 ||
      before.length < earlier.jobs.length,
    namesMedia: groups.length > 0,
    own,
  }
}

interface Asked {
  groups: Group[]
  parts: readonly Part[]
  products: string[]
  count: number | undefined
  isEach: boolean
  isOpen: boolean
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
function changedJobs(asked: Asked, jobs: Job[]): Job[] {
  const { products, parts, count, isAdded, isFewer, isOneOf } = asked
  const before = parts.length > 0 ? changedParts(asked, jobs) : jobs
  const [first = USUAL_JOB, ...others] = before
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

const USUAL_JOB: Job = { media: 'video', count: 1, product: null }

/** "One should be square" */
function changedParts(
  { parts, isAdded, isOpen }: Asked,
  [{ each: own = [], ...job } = USUAL_JOB, ...others]: Job[],
): Job[] {
  const kept = Array.from({ length: isOpen ? job.count : 0 }, (_, at) => own[at] ?? {})
  const each = isAdded
    ? [...kept, ...eachOf(parts, 0)]
    : eachOf(parts, kept.length).map((wishes, at) => ({ ...kept[at], ...wishes }))
  return [{ ...job, count: each.length, each }, ...others]
}

const LONE =
  /^(?: (?:of (?:them|those|these|it)|like (?:it|this|that|these|those)|please|pls|instead(?: of \d+)?|is|are|be|enough|better|nice|great|good|fine|would|will|do|more|less|now))*\s*(?:$|[,.!?;]|and\b)/

/** Whoever says "make it 20" means seconds, or something else that nobody here can know. */
const LONE_MAX = 12

/** "Make it three" and "two of the mug" count, "the first 5 seconds" and "in 10 days" do not. */
const isLoneCount = ({ is, from, to, count = 0 }: Mark, next: Mark | undefined, said: string) =>
  is === 'count' &&
  count <= LONE_MAX &&
  !/\b(?:not|instead of|rather than) $/.test(said.slice(0, from)) &&
  (LONE.test(said.slice(to)) ||
    (next?.is === 'product' && OF_PRODUCT.test(said.slice(to, next.from))))

/** After two videos are made, this asks for one and not for two. */
const ONE_MORE =
  /\b(?:1 more|another 1)(?:,? (?:please|pls|like (?:it|this|that|these|those)))*\W*$/

const ALSO = /^and\b|\btoo(?: please)?\W*$/

function jobsOf(
  { groups, parts, products, isEach, count: lone }: Asked,
  known: string | null,
  usual = 1,
): Job[] {
  // "Mug pictures, 3"
  const unsaid = (groups.length === 1 && lone) || usual
  return groups.flatMap(({ media, count = unsaid, products: own, isTogether, wishes }, at) => {
    const isOfGroup = (part: Part) =>
      Math.max(
        0,
        groups.findLastIndex(({ from }) => from <= part.at),
      ) === at
    const each = eachOf(parts.filter(isOfGroup), count).map((said) => ({ ...wishes, ...said }))
    if (isTogether && own.length > 1) return [{ media, product: null, count: each.length, each }]
    const others = [...groups.slice(0, at).toReversed(), ...groups.slice(at + 1)]
    const near = [own, ...others.map((group) => group.products), products]
    const about = near.find((some) => some.length > 0) ?? [known]
    return about.map((product, place) => {
      // Three videos for two products make two for the first and one for the second.
      const share = isEach ? each : each.filter((_, nth) => nth % about.length === place)
      const its = share.length > 0 ? share : each.slice(0, 1)
      return { media, product, count: its.length, each: its }
    })
  })
}

/** Of each product, all that is equally long is one job: the length decides the price. */
function joined(jobs: Job[]): Job[] {
  const all: Required<Job>[] = []
  for (const { media, product, count, each = [] } of jobs) {
    for (const own of Array.from({ length: count }, (_, at) => each[at] ?? {})) {
      const same = all.find(
        (job) =>
          job.media === media && job.product === product && job.each[0]?.seconds === own.seconds,
      )
      if (same) same.each.push(own)
      else all.push({ media, product, count: 0, each: [own] })
    }
  }
  return all.map(({ media, product, each }) => ({
    media,
    product,
    count: each.length,
    ...(each.some((own) => Object.keys(own).length > 0) && { each }),
  }))
}
