import { track } from '../../core/analytics/track.ts'
import { isAbortError } from '../../core/errors/abort.ts'
import { serverTime } from '../../core/transport/server-clock.ts'
import { toast } from '../../kit/layers/toast.tsx'
import { checkAnswered, checkRefused } from './product-ads-events.ts'
import { checkFailureMessage, type CheckMessage, checkResultMessage } from './product-ads-news.ts'
import { checkProductAds, useProductAdsStore } from './product-ads-store.ts'

/** Long enough to read the names of what was found. */
const PRODUCT_ADS_TOAST_MS = 6000

/** Looks for new products and tells the operator what was found. */
export async function runCheck() {
  if (useProductAdsStore.getState().checking) return
  try {
    const answer = await checkProductAds()
    track('product_ads_checked', checkAnswered(answer))
    const per = useProductAdsStore.getState().view ?? { images: 0, videos: 0 }
    sayCheck(checkResultMessage(answer, per, serverTime()))
  } catch (error) {
    // The operator has signed out during the check.
    if (isAbortError(error)) return
    track('product_ads_checked', checkRefused(error))
    sayCheck(checkFailureMessage(error), error)
  }
}

function sayCheck({ level, title, body }: CheckMessage, error?: unknown) {
  const options = { description: body, duration: PRODUCT_ADS_TOAST_MS }
  if (level === 'success' || level === 'info') toast[level](title, options)
  else toast[level](title, { ...options, source: 'product_ads_check', error })
}
