import type { LibraryItem } from '@plivan/contract/records/library.ts'
import type { MetaAd } from '@plivan/contract/records/meta-tree.ts'
import type { Product } from '@plivan/contract/records/product.ts'
import { fx } from '../../lib/figures.ts'
import { DAY } from '../../lib/times.ts'
import { adShortName } from '../engine/card-parts.ts'
import { SUGGESTIONS_COPY } from '../suggestions-copy.ts'
import type { DraftedRecord } from './done-log.ts'
import type { DraftCandidate } from './picks.ts'

const COPY = SUGGESTIONS_COPY.draft

/** How many days a video counts as fresh after it was made or drafted. */
export const RENDER_FRESH_DAYS = 30

type Render = Pick<LibraryItem, 'product' | 'productId' | 'createdAt' | 'kind'>

interface DraftInput {
  ads: readonly MetaAd[]
  /** Returns the slug of the product that an ad sells. */
  productOfAd: (ad: MetaAd) => string | undefined
  products: readonly Product[]
  renders: readonly Render[]
  /**
   * Slugs of products that have results, including ones missing in `renders`. Null means that any
   * product may have some.
   */
  older?: readonly string[] | null
  /** Earlier drafts, including undone ones, so that the same product is not drafted again tomorrow. */
  drafted: readonly Pick<DraftedRecord, 'product' | 'day'>[]
  now: Date
}

export const rendersOf = (
  { slug, name }: Pick<Product, 'slug' | 'name'>,
  renders: readonly Render[],
) =>
  renders.filter(({ product, productId }) =>
    productId ? productId === slug : product === slug || product === name,
  )

/**
 * Picks the product whose ad has the best return, among those without a fresh video. Falls back to
 * a product without any ad.
 */
export function draftCandidate({
  ads,
  productOfAd,
  products,
  renders,
  older = [],
  drafted,
  now,
}: DraftInput): DraftCandidate | undefined {
  const isRecent = (time: string) => now.getTime() - Date.parse(time) < RENDER_FRESH_DAYS * DAY
  const isDrafted = ({ slug }: Product) =>
    drafted.some(({ product, day }) => product === slug && isRecent(day))
  const isFresh = (product: Product) =>
    isDrafted(product) || rendersOf(product, renders).some(({ createdAt }) => isRecent(createdAt))

  const sellers = ads
    .flatMap((ad) => {
      const { spend, purchaseValue } = ad.metrics
      return spend > 0 && purchaseValue > 0 ? [{ ad, roas: purchaseValue / spend }] : []
    })
    .toSorted((a, b) => b.roas - a.roas)
  for (const { ad, roas } of sellers) {
    const slug = productOfAd(ad)
    const product = products.find((one) => one.slug === slug)
    if (!product || isFresh(product)) continue
    const name = adShortName(ad)
    const words = ad === sellers[0]?.ad ? COPY.bestReturn : COPY.sells
    const why = words(name, fx(roas), product.name, RENDER_FRESH_DAYS)
    return { product, ad: name, roas, why }
  }

  const hasAds = (product: Product) =>
    !older ||
    older.includes(product.slug) ||
    rendersOf(product, renders).some(({ kind }) => kind !== 'key_frames')
  const unseen = products.find((product) => !isFresh(product) && !hasAds(product))
  return unseen && { product: unseen, ad: null, roas: null, why: COPY.noCreative(unseen.name) }
}
