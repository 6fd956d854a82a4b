import { LIBRARY_CREATOR_ME } from '@plivan/contract/records/library-query.ts'
import type { EventProperties } from '../../core/analytics/track.ts'
import type { Creators } from './creators.ts'
import { type LibraryFilter, normalizeStatuses } from './library-filter.ts'

const NAMES: readonly (readonly [name: string, fields: readonly (keyof LibraryFilter)[]])[] = [
  ['type', ['type']],
  ['product', ['product']],
  ['created', ['created', 'from', 'to']],
  ['status', ['status', 'archived']],
  ['search', ['q']],
]

/** The name of the changed filter, "clear" if several changed, or null if none did. */
export function libraryFilterNameOf(patch: Partial<LibraryFilter>) {
  const names = NAMES.filter(([, fields]) => fields.some((field) => field in patch))
  return names.length > 1 ? 'clear' : (names[0]?.[0] ?? null)
}

export const libraryFilterChanged = (
  name: string,
  { type, product, created, status, archived, q, createdBy }: LibraryFilter,
): EventProperties => ({
  filter: name,
  type,
  product_count: product.length,
  created,
  status: [...normalizeStatuses(status)],
  archived,
  q_length: q.trim().length,
  ...(createdBy && { created_by: creatorsWord(createdBy), created_by_count: createdBy.length }),
})

function creatorsWord(createdBy: Creators) {
  if (createdBy.length === 0) return 'everyone'
  return createdBy.length === 1 && createdBy[0] === LIBRARY_CREATOR_ME ? 'me' : 'people'
}
