interface Size {
  width: number
  height: number
}

export interface Words {
  /** The font size. */
  size: number
  anchor: 'start' | 'middle'
  lines: { text: string; x: number; y: number }[]
  /** The area without words. */
  free: Size & { x: number; y: number }
}

/** The average width of a letter and the height of a line, relative to the font size. */
const LETTER = 0.53
const LINE = 1.06
const SHORT = 8

/** Places the words above the product, or beside it on a wide picture. */
export function placeWords(words: string, { width, height }: Size): Words {
  const isWide = width > height
  const whole = { x: 0, y: 0, width, height }
  const anchor = isWide ? 'start' : 'middle'
  if (!words.trim()) return { size: 0, anchor, lines: [], free: whole }
  const room = width * (isWide ? 0.38 : 0.84)
  const longest = Math.max(6, ...words.split(/\s+/).map((word) => word.length))
  // A price or a name may be larger than a sentence.
  const share = words.length <= SHORT ? 0.2 : 0.125
  const size = Math.min(height * 0.12, width * share, room / (longest * LETTER))
  const texts = wrapped(words, Math.floor(room / (size * LETTER)))
  const block = texts.length * size * LINE
  const top = isWide ? (height - block) / 2 : height * 0.08
  const x = isWide ? width * 0.08 : width / 2
  const lines = texts.map((text, at) => ({ text, x, y: top + size * (0.8 + LINE * at) }))
  const below = top + block
  const free = isWide
    ? { x: width * 0.46, y: 0, width: width * 0.54, height }
    : { x: 0, y: below, width, height: height - below }
  return { size, anchor, lines, free }
}

function wrapped(words: string, letters: number) {
  const lines: string[] = []
  for (const word of words.trim().split(/\s+/)) {
    const line = `${lines.at(-1) ?? ''} ${word}`.trim()
    if (lines.length > 0 && line.length <= letters) lines[lines.length - 1] = line
    else lines.push(word)
  }
  return lines
}
