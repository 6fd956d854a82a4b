import { TOUR_ANCHORS } from '../../../frame/tour-anchors.ts'
import { useDocumentHidden } from '../../../kit/watch/document-hidden.ts'
import { useReducedMotion } from '../../../lib/reduced-motion.ts'
import { HOME_COPY } from '../../home-copy.ts'
import { useWallColumns, useWallWidth } from './use-wall-columns.ts'
import type { WallAd } from './wall-ads.ts'
import { WallTile } from './wall-tile.tsx'

const NOWHERE = { column: 0, y: 0, height: 0 }

interface InspirationWallProps {
  ads: readonly WallAd[]
  onOpen: (ad: WallAd, button: HTMLButtonElement) => void
  paused?: boolean
}

/** Example ads in columns of equal height. */
export function InspirationWall({ ads, onOpen, paused = false }: InspirationWallProps) {
  const [attach, width] = useWallWidth()
  const { columns, columnWidth, height, places } = useWallColumns(width, ads)
  const still = useReducedMotion()
  const hidden = useDocumentHidden()
  const autoplay = !still && !hidden && !paused
  return (
    <ul
      ref={attach}
      aria-label={HOME_COPY.wall.label}
      data-tour-anchor={TOUR_ANCHORS.homeWall}
      data-columns={columns}
      className="relative animate-fade-in"
      style={{ height }}
    >
      {ads.map((ad, position) => (
        <WallTile
          key={ad.id}
          ad={ad}
          position={position}
          place={places[position] ?? NOWHERE}
          columnWidth={columnWidth}
          autoplay={autoplay}
          onOpen={onOpen}
        />
      ))}
    </ul>
  )
}
