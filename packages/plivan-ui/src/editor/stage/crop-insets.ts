import type { LibraryTextCrop } from '@plivan/contract/records/library-text.ts'
import { CH, CW, VIDEO_SCALE } from '../../overlays/entry/canvas.ts'
import { cropWindow } from '../../overlays/entry/crop-window.ts'

/** How much of the stage a crop cuts off at each side. */
export function cropInsets(crop: LibraryTextCrop | null) {
  const [width, height] = [CW * VIDEO_SCALE, CH * VIDEO_SCALE]
  const kept = cropWindow(crop)
  const share = (part: number, whole: number) => `${(100 * part) / whole}%`
  return {
    top: share(kept.y, height),
    right: share(width - kept.x - kept.w, width),
    bottom: share(height - kept.y - kept.h, height),
    left: share(kept.x, width),
  }
}
