import type { FeatureSwitches } from '../core/feature-later.ts'
import type { IconName } from '../kit/look/icon.tsx'
import type { LazyPart } from './lazy-part.tsx'

/** A part of the window, its addresses, and the accounts that see it. */
export interface PagePlace {
  /**
   * Address patterns. Analytics events contain the pattern instead of the address, and so never the
   * id of a record.
   */
  addresses: readonly string[]
  part: LazyPart
  /** The accounts that see it. Defaults to all accounts. */
  only?: 'company' | 'productAds'
}

/** The definition of a page. The table of pages is in `shell/pages.ts`. */
export interface Page extends PagePlace {
  /** Also the key of its rail item and of the count next to it. */
  id: string
  title: string
  icon: IconName
  /** Where links to the page lead. Defaults to the first of its addresses. */
  to?: string
  /** Addresses at which something opens over the page. The page beneath does not scroll. */
  over?: readonly string[]
  /** Old addresses and their redirect targets. A function receives the ids in the address. */
  formerly?: Readonly<Record<string, string | ((...ids: [string, string, string]) => string)>>
  /** Parts that are rendered inside the page, such as the sections of the settings. */
  sections?: readonly PagePlace[]
  rail?: PageRail
  search?: PageSearch
  /** What the search shows until the page's feature is available. */
  soon?: { feature: keyof FeatureSwitches; text: string }
  /** Overrides for accounts that only make ads. */
  onAds?: { title?: string; icon?: IconName; search?: Partial<PageSearch> }
}

interface PageRail {
  /** The tooltip. Defaults to the page's title. */
  title?: string
  countTitle?: string
  /** Places the item below the areas, where it stays visible while they scroll. */
  atFoot?: true
}

interface PageSearch {
  /** Its position among the pages. An empty search suggests the first four. */
  place: number
  /** Defaults to the page's title. */
  title?: string
  text: string
  /** Further words that the search matches; never shown. */
  keys: string
}
