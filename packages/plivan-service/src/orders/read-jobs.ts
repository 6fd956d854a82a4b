import type { Media } from '../tickets/shop.ts'
import { groupsOf, type Group, OF_PRODUCT, withWishes } from './job-groups.ts'
import { type Mark, takeMarks } from './job-marks.ts'
import type { Wishes } from './order.ts'
import type { Request } from './quotes.ts'

/** A number of videos or pictures of one product, or of one that is not known yet. */
export interface Job {
  media: Media
  count: number
  product: string | null
  /** What is said of these and not of the others, such as their words. */
  wishes?: Wishes
}

const PARTLY =
  /\b1 (?!of|for|more)\w+,? (?:and )?(?:1|the other) (?!of|for|more)\w+|\b(?:1|the (?:first|second|third|last|other)(?: 1)?) (?:should|must|shall|could|with|without|in|says?|saying)\b/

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
  const marks = takeMarks(request, products)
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

const ALSO = /^and\b|\btoo(?: please)?\W*$/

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
