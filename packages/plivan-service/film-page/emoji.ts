const FAMILY = 'Film Emoji'
/** Covers all weights, because emoji disappear when the browser has to synthesise a bold font. */
const WEIGHTS = '100 900'
const EMOJI = /\p{Extended_Pictographic}|\p{Regional_Indicator}/u

/** Loads an emoji font if a text needs one and the machine has none. Returns whether it did. */
export async function loadEmoji(text: string) {
  if (!EMOJI.test(text) || hasOwnEmoji()) return false
  const face = new FontFace(FAMILY, 'url(emoji.woff2)', { weight: WEIGHTS })
  return face.load().then(
    (loaded) => {
      document.fonts.add(loaded)
      return true
    },
    // A film without emoji is better than no film.
    () => false,
  )
}

const COLOURED = /\p{Emoji_Presentation}|\ufe0f/u
/** In pixels. No text is larger, so the pictures of emoji are never enlarged. */
const DRAWN_SIZE = 160
/** As shares of the font size. */
const HEIGHT = 1.2
const BELOW = 0.25

/**
 * Replaces the emoji of a painted text with small pictures if the machine has no emoji font. The
 * loaded font is too large to be embedded in every frame.
 */
export async function replaceEmoji(painted: Element) {
  if (!(await loadEmoji(painted.textContent ?? ''))) return
  const texts = document.createTreeWalker(painted, NodeFilter.SHOW_TEXT)
  const found: Text[] = []
  while (texts.nextNode()) {
    const { currentNode: text } = texts
    if (text instanceof Text && COLOURED.test(text.data)) found.push(text)
  }
  const characters = new Intl.Segmenter(undefined, { granularity: 'grapheme' })
  for (const text of found) {
    // Text along a curve cannot contain pictures. It looks better without emoji than with empty
    // boxes.
    const isDrawing = text.parentElement instanceof SVGElement
    const parts = Array.from(characters.segment(text.data), ({ segment }) =>
      COLOURED.test(segment) ? (isDrawing ? '' : pictureOf(segment)) : segment,
    )
    text.replaceWith(...parts)
  }
  await Promise.all(Array.from(painted.querySelectorAll('img'), (picture) => picture.decode()))
}

function pictureOf(emoji: string) {
  const font = `${DRAWN_SIZE}px "${FAMILY}"`
  const canvas = document.createElement('canvas')
  const context = canvas.getContext('2d')
  const picture = new Image()
  if (!context) return emoji
  context.font = font
  canvas.width = Math.ceil(context.measureText(emoji).width)
  canvas.height = HEIGHT * DRAWN_SIZE
  // Resizing the canvas resets its font.
  context.font = font
  context.fillText(emoji, 0, (HEIGHT - BELOW) * DRAWN_SIZE)
  picture.src = canvas.toDataURL()
  picture.style.cssText = `all:unset;display:inline-block;height:${HEIGHT}em;vertical-align:-${BELOW}em`
  return picture
}

/** Characters that no font has are drawn in the text colour, but emoji have colours of their own. */
function hasOwnEmoji() {
  const context = new OffscreenCanvas(24, 24).getContext('2d', { willReadFrequently: true })
  if (!context) return true
  context.font = '20px sans-serif'
  context.fillText('😀', 0, 19)
  const { data } = context.getImageData(0, 0, 24, 24)
  return data.some((value, at) => at % 4 === 0 && Math.abs(value - (data[at + 2] ?? 0)) > 40)
}
