import type {
  ProductAdRow,
  ProductAdsCheckAnswer,
  ProductAdsView,
} from '@plivan/contract/records/product-ads.ts'
import { errorCodeOf } from '../../core/analytics/track.ts'
import { checkOutcomeOf } from './product-ads-news.ts'
import type { useProductAdsStore } from './product-ads-store.ts'

type State = ReturnType<typeof useProductAdsStore.getState>

/* The properties of analytics events about this page. */

export const pageViewed = ({ filter, status, view, errorCode }: State) => ({
  tab: filter.tab,
  load_state: status,
  ...(view && {
    all_count: view.counts.all,
    progress_count: view.counts.progress,
    review_count: view.counts.review,
    known_count: view.counts.known,
  }),
  ...(status === 'error' && { error_code: errorCode }),
})

export function checkAnswered(answer: ProductAdsCheckAnswer) {
  const { check, started, waiting, hidden, previousAt, joined } = answer
  const always = { joined, first_check: previousAt === null }
  if (check.error !== null) return { ...always, outcome: 'catalog_down' }
  return {
    ...always,
    outcome: 'answered',
    found_count: started.length + waiting.length,
    started_count: started.length,
    hidden_count: hidden.length,
    catalog_count: check.catalogProducts,
  }
}

export const checkRefused = (failure: unknown) => ({
  outcome: checkOutcomeOf(failure),
  error_code: errorCodeOf(failure),
})

export const makeClicked = (
  { categoryId, productId }: ProductAdRow,
  per: Pick<ProductAdsView, 'images' | 'videos'> | null,
  outcome: { ok: boolean; error_code?: string | undefined },
) => ({
  category_id: categoryId,
  product_id: productId,
  image_count: per?.images,
  video_count: per?.videos,
  ...outcome,
})
