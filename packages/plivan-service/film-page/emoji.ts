const FAMILY = 'Film Emoji'
/** An emoji that the browser must make bold itself disappears. */
const WEIGHTS = '100 900'
const EMOJI = /\p{Extended_Pictographic}|\p{Regional_Indicator}/u

/** Lets a canvas draw the emoji of a text on a machine that has none of its own. */
export async function loadEmoji(text: string) {
  if (!EMOJI.test(text) || hasOwnEmoji()) return
  const face = new FontFace(FAMILY, 'url(emoji.woff2)', { weight: WEIGHTS })
  await face.load().then(
    (loaded) => document.fonts.add(loaded),
    // Then they are missing, and the film is still worth having.
    () => {},
  )
}

/** Letters that no font has are drawn in the ink. An emoji brings its own colours. */
function hasOwnEmoji() {
  const context = new OffscreenCanvas(24, 24).getContext('2d', { willReadFrequently: true })
  if (!context) return true
  context.font = '20px sans-serif'
  context.fillText('😀', 0, 19)
  const { data } = context.getImageData(0, 0, 24, 24)
  return data.some((value, at) => at % 4 === 0 && Math.abs(value - (data[at + 2] ?? 0)) > 40)
}
