import type { Media } from '@plivan/contract/records/variant.ts'
import type { Job } from '../../orders/job.ts'
import { OF_FILMS, omit, type Wishes } from '../../orders/order.ts'

/** One video or picture, with its own wishes */
export interface Row {
  media: Media
  product: string | null
  own: Wishes
  /** The wishes for it in the latest request */
  said?: Wishes
  /** Its idea in the waiting plan, which stays when other rows change */
  idea?: string | null
}

export const rowsOf = (jobs: readonly Job[]): Row[] =>
  jobs.flatMap(({ media, product, count, each = [], ideas }) =>
    Array.from({ length: count }, (_, at) => ({
      media,
      product,
      own: each[at] ?? {},
      ...(ideas && { idea: ideas[at] ?? null }),
    })),
  )

/** Groups the rows that have the same key, in the order of their first rows. */
export function alike(rows: readonly Row[], keyOf: (row: Row) => unknown) {
  const all = new Map<string, [Row, ...Row[]]>()
  for (const row of rows) {
    const key = JSON.stringify(keyOf(row))
    const those = all.get(key)
    if (those) those.push(row)
    else all.set(key, [row])
  }
  return [...all.values()]
}

const wishesFor = ({ own, said }: Row): Wishes => ({ ...own, ...said })

/**
 * Results of the same kind, product and length are one job, because the length decides the price.
 */
export const jobsOf = (rows: readonly Row[]): Job[] =>
  alike(withoutTwins(rows), (row) => [row.media, row.product, wishesFor(row).seconds]).map(
    (those) => {
      const [{ media, product }] = those
      const each = those.map(wishesFor)
      const ideas = those.map(({ idea = null }) => idea)
      return {
        media,
        product,
        count: those.length,
        ...(each.some((own) => Object.keys(own).length > 0) && { each }),
        ...(those.some(({ idea }) => idea !== undefined) && { ideas }),
      }
    },
  )

/** "Make it three" repeats existing rows, but no two results may have the same idea. */
const withoutTwins = (rows: readonly Row[]) =>
  rows.map((row, at) => {
    const isTwin = ({ idea, media, product }: Row) =>
      idea === row.idea && media === row.media && product === row.product
    return row.idea && rows.slice(0, at).some(isTwin) ? { ...row, idea: null } : row
  })

const isSame = (one: unknown, other: unknown) => JSON.stringify(one) === JSON.stringify(other)

/** Returns the latest wishes that all rows share. */
export function sharedBy(rows: readonly Row[]): Wishes {
  const [first, ...others] = rows.map(({ said = {} }) => said)
  return Object.fromEntries(
    Object.entries(first ?? {}).filter(([key, value]) =>
      others.every((said) => isSame(said[key as keyof Wishes], value)),
    ),
  )
}

/** The music in "add a picture, and no music" can only be that of the videos. */
export function withWishesOfFilms(rows: readonly Row[]): Row[] {
  const said = rows.flatMap((row) => (row.media === 'image' ? Object.entries(row.said ?? {}) : []))
  const ofFilms = Object.fromEntries(said.filter(([key]) => OF_FILMS.includes(key)))
  return rows.map((row) =>
    row.media === 'video' ? { ...row, said: { ...ofFilms, ...row.said } } : row,
  )
}

/** Wishes for all rows override earlier ones for a single row. */
export const withoutShared = (rows: readonly Row[], all: Wishes): Row[] =>
  rows.map(({ own, said = {}, ...row }) => ({
    ...row,
    own: omit(own, Object.keys(all)),
    said: omit(said, Object.keys(all)),
  }))
