import type { ProductAdRow, ProductAdState } from '@plivan/contract/records/product-ads.ts'
import type { Store } from '../store/store.ts'
import { openQuestion, type TicketFile } from '../tickets/ticket-file.ts'

export type ProductStanding = 'seen once' | 'live' | 'known' | 'hidden'

/** A product of the marketplace, and the chats that make its ads. */
export interface StoredProductAd {
  id: string
  organizationId: string
  categoryId: string
  productId: string
  title: string
  imageUrl: string | null
  link: string | null
  /** The standing that the last check found. Null before the first check. */
  standing: ProductStanding | null
  /** The standing that the next check will find. Null if it stays the same. */
  next: ProductStanding | null
  /** When a check found the product live. */
  liveAt: string | null
  startedByUserId: string | null
  imageTicketId: string | null
  videoTicketId: string | null
  followed: { own: number; competitor: number } | null
}

/** The state of the marketplace for an organisation that advertises there. */
export interface StoredMarketplace {
  /** The organisation's id. */
  id: string
  lastCheckAt: string | null
  /** Whether the server checks the marketplace automatically. */
  auto: boolean
  downSince: string | null
}

export const productAdId = (organizationId: string, categoryId: string, productId: string) =>
  JSON.stringify([organizationId, categoryId, productId])

const DELETED = 'Its chat was deleted'
const NO_PICTURE = 'No picture was approved to film'

/** The product as the pages see it. Its state is derived from its chats. */
export function rowOf(store: Store, product: StoredProductAd): ProductAdRow {
  const pictures = ticketOf(store, product.imageTicketId)
  const videos = ticketOf(store, product.videoTicketId)
  const { state, reason } = stateOf(product, pictures, videos)
  const { categoryId, productId, title, imageUrl, link, liveAt, startedByUserId, followed } =
    product
  return {
    categoryId,
    productId,
    title,
    imageUrl,
    link,
    state,
    reason,
    liveAt,
    startedByUserId,
    imagesDone: madeIn(pictures, 'images'),
    videosDone: madeIn(videos, 'video'),
    imageTicketId: pictures?.id ?? null,
    videoTicketId: videos?.id ?? null,
    followed,
  }
}

const ticketOf = (store: Store, id: string | null) =>
  id === null ? undefined : store.get('tickets', id)

interface Standing {
  state: ProductAdState
  reason: string | null
}

function stateOf(
  { standing, imageTicketId, videoTicketId }: StoredProductAd,
  pictures: TicketFile | undefined,
  videos: TicketFile | undefined,
): Standing {
  const at = (state: ProductAdState, reason: string | null = null) => ({ state, reason })
  if (videoTicketId !== null) {
    return videos
      ? at(...whileWorking(videos, 'making_videos', 'videos_review'))
      : at('failed', DELETED)
  }
  if (imageTicketId !== null) {
    if (!pictures) return at('failed', DELETED)
    if (pictures.execution.status === 'done') {
      return hasApproved(pictures) ? at('making_videos') : at('failed', NO_PICTURE)
    }
    return at(...whileWorking(pictures, 'making_images', 'images_review'))
  }
  if (standing === 'known' || standing === 'hidden') return at(standing)
  return at('waiting')
}

function whileWorking(
  chat: TicketFile,
  making: ProductAdState,
  review: ProductAdState,
): [ProductAdState, string | null] {
  const { status, error } = chat.execution
  if (openQuestion(chat)) return ['waiting', 'Its chat waits for your answer']
  if (status === 'waiting_review') return [review, null]
  if (status === 'done') return ['done', null]
  if (status === 'failed') return ['failed', error]
  return status === 'cancelled' ? ['failed', 'Somebody paused it'] : [making, null]
}

export const hasApproved = ({ variants }: TicketFile) =>
  variants.some(({ status }) => status === 'approved')

const madeIn = (file: TicketFile | undefined, step: 'images' | 'video') =>
  file?.variants.filter(
    (variant) =>
      variant.step === step && (variant.status === 'pending' || variant.status === 'approved'),
  ).length ?? 0
