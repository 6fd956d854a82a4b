import type { Job } from '../../orders/job.ts'
import { omit, type Wishes } from '../../orders/order.ts'
import type { Media } from '../../tickets/shop.ts'

/** One video or picture, with what is said of it alone. */
export interface Row {
  media: Media
  product: string | null
  own: Wishes
  /** What the newest words say of it. */
  said?: Wishes
}

export const rowsOf = (jobs: readonly Job[]): Row[] =>
  jobs.flatMap(({ media, product, count, each = [] }) =>
    Array.from({ length: count }, (_, at) => ({ media, product, own: each[at] ?? {} })),
  )

/** Of each product, all that is equally long is one job: the length decides the price. */
export function jobsOf(rows: readonly Row[]): Job[] {
  const jobs = new Map<string, Required<Job>>()
  for (const { media, product, own, said } of rows) {
    const wishes = { ...own, ...said }
    const key = JSON.stringify([media, product, wishes.seconds])
    const job = jobs.get(key) ?? { media, product, count: 0, each: [] }
    jobs.set(key, { ...job, count: job.count + 1, each: [...job.each, wishes] })
  }
  return [...jobs.values()].map(({ each, ...job }) =>
    each.some((own) => Object.keys(own).length > 0) ? { ...job, each } : job,
  )
}

const isSame = (one: unknown, other: unknown) => JSON.stringify(one) === JSON.stringify(other)

/** What is said of each of them is said of all. */
export function sharedBy(rows: readonly Row[]): Wishes {
  const [first, ...others] = rows.map(({ said = {} }) => said)
  return Object.fromEntries(
    Object.entries(first ?? {}).filter(([key, value]) =>
      others.every((said) => isSame(said[key as keyof Wishes], value)),
    ),
  )
}

/** What is said of all counts more than what was said of one before. */
export const withoutShared = (rows: readonly Row[], all: Wishes): Row[] =>
  rows.map(({ own, said = {}, ...row }) => ({
    ...row,
    own: omit(own, Object.keys(all)),
    said: omit(said, Object.keys(all)),
  }))
