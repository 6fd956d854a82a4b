import { MEDIA_COPY } from '../copy/media-copy.ts'

/** From here on the last fifth of a field is being used. */
const NEAR = 0.8

/** Tells how much still fits into a field that is almost full. Before, it is null. */
export function charactersLeft(value: string, max: number | undefined) {
  if (max === undefined || value.length < max * NEAR) return null
  const left = max - value.length
  return left < 0 ? MEDIA_COPY.note.over(-left) : MEDIA_COPY.note.left(left)
}
