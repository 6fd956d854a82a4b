import { withoutDeviceName } from '@plivan/contract/device-names.ts'

/**
 * Characters that some file systems refuse, and control characters, including those that change the
 * text direction.
 */
const FILENAME_UNSAFE = /[<>:"/\\|?*\p{Cc}\u202a-\u202e\u2066-\u2069]/gu

const encoder = new TextEncoder()
export const libraryExportBytes = (text: string) => encoder.encode(text).length

/**
 * Turns a text into a file or folder name that every system accepts. A text that is too long is cut
 * between words.
 */
export function libraryExportSegment(text: string, max: number, maxBytes: number) {
  const plain = trimEnds(text.replace(FILENAME_UNSAFE, ' ').replace(/\s+/g, ' '))
  const cut = cutToFit(Array.from(plain), max, maxBytes)
  return withoutDeviceName(cut === null ? plain : trimEnds(cut))
}

const trimEnds = (text: string) => text.replace(/^[\s.]+|[\s.]+$/g, '')

/** Null if the whole text fits. */
function cutToFit(characters: string[], max: number, maxBytes: number) {
  let bytes = 0
  const fitting = characters.findIndex((character, place) => {
    bytes += libraryExportBytes(character)
    return place >= max || bytes > maxBytes
  })
  if (fitting < 0) return null
  const kept = characters.slice(0, fitting)
  const lastBlank = kept.lastIndexOf(' ')
  const endsWithWord = characters[fitting] === ' '
  const words = !endsWithWord && lastBlank > fitting / 2 ? kept.slice(0, lastBlank) : kept
  return words.join('')
}
