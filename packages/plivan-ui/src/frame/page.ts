import type { FeatureSwitches } from '../core/feature-later.ts'
import type { IconName } from '../kit/look/icon.tsx'
import type { LazyPart } from './lazy-part.tsx'

/** A part of the window, its addresses, and the accounts that see it. */
export interface PagePlace {
  /** Address patterns. Analytics events contain these, and so never the id of a record. */
  addresses: readonly string[]
  part: LazyPart
  /** The accounts that see it; every account unless given. */
  only?: 'company' | 'productAds'
}

/** Everything that the window knows about a page. The table of pages is in `shell/pages.ts`. */
export interface Page extends PagePlace {
  /** Also the key of its rail item and of the count beside it. */
  id: string
  title: string
  icon: IconName
  /** Where links to the page lead; the first of its addresses unless given. */
  to?: string
  /** Addresses at which something opens over the page. The page beneath does not scroll. */
  over?: readonly string[]
  /** Earlier addresses, and where they lead now. A function is given the ids of the address. */
  formerly?: Readonly<Record<string, string | ((...ids: [string, string, string]) => string)>>
  /** What the page draws inside itself, such as the sections of the settings. */
  sections?: readonly PagePlace[]
  rail?: PageRail
  search?: PageSearch
  /** What the search says until the page's feature opens. */
  soon?: { feature: keyof FeatureSwitches; text: string }
  /** What differs for accounts that make nothing but ads. */
  onAds?: { title?: string; icon?: IconName; search?: Partial<PageSearch> }
}

interface PageRail {
  /** The tooltip; the page's title unless given. */
  title?: string
  countTitle?: string
  /** Places the item below the areas, where it stays in sight while they scroll. */
  atFoot?: true
}

interface PageSearch {
  /** Its place among the pages. An empty search suggests the first four. */
  place: number
  /** The page's title unless given. */
  title?: string
  text: string
  /** Further words that the search matches; never shown. */
  keys: string
}
