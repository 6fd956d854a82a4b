import type { JsonObject } from '@plivan/contract/records/shared.ts'
import type { Ticket } from '@plivan/contract/records/ticket.ts'
import type { Media } from '@plivan/contract/records/variant.ts'
import { isStateObject } from '../../core/slots/state-object.ts'
import { DEFAULT_TILE_RATIO } from '../../kit/tiles/tile-ratio.ts'

/** What a ticket makes, according to its order, its results or its title. Null if unknown. */
export function ticketMediaOf(ticket: Pick<Ticket, 'params' | 'variants' | 'title'>): Media | null {
  return namedMedia(ticket) ?? mediaOfWords(ticket.title)
}

/** What a ticket makes, according to its order and results only. */
export function namedMedia({ params, variants }: Pick<Ticket, 'params' | 'variants'>) {
  const { media } = params
  if (media === 'video' || media === 'image') return media
  if (variants.some((variant) => variant.media === 'video')) return 'video'
  return variants.length > 0 ? 'image' : null
}

/** Looks for a video first: a picture that is named beside it may be what the video is made from. */
export function mediaOfWords(words: string): Media | null {
  if (/\b(?:videos?|clips?|reels?)\b/i.test(words)) return 'video'
  return /\b(?:images?|pictures?|photos?|banners?)\b/i.test(words) ? 'image' : null
}

export function videoSeconds(params: JsonObject) {
  const seconds = videoOrder(params).duration_sec
  return typeof seconds === 'number' && seconds > 0 ? seconds : null
}

/** Width to height, such as "9:16". */
export function videoAspect(params: JsonObject) {
  const { aspect } = videoOrder(params)
  return typeof aspect === 'string' ? aspect.trim() || null : null
}

/** The aspect ratio as a number. Videos are tall unless their order says otherwise. */
export function videoRatio(params: JsonObject) {
  const [width, height] = (videoAspect(params) ?? '').split(':').map(Number)
  return width && height ? width / height : DEFAULT_TILE_RATIO.video
}

const videoOrder = ({ video }: JsonObject): JsonObject => (isStateObject(video) ? video : {})
