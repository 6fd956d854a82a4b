import { RenderTile } from '../../../library/entry/render-tile.tsx'
import type { MissionCreative } from './mission-creatives.ts'

/** The chosen creative, large enough to recognise. */
export const CreativePreview = ({ creative }: { creative: MissionCreative }) => (
  <div className="flex h-53 max-w-full shrink-0 overflow-hidden rounded-md">
    <RenderTile item={creative.item} />
  </div>
)
