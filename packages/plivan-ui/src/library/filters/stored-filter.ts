import { LIBRARY_PRODUCT_NONE } from '@plivan/contract/records/library-query.ts'
import { z } from 'zod'
import { createUserStorage } from '../../core/storage/user-storage.ts'
import { datePresetOf, isDay } from './date-presets.ts'
import {
  DEFAULT_LIBRARY_STATUSES,
  type LibraryFilter,
  libraryTabOf,
  normalizeStatuses,
} from './library-filter.ts'

const texts = z.array(z.unknown()).transform((all) => all.filter((one) => typeof one === 'string'))
const DaySchema = z.string().refine(isDay).nullable().catch(null)

/** The filter of the last visit, without its search text and creators. */
const StoredFilterSchema = z.object({
  kind: z.unknown().transform(libraryTabOf),
  prods: texts.transform((slugs) => slugs.filter(Boolean)).catch([]),
  when: z.string().catch('all').transform(datePresetOf),
  from: DaySchema,
  to: DaySchema,
  st: texts.transform(normalizeStatuses).catch(DEFAULT_LIBRARY_STATUSES),
  arch: z.literal(true).or(z.literal(false)).catch(false),
})
type StoredFilter = z.output<typeof StoredFilterSchema>

const storage = createUserStorage<StoredFilter>('library-filter', StoredFilterSchema)

export const rememberLibraryFilter = ({
  type,
  product,
  created,
  from,
  to,
  status,
  archived,
}: LibraryFilter) =>
  storage.write({
    kind: type,
    prods: [...product],
    when: created,
    from,
    to,
    st: normalizeStatuses(status),
    arch: archived,
  })

/** Null if nothing is stored. Products that no longer exist are left out. */
export function storedLibraryFilterValue(isKnownProduct: (slug: string) => boolean) {
  const stored = storage.read()
  return (
    stored && {
      type: stored.kind,
      product: stored.prods.filter((slug) => slug === LIBRARY_PRODUCT_NONE || isKnownProduct(slug)),
      created: stored.when,
      from: stored.when === 'custom' ? stored.from : null,
      to: stored.when === 'custom' ? stored.to : null,
      status: stored.st,
      archived: stored.arch,
    }
  )
}
