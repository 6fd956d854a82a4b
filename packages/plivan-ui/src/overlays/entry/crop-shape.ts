import type { LibraryTextCrop } from '@plivan/contract/records/library-text.ts'
import { ASPECT } from './crop.ts'

const NEAR = 0.01
const NEAR_COMMON = 0.02
const COMMON = { '2:3': 2 / 3, '3:4': 3 / 4, '4:3': 4 / 3, '16:9': 16 / 9, '2:1': 2, '1:2': 1 / 2 }

/** The name of a crop's aspect ratio, such as "4:5". An unusual crop gets its exact ratio. */
export function cropAspect(crop: LibraryTextCrop | null) {
  if (!crop) return '9:16'
  if (crop.r !== 'free') return crop.r
  const w = Math.max(1, Math.round(crop.w))
  const h = Math.max(1, Math.round(crop.h))
  const shape = w / h
  const name =
    Object.entries(ASPECT).find(([, ratio]) => Math.abs(shape - ratio) < NEAR) ??
    Object.entries(COMMON).find(([, ratio]) => Math.abs(shape / ratio - 1) < NEAR_COMMON)
  if (name) return name[0]
  const whole = greatestDivisor(w, h)
  return `${w / whole}:${h / whole}`
}

const greatestDivisor = (a: number, b: number): number => (b ? greatestDivisor(b, a % b) : a)
