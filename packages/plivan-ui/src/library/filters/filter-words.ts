import {
  LIBRARY_PRODUCT_NONE,
  LIBRARY_CREATOR_ME,
  LIBRARY_STATUSES,
} from '@plivan/contract/records/library-query.ts'
import { isolateRtlDate } from '../../lib/dates.ts'
import { LIBRARY_COPY } from '../library-copy.ts'
import type { Creators } from './creators.ts'
import {
  DEFAULT_LIBRARY_STATUSES,
  type LibraryFilter,
  normalizeStatuses,
  sameStatuses,
} from './library-filter.ts'

const { filters: COPY, datePresets, statuses } = LIBRARY_COPY

/** For example "Amber candle +3". */
const firstAndMore = (first: string, count: number) =>
  count > 1 ? `${first} ${COPY.more(count - 1)}` : first

export function libraryProductValue(product: readonly string[], nameOf: (slug: string) => string) {
  const [first] = product
  if (first === undefined) return COPY.all
  const name = first === LIBRARY_PRODUCT_NONE ? LIBRARY_COPY.noProduct : nameOf(first)
  return firstAndMore(name, product.length)
}

export function libraryCreatedValue(
  { created, from, to }: Pick<LibraryFilter, 'created' | 'from' | 'to'>,
  locale?: string,
) {
  if (created !== 'custom') return datePresets[created]
  const dayOf = (day: string) =>
    isolateRtlDate(
      new Date(day).toLocaleDateString(locale, { month: 'short', day: 'numeric', timeZone: 'UTC' }),
    )
  if (from && to) return from === to ? dayOf(from) : COPY.range(dayOf(from), dayOf(to))
  if (from) return COPY.since(dayOf(from))
  return to ? COPY.until(dayOf(to)) : datePresets.custom
}

export function statusesValue(status: LibraryFilter['status']) {
  if (sameStatuses(status, DEFAULT_LIBRARY_STATUSES)) return COPY.all
  if (sameStatuses(status, LIBRARY_STATUSES)) return COPY.allRejected
  const [first] = normalizeStatuses(status)
  if (!first) return COPY.none
  return firstAndMore(first === 'rejected' ? COPY.rejectedValue : statuses[first], status.length)
}

export function libraryCreatedByValue(createdBy: Creators, nameOf: (id: string) => string | null) {
  const [first] = createdBy
  if (first === undefined) return COPY.everyone
  const name = first === LIBRARY_CREATOR_ME ? COPY.me : nameOf(first)
  return name === null ? COPY.people(createdBy.length) : firstAndMore(name, createdBy.length)
}
