import type { TicketSummary } from '@plivan/contract/records/ticket.ts'
import { earlierVersion, type Variant, variantKeyframes } from '@plivan/contract/records/variant.ts'
import type { AccountData } from '../../core/store/plivan-state.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { VIDEO_LAST_GATE } from '../constants.ts'
import { jobProductName } from '../jobs/job-title.ts'
import { rememberLast } from '../jobs/remember-last.ts'
import {
  makingCards,
  type MakingSet,
  makingSets,
  newestFirst,
  runStartedAt,
} from './making-sets.ts'
import { videoAspect, videoSeconds } from './ticket-media.ts'
import { resultsToReview } from './to-review.ts'

interface ReviewItem {
  variantId: string
  ticketId: string
  remoteId: string | null
  number: number
  name: string
  /** The version in use, which may not be the newest. */
  version: number
  url: string | null
}

export type ReviewPicture = ReviewItem

export interface ReviewVideo extends ReviewItem {
  poster: string | null
  /** The number of key frames. */
  frames: number
  seconds: number | null
  aspect: string | null
  product: string | null
  step: string
  at: string
}

/** Everything that waits for the operator's review, the newest first. */
export interface ReviewQueue {
  videos: ReviewVideo[]
  pictures: ReviewPicture[]
  /** The runs with videos that wait for a review, at any step. */
  sets: MakingSet[]
  /** The runs that wait at their key frames, and one card for each frame to approve. */
  frameSets: MakingSet[]
  frameCards: MakingSet[]
  videoIds: ReadonlySet<string>
  pictureKeys: ReadonlySet<string>
}

export function reviewQueue(
  tickets: AccountData['tickets'] | readonly TicketSummary[],
): ReviewQueue {
  const waiting = Object.values(tickets)
    .filter(
      ({ archivedAt, execution }) => archivedAt === null && execution.status === 'waiting_review',
    )
    .sort((a, b) => newestFirst(runStartedAt(a), runStartedAt(b)))
  const atVideos = waiting.filter(isAtVideoGate)
  const others = waiting.filter((ticket) => !isAtVideoGate(ticket))
  const videos = atVideos.flatMap((ticket) =>
    resultsToReview(ticket).map((variant) => videoOf(ticket, variant)),
  )
  // Key frames are not in this list, because each has a frame card.
  const pictures = others.flatMap((ticket) =>
    resultsToReview(ticket).map((variant) => itemOf(ticket, variant)),
  )
  const sets = makingSets(waiting)
  const frameSets = sets.filter(({ stop }) => stop === 'frames')
  return {
    videos,
    pictures,
    sets,
    frameSets,
    frameCards: frameSets.flatMap(makingCards),
    videoIds: new Set(videos.map(({ variantId }) => variantId)),
    pictureKeys: new Set(
      pictures.flatMap(({ remoteId, variantId }) =>
        remoteId === null ? [] : pictureKey(remoteId, variantId),
      ),
    ),
  }
}

/** The review queue, shared by all views of the window. */
export const useReviewQueue = () => sharedQueue(usePlivan(({ tickets }) => tickets))
const sharedQueue = rememberLast((tickets: AccountData['tickets']) => reviewQueue(tickets))

const isAtVideoGate = ({ execution }: TicketSummary) => execution.gate === VIDEO_LAST_GATE

/** The Library looks up by this key whether an item still waits for its review. */
export const pictureKey = (remoteId: string, variantId: string) => `${remoteId} ${variantId}`

function itemOf(ticket: TicketSummary, variant: Variant): ReviewItem {
  const used = earlierVersion(variant, variant.inUse) ?? variant
  return {
    variantId: variant.id,
    ticketId: ticket.id,
    remoteId: ticket.remoteId,
    number: ticket.number,
    name: variant.name,
    version: used.version,
    url: used.url,
  }
}

export function videoOf(ticket: TicketSummary, variant: Variant): ReviewVideo {
  const frames = variantKeyframes(variant)
  return {
    ...itemOf(ticket, variant),
    poster: variant.keyframeUrl || (frames[0]?.url ?? null),
    frames: frames.length,
    seconds: videoSeconds(ticket.params),
    aspect: videoAspect(ticket.params),
    product: jobProductName(ticket.title),
    step: ticket.execution.gate ?? VIDEO_LAST_GATE,
    at: variant.updatedAt || variant.createdAt,
  }
}

export function reviewCounts({ videos, pictures, frameSets, frameCards }: ReviewQueue) {
  const toReview = videos.length + pictures.length
  return {
    videos: videos.length,
    images: pictures.length,
    frameSets: frameSets.length,
    frameCards: frameCards.length,
    toReview,
    toApprove: frameSets.length,
    /** The number of waiting items that the Library shows. */
    library: toReview + frameCards.length,
  }
}
