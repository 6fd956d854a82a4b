import { isMedia, type Mark, MEDIA } from './job-marks.ts'
import type { Asked, Job } from './job.ts'
import type { Wishes } from './order.ts'
import { withParts } from './read-parts.ts'

/** "Make it three", "I meant the mug": the words name no videos or pictures, so they mean those before. */
export function changedJobs(asked: Asked, jobs: Job[]): Job[] {
  const { products, parts, count, isEach, isAlike, isOpen, dropped, isOnly, isOneOf } = asked
  const before = parts.length > 0 ? changedParts(asked, jobs) : jobs
  const [first = USUAL_JOB, ...others] = before
  const [product] = products
  if (product === undefined) {
    if (before.length === 0) return []
    if (dropped !== undefined) return [withoutOne(first, dropped), ...others]
    if (count !== undefined && isEach) return before.map((job) => ({ ...job, count }))
    if (count === undefined || others.length > 0) return before
    return [{ ...first, count }]
  }
  const number = count ?? (isAlike ? first.count : 1)
  const added = products.map((each): Job => ({ ...first, count: number, product: each }))
  if (isOneOf && first.count > 1) {
    return [{ ...first, count: first.count - 1 }, ...others, { ...first, count: 1, product }]
  }
  // "Two of the mug" and "the mug in red" say nothing of the other jobs of a plan.
  if (isOpen && others.length > 0 && canCount(asked, before)) {
    if (count === undefined) return before
    const counted = (job: Job) => {
      const all = withCount(job, count)
      // "Three of the mug, one of them dark"
      return parts.length > 0 ? changedParts(asked, [all]) : all
    }
    return jobs.flatMap((job) => (isOfSome(products, job) ? counted(job) : job))
  }
  const isSame = products.length === 1 && count === undefined && before.length > 0
  const own = before.filter(isOf(product))
  // "A new version of the vase" is none of the lamp that was made beside it.
  const meant = !isOpen && own.length > 0 ? own : before
  // "Only the vase" is one job, however many there were.
  const kept = isOnly ? [own[0] ?? first] : meant
  return isSame ? kept.map((job) => ({ ...job, product })) : added
}

/** "Two of the vase" counts neither when there are a video and a picture of it. */
const canCount = ({ products, count }: Pick<Asked, 'products' | 'count'>, jobs: Job[]) =>
  products.every((product) => {
    const { length } = jobs.filter(isOf(product))
    return count === undefined ? length > 0 : length === 1
  })

const isOf = (product: string) => (job: Job) => job.product === product

const isOfSome = (products: readonly string[], { product }: Job) =>
  product !== null && products.includes(product)

/** Two of a dark one are both dark. */
const withCount = (job: Job, count: number): Job =>
  job.count === 1 && job.each?.[0]
    ? { ...job, count, each: Array(count).fill(job.each[0]) }
    : { ...job, count }

/** "Drop the last one" keeps what was said of the others. */
const withoutOne = ({ each, ...job }: Job, place: number): Job =>
  job.count === 1
    ? { ...job, ...(each && { each }) }
    : { ...job, count: job.count - 1, ...(each && { each: each.toSpliced(place, 1) }) }

/** All of a job's results have these wishes for themselves. */
export const withAll = (job: Job, wishes: Wishes): Job => ({
  ...job,
  each: Array.from({ length: job.count }, (_, at) => ({ ...job.each?.[at], ...wishes })),
})

export const USUAL_JOB: Job = { media: 'video', count: 1, product: null }

/** "One should be square" */
function changedParts(
  { parts, isAdded, isOpen }: Asked,
  [first = USUAL_JOB, ...more]: Job[],
): Job[] {
  if (!isOpen) {
    // What is made already stays as it is, and only what shall be another is made again.
    const made = [first, ...more].flatMap((job) => Array.from({ length: job.count }, () => job))
    return parts
      .filter(({ isOwn }) => isOwn)
      .flatMap(({ count = Math.max(1, made.length - 1), ...part }) =>
        Array.from({ length: count }, () => part),
      )
      .map(({ place, wishes }, at) => ({
        ...(made.at(place ?? at) ?? first),
        count: 1,
        each: [wishes],
      }))
  }
  const jobs = [first, ...more]
  const row = jobs.flatMap(({ count, each = [] }) =>
    Array.from({ length: count }, (_, at) => each[at] ?? {}),
  )
  // The last one may be of another job than the first.
  const all = withParts(row, parts, isAdded)
  const added = all.splice(row.length)
  return jobs.map((job, at) => {
    const each = [...all.splice(0, job.count), ...(at === 0 ? added : [])]
    return { ...job, count: each.length, each }
  })
}

/** "As a picture", "make the mug a picture" */
const INTO = new RegExp(
  String.raw`\binstead\b|\b(?:as|(?:as|be|into|make (?:the|my|our) [^,.;!?]+) (?:an?|\d)) (?:\w+ )?${MEDIA.source}`,
  'u',
)

/** "Pictures instead" are of all that a plan holds, and "the mug as a picture" leaves its lamp. */
export function turnedJobs(
  { groups: [group, another], products, refused, isAdded }: Asked,
  jobs: Job[],
  said: string,
  wishes: Wishes,
): Job[] {
  if (!group || another || isAdded || jobs.length < 2) return []
  const { media, count } = group
  const isAll = products.length === 0
  // "No video of the mug, but a picture"
  const isReplaced = refused.length > 0 && refused.every((job) => isOfSome(products, job))
  const isTold = isAll
    ? count === undefined || (refused.length === 1 && INTO.test(said))
    : (isReplaced || INTO.test(said)) && products.every((product) => jobs.some(isOf(product)))
  const isMeant = (job: Job) =>
    job.media !== media &&
    (isAll || isOfSome(products, job)) &&
    (refused.length === 0 || refused.includes(job))
  const isThere = ({ product }: Job) =>
    jobs.some((each) => each.media === media && each.product === product)
  // "Two videos instead of the picture" counts those that are there.
  const isKnown = refused.length === 1 && refused.every(isThere)
  if (!isTold || isKnown || !jobs.some(isMeant)) return []
  return jobs.flatMap((job) => {
    if (!isMeant(job)) return job
    const turned = { ...job, media, count: count ?? job.count }
    return isThere(job) ? [] : withAll(turned, isAll ? {} : wishes)
  })
}

/** "The video in square" and "make the lamp brighter" say nothing of the other jobs of a plan. */
export function apartIn(
  { products, parts, count, isOnly }: Asked,
  jobs: Job[],
  marks: readonly Mark[],
  wishes: Wishes,
) {
  // "The mug picture darker" means its video when a plan has no pictures.
  const media = marks.flatMap(({ is }) =>
    isMedia(is) && jobs.some((job) => job.media === is) ? is : [],
  )
  const isNamed = (job: Job) => products.length === 0 || isOfSome(products, job)
  const ofMedia = jobs.filter((job) => media.includes(job.media) && isNamed(job))
  // "The mug video" may be its picture, and is no video of the lamp.
  const meant = ofMedia.length > 0 ? ofMedia : jobs.filter(isNamed)
  const isCounted = products.length > 0 && media.length === 0 && canCount({ products, count }, jobs)
  const isApart =
    meant.length > 0 && meant.length < jobs.length && (count === undefined || isCounted)
  if (!isApart) return []
  if (Object.keys(wishes).length === 0) return isOnly ? meant : []
  // "The mug brighter, the other one darker"
  const others = parts.find(({ place }) => place === undefined)?.wishes
  return jobs.map((job) => {
    if (meant.includes(job)) return withAll(count ? withCount(job, count) : job, wishes)
    return others ? withAll(job, others) : job
  })
}
