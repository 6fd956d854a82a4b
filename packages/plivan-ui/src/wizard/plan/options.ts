import type { CreativeKind } from './draft.ts'

/** The service writes scripts for at most eight videos at once. */
export const MIN_COUNT = 1
export const MAX_COUNT = 8

/**
 * How many of each type a new plan has. The service picks a replacement for each type that is not
 * offered for the product.
 */
export const PLIVAN_DEFAULTS: Record<CreativeKind, Readonly<Record<string, number>>> = {
  video: { 'ai-pick': 1, 'gift-reaction': 1, macro: 1, 'in-use': 1 },
  image: { studio: 1, room: 1, close: 1, gift: 1 },
}

/** Each id is the length in minutes and seconds. */
export const CREATIVE_LENGTHS = [
  { id: '0:15', desc: 'quick', available: true },
  { id: '0:30', desc: 'a story', available: true },
  { id: '1:00', desc: 'long', available: false },
] as const
export const DEFAULT_LENGTH = '0:15'

export const CREATIVE_LAYOUTS = [
  { id: '9:16', label: 'Tall', desc: 'Reels' },
  { id: '4:5', label: 'Portrait', desc: 'Feed' },
  { id: '1:1', label: 'Square', desc: 'Shop' },
  { id: '16:9', label: 'Wide', desc: 'Web' },
] as const

export const defaultLayout = (kind: CreativeKind) => (kind === 'video' ? '9:16' : '4:5')

export const CREATIVE_RESOLUTIONS = ['720p', '1080p'] as const
export const DEFAULT_RESOLUTION = '1080p'

export const CREATIVE_THEMES = [
  { id: 'xmas', name: 'Christmas' },
  { id: 'black-friday', name: 'Black Friday' },
  { id: 'valentines', name: 'Valentine’s Day' },
  { id: 'mothers', name: 'Mother’s Day' },
  { id: 'halloween', name: 'Halloween' },
  { id: 'trend', name: 'Trending now' },
] as const

export const layoutOf = (id: string) => CREATIVE_LAYOUTS.find((layout) => layout.id === id)

/** "1:30" is 90. */
export function lengthSeconds(id: string) {
  const [minutes = 0, seconds = 0] = id.split(':').map(Number)
  return 60 * minutes + seconds
}

/** The pace of a calm voice. */
const WORDS_PER_SECOND = 2.3

export const wordsThatFit = (length: string) => Math.floor(lengthSeconds(length) * WORDS_PER_SECOND)

export const spokenSeconds = (text: string) => {
  const words = text.split(/\s+/).filter((word) => /[\p{L}\p{N}]/u.test(word))
  return Math.round(words.length / WORDS_PER_SECOND)
}
