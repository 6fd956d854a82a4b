import type { LibraryTextCrop } from '@plivan/contract/records/library-text.ts'
import type { Box } from '../../overlays/entry/canvas.ts'
import { safeRect } from '../../overlays/entry/placements.ts'

/**
 * The area for new layers: clear of the app's buttons and inside the crop. If most of the crop lies
 * behind the buttons, it is used whole.
 */
export function landingArea(crop: LibraryTextCrop | null): Box {
  const safe = safeRect('ig_reels')
  if (!crop) return safe
  const x = Math.max(safe.x, crop.x)
  const y = Math.max(safe.y, crop.y)
  const w = Math.min(safe.x + safe.w, crop.x + crop.w) - x
  const h = Math.min(safe.y + safe.h, crop.y + crop.h) - y
  return w > 0 && h >= crop.h / 2 ? { x, y, w, h } : crop
}
