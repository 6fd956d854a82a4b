import type {
  ProductAdRow,
  ProductAdsCheckAnswer,
  ProductAdsView,
} from '@plivan/contract/records/product-ads.ts'
import { errorMessage, isPlivanApiError } from '../../core/errors/api-error.ts'
import { MINUTE } from '../../lib/times.ts'
import { agoSentence, sinceWords, spanWords } from './product-ad-times.ts'
import { PRODUCT_ADS_COPY } from './product-ads-copy.ts'

const { notices: NOTICES, checked: COPY } = PRODUCT_ADS_COPY

/** The maximum number of products that a message names. */
const PRODUCT_ADS_NAMED_MAX = 3

/** The problems that keep ads from being made, most urgent first. */
export function productAdsNotices(view: ProductAdsView, now: number) {
  const { ownerProblem, catalogDown, auto, counts } = view
  return [
    ownerProblem !== null && {
      kind: 'owner',
      tone: 'amber' as const,
      icon: 'alert' as const,
      title: NOTICES.owner.title(ownerProblem),
      body: NOTICES.owner.body,
    },
    catalogDown !== null && {
      kind: 'catalog',
      tone: 'red' as const,
      icon: 'alert' as const,
      title: NOTICES.catalog.title(sinceWords(catalogDown.since, now)),
      body: NOTICES.catalog.body,
    },
    !auto && {
      kind: 'auto_off',
      tone: 'neutral' as const,
      icon: 'clock' as const,
      ...NOTICES.autoOff,
    },
    counts.all > 0 &&
      counts.known === counts.all && {
        kind: 'first_day',
        tone: 'neutral' as const,
        icon: 'info' as const,
        title: NOTICES.firstDay.title,
        body: NOTICES.firstDay.body(counts.known),
      },
  ].filter((notice) => notice !== false)
}

/** Facts about the last check and the next one. */
export function productAdsStrip(view: ProductAdsView, now: number) {
  const { lastCheck, intervalMs, catalogDown, auto } = view
  if (!lastCheck) return { lastCheck: null, next: null, catalogProducts: null, auto }
  const past = Math.max(now - Date.parse(lastCheck.at), 0)
  const left = intervalMs - past
  // While the marketplace does not answer, the next check cannot be predicted from the last
  // successful one.
  const isKnown = catalogDown === null && left >= MINUTE
  return {
    lastCheck: agoSentence(lastCheck.at, now),
    next: isKnown ? spanWords(left + MINUTE - 1) : null,
    catalogProducts: lastCheck.catalogProducts,
    auto,
  }
}

export interface CheckMessage {
  level: 'success' | 'info' | 'warning' | 'error'
  title: string
  body?: string
}

function productNamesOf(rows: readonly ProductAdRow[]) {
  const named = rows.slice(0, PRODUCT_ADS_NAMED_MAX).map(({ title }) => title)
  return PRODUCT_ADS_COPY.names(named, rows.length - named.length)
}

/** Reports the most important result of a check. */
export function checkResultMessage(
  { check, started, waiting, hidden, previousAt }: ProductAdsCheckAnswer,
  per: { images: number; videos: number },
  now: number,
): CheckMessage {
  const notStarted = waiting.filter(({ liveAt }) => liveAt !== null).length
  const seenOnce = waiting.filter(({ liveAt }) => liveAt === null)
  if (check.error !== null) {
    return { level: 'error', title: COPY.catalog, body: COPY.catalogNext }
  }
  if (started.length > 0) {
    const body = [
      COPY.making(started.length, started.length * (per.images + per.videos)),
      started.length > PRODUCT_ADS_NAMED_MAX && COPY.queue,
      seenOnce.length > 0 && COPY.alsoSeenOnce(seenOnce.length),
    ]
    const title = COPY.found(started.length, productNamesOf(started))
    return { level: 'success', title, body: body.filter(Boolean).join(' ') }
  }
  if (notStarted > 0) {
    return { level: 'warning', title: COPY.notStarted(notStarted), body: COPY.notStartedHint }
  }
  if (seenOnce.length > 0) {
    const title = COPY.seenOnce(productNamesOf(seenOnce))
    return { level: 'info', title, body: COPY.seenOnceNext(seenOnce.length) }
  }
  if (hidden.length > 0) {
    return {
      level: 'info',
      title: COPY.hidden(hidden.length),
      body: COPY.hiddenNext(hidden.length),
    }
  }
  if (previousAt === null) {
    return { level: 'info', title: COPY.first(check.catalogProducts), body: COPY.firstNext }
  }
  return { level: 'info', title: COPY.nothing(agoSentence(previousAt, now)) }
}

/** Whether the account no longer has this page. */
export const pageGone = (failure: unknown) =>
  isPlivanApiError(failure) && (failure.status === 403 || failure.status === 404)

const checkBusy = (failure: unknown) => isPlivanApiError(failure) && failure.code === 'CONFLICT'

export const checkOutcomeOf = (failure: unknown) => {
  if (pageGone(failure)) return 'gone'
  return checkBusy(failure) ? 'busy' : 'failed'
}

export function checkFailureMessage(failure: unknown): CheckMessage {
  const outcome = checkOutcomeOf(failure)
  if (outcome === 'busy') return { level: 'info', title: COPY.busy, body: COPY.busyNext }
  const fallback = outcome === 'gone' ? COPY.off : COPY.failed
  return { level: 'error', title: errorMessage(failure, fallback) }
}
