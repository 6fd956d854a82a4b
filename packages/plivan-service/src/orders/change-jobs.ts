import { isMedia, type Mark } from './job-marks.ts'
import type { Asked, Job } from './job.ts'
import type { Wishes } from './order.ts'
import { withParts } from './read-parts.ts'

/** "Make it three", "I meant the mug": the words name no videos or pictures, so they mean those before. */
export function changedJobs(asked: Asked, jobs: Job[]): Job[] {
  const { products, parts, count, isEach, isAlike, dropped, isOneOf } = asked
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
  const isSame = products.length === 1 && count === undefined && before.length > 0
  return isSame ? before.map((job) => ({ ...job, product })) : added
}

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

const USUAL_JOB: Job = { media: 'video', count: 1, product: null }

/** "One should be square" */
function changedParts(
  { parts, isAdded, isOpen }: Asked,
  [{ each: own = [], ...job } = USUAL_JOB, ...more]: Job[],
): Job[] {
  // What is made already stays as it is, and only what shall be another is made again.
  const others = parts.filter(({ isOwn }) => isOwn)
  const kept = Array.from({ length: job.count }, (_, at) => own[at] ?? {})
  const each = isOpen ? withParts(kept, parts, isAdded) : withParts([], others, true)
  return [{ ...job, count: each.length, each }, ...more]
}

/** "The video in square" and "make the lamp brighter" say nothing of the other jobs of a plan. */
export function apartIn(
  { products, count, isOnly }: Asked,
  jobs: Job[],
  marks: readonly Mark[],
  wishes: Wishes,
) {
  const media = marks.flatMap(({ is }) => (isMedia(is) ? is : []))
  const isMeant = (job: Job) =>
    (media.length === 0 || media.includes(job.media)) &&
    (products.length === 0 || (job.product !== null && products.includes(job.product)))
  const meant = jobs.filter(isMeant)
  const isApart = meant.length > 0 && meant.length < jobs.length && count === undefined
  if (!isApart) return []
  if (Object.keys(wishes).length === 0) return isOnly ? meant : []
  return jobs.map((job) => (meant.includes(job) ? withAll(job, wishes) : job))
}
