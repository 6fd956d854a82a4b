import type { ProductAdRow, ProductAdState } from '@plivan/contract/records/product-ads.ts'
import type { Tone } from '../../kit/look/tones.ts'
import { sanitizeUrl } from '../../kit/media/sanitize-url.ts'
import { productLiveWords } from './product-ad-times.ts'
import { PRODUCT_ADS_COPY as COPY } from './product-ads-copy.ts'

export type AdKind = 'image' | 'video'

export const productAdKey = ({ categoryId, productId }: ProductAdRow) =>
  JSON.stringify([categoryId, productId])

export const productAdHref = ({ link }: ProductAdRow) => sanitizeUrl(link) ?? undefined

const isKnownState = (state: string): state is ProductAdState => state in COPY.states

const TONES: Partial<Record<string, Tone>> = {
  waiting: 'amber',
  making_images: 'blue',
  images_review: 'amber',
  making_videos: 'blue',
  videos_review: 'amber',
  done: 'green',
  failed: 'red',
}

/** The status of a product's ads. */
export const productAdPill = ({ state }: ProductAdRow) => ({
  tone: TONES[state] ?? 'neutral',
  label: isKnownState(state) ? COPY.states[state] : COPY.unknownState,
  working: state === 'making_images' || state === 'making_videos',
})

/** The reason for the status, or the next step. Undefined if the status says enough. */
export function productAdReason({ reason, state, liveAt }: ProductAdRow) {
  if (reason) return reason
  if (state === 'images_review' || state === 'known') return COPY.reasons[state]
  return state === 'waiting' && liveAt === null ? COPY.reasons.seenOnce : undefined
}

/** The ads that we follow for a product, with the percentage that are the shop's own. */
export function productAdFollowed({ followed }: ProductAdRow) {
  const all = followed ? followed.own + followed.competitor : 0
  if (!followed || all === 0) return undefined
  return { ...followed, ownPct: (100 * followed.own) / all }
}

const hasTicket = ({ imageTicketId, videoTicketId }: ProductAdRow) =>
  imageTicketId !== null || videoTicketId !== null

/** How many of a product's pictures or videos are done; undefined if none are expected. */
export function productAdProgress(row: ProductAdRow, kind: AdKind, target: number) {
  const { state, imageTicketId, videoTicketId, imagesDone, videosDone } = row
  const isImage = kind === 'image'
  const done = isImage ? imagesDone : videosDone
  const of = Math.max(target, done)
  if (!hasTicket(row) || of === 0) return undefined
  if (!isImage && videoTicketId === null && done === 0) return undefined
  const isBeside = videoTicketId !== null && videoTicketId !== imageTicketId
  const isAtWork = isImage
    ? state === 'making_images'
    : state === 'making_videos' || (state === 'making_images' && isBeside)
  return { done, of, running: isAtWork && done < of ? 1 : 0 }
}

/** "Home fragrance · 3 hours ago · started by you" */
export function productAdSubline(row: ProductAdRow, now: number, me: string | undefined) {
  const { categoryId, liveAt, state, startedByUserId } = row
  return [
    categoryId,
    liveAt !== null && state !== 'known' && productLiveWords(liveAt, now),
    me !== undefined && startedByUserId === me && COPY.byYou,
  ]
    .filter(Boolean)
    .join(' · ')
}

/** What the operator can do about the ads of a product. */
export function productAdActions(row: ProductAdRow, per: { images: number; videos: number }) {
  const { state, imageTicketId, videoTicketId } = row
  const makesAds = per.images + per.videos > 0
  const tickets = [
    ...(imageTicketId ? [{ ticketId: imageTicketId, kind: 'image' as const }] : []),
    ...(videoTicketId && videoTicketId !== imageTicketId
      ? [{ ticketId: videoTicketId, kind: 'video' as const }]
      : []),
  ]
  return {
    make: makesAds && !hasTicket(row) && (state === 'known' || state === 'waiting'),
    retry: makesAds && state === 'failed',
    open: tickets.length > 0 ? openWord(state) : undefined,
    tickets,
  }
}

function openWord(state: string): 'open' | 'review' | 'answer' {
  if (state === 'images_review' || state === 'videos_review') return 'review'
  return state === 'waiting' ? 'answer' : 'open'
}
