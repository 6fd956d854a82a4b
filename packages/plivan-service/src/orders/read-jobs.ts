import { ORDINAL, placeOf } from '../reading/ordinals.ts'
import { changeEachJob } from './change-each-job.ts'
import { apartIn, changedJobs, turnedJobs, withAll } from './change-jobs.ts'
import {
  type Group,
  groupsByProduct,
  groupsOf,
  type Refused,
  THE_ONE,
  withWishes,
} from './job-groups.ts'
import { calledBy, isMedia, type Mark, takeMarks } from './job-marks.ts'
import type { Asked, Earlier, Job } from './job.ts'
import { isLoneCount } from './lone-count.ts'
import { addingIn, moreOf } from './more-jobs.ts'
import { omit, type Wishes } from './order.ts'
import type { Request } from './quotes.ts'
import { type Part, withParts } from './read-parts.ts'
import { WITHOUT } from './without.ts'

export interface SaidJobs {
  jobs: Job[]
  /** The words name videos, pictures, products or how many of them. */
  isSaid: boolean
  /** They ask for another one beside what is there. */
  isMore?: boolean
  namesMedia: boolean
  /** The wishes that each of the jobs has for itself. */
  own: readonly (keyof Wishes)[]
}

interface Known {
  products: readonly Mark[]
  parts: readonly Part[]
  earlier: Earlier
  /** What the request says beside them. */
  wishes: Wishes
  /** What it says of those alone that it adds or names. */
  ownWishes: Wishes
  wishesIn: (words: string) => Wishes
}

/** "Drop the last one", "without the second picture" */
const DROPPED = new RegExp(
  String.raw`\b${WITHOUT} (?:the )?(${ORDINAL}) (?:1|video|picture|image)\b`,
)

/** "Just the second one" */
const ALONE = new RegExp(
  String.raw`\b(?:only|just) the (${ORDINAL}) 1(?=(?: (?:please|pls|then))*\s*(?:$|[.,;!?]))`,
)

/** "Only a video", "just the mug video" */
const ONLY = /\b(?:only|just) (?:(?:the|my|our) [^,.;:!?]*)?$/

/** "Without the mug video" means its picture when there is no video of it. */
const WITHOUT_THE = new RegExp(String.raw`\b${WITHOUT} (?:the|my|our) `)

/**
 * Takes which and how many videos and pictures a request asks for. What it leaves open is as it was
 * before: in the plan that it changes, or in the round that it follows.
 */
export function takeJobs(
  request: Request,
  { products, parts, earlier, wishes, ownWishes, wishesIn }: Known,
): SaidJobs {
  const { said } = request
  const isOfOne = earlier.isOpen && earlier.jobs.length === 1
  const [dropped] = (isOfOne && request.take(DROPPED)?.groups) || []
  const [alone] = (isOfOne && request.take(ALONE)?.groups) || []
  if (alone) {
    const jobs = earlier.jobs.map((job) => {
      const own = job.each?.at(placeOf(alone))
      return { ...job, count: 1, ...(own && { each: [own] }) }
    })
    return { jobs, isSaid: true, namesMedia: false, own: [] }
  }
  const marks = takeMarks(request, products)
  const isWished = Object.keys(wishes).length > 0
  const {
    groups: found,
    refused,
    versions,
    unused,
  } = groupsOf(
    marks.filter((_, at) => !(isWished && isThere(at, marks, said, earlier))),
    said,
    earlier,
  )
  const lone = marks.filter((mark, at) => {
    // "Two more of the mug" are two.
    const next = marks.slice(at + 1).find(({ is }) => is !== 'also')
    return isLoneCount(mark, [marks[at - 1], next], said)
  })
  // "All except the last one" refuses something that nobody here has found.
  for (const mark of unused) if (!lone.includes(mark)) request.putBack(mark)
  const kinds = new Set(marks.map(({ is }) => is))
  const isAlso = kinds.has('also') || isCountedBeside(lone.at(-1), found, said, earlier)
  const { isMore, isAdded, isOfAdded } = addingIn(said, isAlso, earlier.isOpen)
  const named = [
    ...new Set(marks.flatMap((mark) => (unused.has(mark) ? [] : (mark.product ?? [])))),
  ].filter(
    (product) =>
      found.some(({ products }) => products.includes(product)) ||
      !refused.some((each) => each.product === product),
  )
  // "Without the picture" leaves the video of a plan.
  const isThat =
    ({ media, product }: Refused) =>
    (job: Job) =>
      (media ?? job.media) === job.media && (product ?? job.product) === job.product
  // "Without the mug photo" may mean one that is in a video.
  const isSlip = (each: Refused) =>
    each.media === 'video' &&
    found.length === 0 &&
    WITHOUT_THE.test(said) &&
    !earlier.jobs.some(isThat(each))
  const isRefused = (job: Job) =>
    refused.some((each) => isThat(each)(job) || (each.product === job.product && isSlip(each)))
  const isNamedRefused = ({ is, product }: Mark) =>
    refused.some((each) => (product ? each.product === product : each.media === is))
  const kept = earlier.isOpen ? earlier.jobs.filter((job) => !isRefused(job)) : []
  const isOnly = /\b(?:only|just)\b/.test(said)
  const instead = isOnly
    ? undefined
    : takingPlace(named, /\binstead\b/.test(said) ? found : [], kept, earlier.jobs)
  const apart = withWishes(groupsByProduct(found, marks), said, wishesIn)
  const { groups, own } =
    isOfAdded && found.length === 1
      ? {
          groups: found.map((group) => ({ ...group, wishes: ownWishes })),
          own: keysOf(wishes),
        }
      : apart.own.length > 0
        ? apart
        : { groups: found, own: [] }
  const asked: Asked = {
    groups,
    parts,
    products: named,
    refused: earlier.jobs.filter(isRefused),
    count: kinds.has('single') ? 1 : (lone.at(-1)?.count ?? versions),
    isEach: kinds.has('each') && !HOW_EACH.test(said),
    isOfAll: OF_ALL.test(said),
    isAlike: /\bsame\b|\b(?:make|do) (?:them|these|those|all)\b/.test(said),
    isOpen: earlier.isOpen,
    isAdded: isAdded || instead !== undefined,
    dropped: dropped ? placeOf(dropped) : kinds.has('fewer') ? -1 : undefined,
    isOnly: found[0] ? ONLY.test(said.slice(0, found[0].from)) : isOnly,
    isOneOf: earlier.isOpen && kinds.has('second'),
    isInstead: earlier.isOpen && /\binstead\b(?! of)/.test(said),
  }
  // "Remove the lamp" may mean one on the picture, which nobody here can take away.
  // "Video, not picture" means the video that is there.
  const isThereNamed = marks.some((mark) => isMedia(mark.is) && !isNamedRefused(mark))
  if (
    found.length + asked.products.length === 0 &&
    !isThereNamed &&
    (kept.length === 0 || kept.length === earlier.jobs.length)
  )
    for (const mark of marks) if (isNamedRefused(mark)) request.putBack(mark)
  const before = kept.length > 0 ? kept : earlier.jobs
  // What is said of all counts more than what was said of one before.
  const present = before.map(({ each = [], ...job }) => ({
    ...job,
    each: each.map((own) => omit(own, Object.keys(wishes))),
  }))
  if (instead !== undefined && found.length === 0) {
    const jobs = earlier.jobs.map((job) => (isRefused(job) ? { ...job, product: instead } : job))
    return { jobs: joined(jobs), isSaid: true, namesMedia: false, own: [] }
  }
  const turned = earlier.isOpen ? turnedJobs(asked, earlier.jobs, said, wishes) : []
  if (turned.length > 0) {
    const own = named.length > 0 ? keysOf(wishes) : []
    return { jobs: joined(turned), isSaid: true, namesMedia: true, own }
  }
  const isOfEach = asked.isEach || kinds.has('shared')
  const more =
    isMore && found.length + parts.length === 0
      ? moreOf({ ...asked, isEach: isOfEach }, before, said)
      : []
  if (more.length > 0) {
    return {
      jobs: joined([
        ...(isAdded ? before : []),
        ...more.map((job) => (isOfAdded ? withAll(job, ownWishes) : job)),
      ]),
      isSaid: true,
      isMore,
      namesMedia: false,
      own: isOfAdded ? keysOf(wishes) : [],
    }
  }
  const isOfPlan =
    earlier.isOpen && named.every((each) => before.some(({ product }) => product === each))
  // "The mug darker than the lamp" says nothing of how the lamp shall be.
  const spokenOf = marks.filter((mark) => !isNamedRefused(mark))
  const apiece =
    isOfPlan && groups.length === 0 ? changeEachJob(before, spokenOf, said, wishesIn) : undefined
  if (apiece) {
    return { jobs: joined(apiece.jobs), isSaid: true, namesMedia: false, own: apiece.own }
  }
  const changed =
    earlier.isOpen && groups.length === 0 ? apartIn(asked, before, marks, ownWishes) : []
  if (changed.length > 0) {
    return { jobs: joined(changed), isSaid: true, namesMedia: false, own: keysOf(wishes) }
  }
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
      asked.dropped !== undefined ||
      parts.length > 0 ||
      before.length < earlier.jobs.length,
    // What is said of one or some of finished results is made beside them.
    isMore: (isMore && groups.length > 0) || (!earlier.isOpen && parts.length > 0),
    namesMedia: groups.some(({ isEarlier }) => !isEarlier),
    own,
  }
}

/** "Only 2 and one video" counts the pictures of a plan, and adds a video. */
const isCountedBeside = (
  lone: Mark | undefined,
  [group, another]: Group[],
  said: string,
  { jobs, isOpen }: Earlier,
) =>
  isOpen &&
  lone !== undefined &&
  group !== undefined &&
  another === undefined &&
  jobs.every(({ media }) => media !== group.media) &&
  /^,? (?:and|plus) $/.test(said.slice(lone.to, group.from))

/**
 * "The vase instead of the mug" takes the place of the mug, and leaves the lamp of a plan. So does "a picture
 * of the lamp instead of the mug".
 */
function takingPlace([product, another]: string[], found: Group[], kept: Job[], jobs: Job[]) {
  const isSomeLeft = kept.length > 0 && kept.length < jobs.length
  const isThere = (job: Job) =>
    job.product === product &&
    found.every(({ media }) => (media === job.media) === kept.includes(job))
  return isSomeLeft && another === undefined && !jobs.some(isThere) ? product : undefined
}

/**
 * "The Dusk lamp video slower" means the one that is there, as "the Dusk lamp slower" does. In a plan with
 * nothing but pictures of it, it means these, unless one is added.
 */
function isThere(at: number, marks: readonly Mark[], said: string, { jobs, isOpen }: Earlier) {
  const [before, mark] = [marks[at - 1], marks[at]]
  const own = mark && calledBy(mark, before)
  const isAnyMedia = isOpen && marks.every(({ is }) => is !== 'also')
  return (
    own !== undefined &&
    THE_ONE.test(said.slice(0, before?.from)) &&
    jobs.some(({ media, product }) => product === own && (isAnyMedia || media === mark?.is))
  )
}

function newJobs(asked: Asked, { jobs: before, isOpen }: Earlier): Job[] {
  const [first] = before
  // "Pictures instead of videos" keeps how many there are, but "lamp video, mug video" is one of each.
  const isSame = isOpen && !asked.isAdded && before.length === 1 && asked.groups.length === 1
  const usual = isSame ? first?.count : undefined
  const jobs = jobsOf(asked, before, usual)
  if (asked.isAdded) {
    // "Make two, and add a picture"
    const more = asked.count !== undefined && before.length === 1 ? { count: asked.count } : {}
    return [...before.map((each) => ({ ...each, ...more })), ...jobs]
  }
  const [job] = jobs
  if (asked.isOneOf && first && first.count > 1 && job) {
    return [{ ...first, count: first.count - 1 }, ...before.slice(1), { ...job, count: 1 }]
  }
  // "Pictures of the vase instead" take the place of all pictures, and leave the video beside them.
  const replaced = before.filter(({ media }) => media === job?.media)
  if (asked.isInstead && job?.product && replaced.length > 0 && replaced.length < before.length) {
    const count = asked.groups[0]?.count ?? replaced.reduce((sum, each) => sum + each.count, 0)
    const kept = before.filter((each) => !replaced.includes(each))
    return [...kept, ...(jobs.length > 1 ? jobs : [{ ...job, count }])]
  }
  // "Two pictures of the mug" says how many of them there are, and nothing of the other jobs.
  const isAbout = (one: Job) => (other: Job) =>
    one.media === other.media && one.product === other.product
  const isKnown = isOpen && jobs.every((each) => before.some(isAbout(each)))
  const counted = before.map((each) => withEarlier(jobs.find(isAbout(each)), each))
  // "Only a video of the mug" leaves out the others, unless there were two of it.
  const isAlone = asked.isOnly && counted.every(({ count }, at) => count === before[at]?.count)
  if (!isKnown) return jobs
  return isAlone ? counted.filter((each) => jobs.some(isAbout(each))) : counted
}

/** "Just the mug picture" keeps what was said of it before. */
function withEarlier(job: Job | undefined, before: Job): Job {
  if (job?.count !== before.count) return job ?? before
  return { ...job, each: job.each?.map((own, at) => ({ ...before.each?.[at], ...own })) }
}

const keysOf = (wishes: Wishes) => Object.keys(wishes) as (keyof Wishes)[]

/** "Three videos, 10 seconds each" are three, of however many products. */
const HOW_EACH = /(?:\d ?(?:s|secs?|seconds?)|music|words|“) each\b|\beach (?:\d|in|with|saying)\b/

/** "A picture of both", "one for all of them" */
const OF_ALL = /\b(?:of|for) (?:both|all)(?: of them| \d)?(?: too| as well)?\s*(?:$|[.,;!?])/

function jobsOf(
  { groups, parts, products, isEach, isOfAll, isAdded, count: lone }: Asked,
  before: readonly Job[],
  usual = 1,
): Job[] {
  return groups.flatMap((group, at) => {
    const { media, products: named, isTogether, isArticle, wishes } = group
    // "Mug pictures, 3", and "a picture. Two, actually."
    const isOpen = isArticle && (!isAdded || group.count === undefined)
    const count = (groups.length === 1 && isOpen && lone) || (group.count ?? usual)
    // What is said of some belongs to what was named before it.
    const isOfGroup = (part: Part) =>
      (groups.findLast(({ from }) => from <= part.at) ?? groups[0]) === group
    const own = parts.filter(isOfGroup)
    // "1 for Facebook, 1 for YouTube" are two.
    const isBeside =
      own.some(({ isMore }) => isMore) || (group.count === 1 && !isArticle && own.length === 1)
    const each = withParts(Array(count).fill({ ...wishes }), own, isBeside)
    if (isTogether && named.length > 1) return [{ media, product: null, count: each.length, each }]
    const others = [...groups.slice(0, at).toReversed(), ...groups.slice(at + 1)]
    // "A mug video, a vase video, and a picture of each"
    const all = isEach || isOfAll ? products : []
    const near = [named, all, ...others.map((group) => group.products), products]
    // "One video is enough" speaks of the video that is there.
    const known = before.find((job) => job.media === media) ?? before[0]
    // "Also pictures" and "a picture of each" are of all that is there.
    const present =
      before.length > 0 && (isEach || isOfAll || group.count === undefined)
        ? [...new Set(before.map((job) => job.product))]
        : [known?.product ?? null]
    const about = near.find((some) => some.length > 0) ?? present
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
