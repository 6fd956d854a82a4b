import { useEffect, useEffectEvent, useRef } from 'react'
import { useLocation, useNavigate } from 'react-router'
import { useProductsStore } from '../../brands/entry/products-store.ts'
import { track } from '../../core/analytics/track.ts'
import type { Creators } from './creators.ts'
import { libraryFilterChanged, libraryFilterNameOf } from './filter-event.ts'
import {
  hasLibraryFilterParams,
  type LibraryFilter,
  parseLibraryFilter,
  writeLibraryFilter,
} from './library-filter.ts'
import { rememberLibraryFilter, storedLibraryFilterValue } from './stored-filter.ts'

type Patch = Partial<LibraryFilter>

/**
 * The filter of the Library page, which is stored in its address. If the address has none, the
 * filter of the last visit applies. `rememberedCreators` is the member's stored choice, null until
 * it is known.
 */
export function useLibraryFilter(rememberedCreators: Creators | null) {
  const { pathname, search, hash, state } = useLocation()
  const navigate = useNavigate()
  /** The newest query, so that several changes before the next React render build on each other. */
  const latest = useRef(search)
  useEffect(() => {
    latest.current = search
  }, [search])
  const isTouched = useRef(false)

  /** Returns the new filter, or null if the address stays the same. */
  function commit(patch: Patch) {
    const params = new URLSearchParams(latest.current)
    const next = { ...parseLibraryFilter(params), ...patch }
    const query = writeLibraryFilter(params, next).toString()
    if (query === params.toString()) return null
    latest.current = query
    void navigate({ pathname, search: query, hash }, { replace: true, state })
    return next
  }

  /**
   * The creators in the address if they came from the stored choice, not from the operator or a
   * link.
   */
  const joined = useRef<string>(undefined)

  function update(patch: Patch) {
    isTouched.current = true
    if (patch.createdBy !== undefined) joined.current = undefined
    const next = commit(patch)
    if (!next) return
    rememberLibraryFilter(next)
    const name = libraryFilterNameOf(patch)
    const createdBy = next.createdBy ?? rememberedCreators
    if (name) track('library_filter_changed', libraryFilterChanged(name, { ...next, createdBy }))
  }

  // Restores the filter of the last visit, unless the address already contains one.
  const isRestoring = useRef(false)
  const isCatalogueKnown = useProductsStore(({ status }) => status === 'ready')
  const restore = useEffectEvent(() => {
    const isOpening = !isRestoring.current
    if (isTouched.current) return
    if (isOpening && hasLibraryFilterParams(new URLSearchParams(search))) {
      isTouched.current = true
      rememberLibraryFilter(parseLibraryFilter(new URLSearchParams(search)))
      return
    }
    isRestoring.current = true
    const { real } = useProductsStore.getState()
    const stored = storedLibraryFilterValue((slug) => real.some((product) => product.slug === slug))
    if (stored) commit(stored)
  })
  useEffect(() => restore(), [isCatalogueKnown])

  // The stored choice of creators is handled separately: it is added to the other filters in the
  // address.
  const filter = parseLibraryFilter(new URLSearchParams(search))
  const asked = filter.createdBy?.join()
  const remembered = rememberedCreators?.join()
  const joinCreators = useEffectEvent(() => {
    if (remembered === undefined || (asked !== undefined && asked !== joined.current)) return
    joined.current = remembered || undefined
    commit({ createdBy: remembered ? rememberedCreators : null })
  })
  useEffect(() => joinCreators(), [remembered, asked])

  return {
    filter,
    update,
    /**
     * Includes changes that React has not rendered yet, such as a search that was committed by the
     * click on a button.
     */
    latest: () => parseLibraryFilter(new URLSearchParams(latest.current)),
  }
}
