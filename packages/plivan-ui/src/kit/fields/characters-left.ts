import { MEDIA_COPY } from '../copy/media-copy.ts'

/** The remaining characters are shown once this share of the limit is used. */
const NEAR = 0.8

/** Says how many characters are left or over the limit. Null until the field is almost full. */
export function charactersLeft(value: string, max: number | undefined) {
  if (max === undefined || value.length < max * NEAR) return null
  const left = max - value.length
  return left < 0 ? MEDIA_COPY.note.over(-left) : MEDIA_COPY.note.left(left)
}
