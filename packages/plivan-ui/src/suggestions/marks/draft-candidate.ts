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

/** A video that was made or drafted in these days is still fresh. */
export const RENDER_FRESH_DAYS = 30

type Render = Pick<LibraryItem, 'product' | 'productId' | 'createdAt' | 'kind'>

interface DraftInput {
  /** The ads with their figures. */
  ads: readonly MetaAd[]
  /** The slug of what an ad sells. */
  productOfAd: (ad: MetaAd) => string | undefined
  products: readonly Product[]
  renders: readonly Render[]
  /** The products of earlier ones, by their slugs. Null: any product may have some. */
  older?: readonly string[] | null
  /** Also what somebody has taken back, who does not want it again tomorrow. */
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

/** The product that sells best and has had no new video for a while, else one without any. */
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
