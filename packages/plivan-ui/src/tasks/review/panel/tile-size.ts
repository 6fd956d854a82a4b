import { variantKeyframes } from '@plivan/contract/records/variant.ts'
import { clamp } from '../../../lib/clamp.ts'
import { videoRatio } from '../../../work/results/ticket-media.ts'
import type { PanelCard } from './panel-model.ts'
import { framesCardOf, portraitTile, rowShape } from './row-shape.ts'

/**
 * In square px. All tiles cover the same area, whatever their shape: a square one is 200 px wide, a
 * tall one 150.
 */
const AREA = 200 * 200
/**
 * In px. A narrower tile has no room for its buttons, and a wider one leaves no room for the
 * others.
 */
const WIDTHS = { least: 140, most: 360 }
/** Several key frames need more room than one. In px. */
const BOARD = { width: 220, height: 200 }

type Sized = Pick<PanelCard, 'variant' | 'ticket'>

/** Whether the tile shows several key frames of a video. */
export const isStoryboard = ({ variant }: Sized) =>
  framesCardOf(variant) && variantKeyframes(variant).length > 1

/** The height that all tiles of a row share, in px. */
export function rowHeight(cards: readonly Sized[]) {
  if (rowShape(cards.map(({ variant }) => variant)) === 'square') return Math.sqrt(AREA)
  const videos = cards.filter(({ variant }) => variant.media === 'video')
  return Math.max(
    ...videos.map((card) => {
      const height = Math.round(Math.sqrt(AREA / videoRatio(card.ticket.params)))
      return isStoryboard(card) ? Math.max(height, BOARD.height) : height
    }),
  )
}

/**
 * The width of a tile in px. It is based on the ordered aspect ratio until that of the file is
 * known.
 */
export function tileWidth(card: Sized, height: number, ratio: number | null = null) {
  const { variant, ticket } = card
  if (ratio !== null && !isStoryboard(card)) {
    return clamp(Math.round(height * ratio), WIDTHS.least, WIDTHS.most)
  }
  if (!framesCardOf(variant) && !portraitTile(variant)) {
    return Math.min(height, Math.round(AREA / height))
  }
  const width = Math.round(height * videoRatio(ticket.params))
  return isStoryboard(card) ? Math.max(width, BOARD.width) : width
}
