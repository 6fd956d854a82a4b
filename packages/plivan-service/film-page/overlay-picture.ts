import { CH, CW, VIDEO_SCALE } from '@plivan/ui/overlays/canvas.ts'
import { KIT_CSS } from '@plivan/ui/overlays/kit-css.ts'
import {
  drawAt,
  LAYER_CSS,
  type OverlayContent,
  paintDocument,
} from '@plivan/ui/overlays/painting.ts'
import { replaceEmoji } from './emoji.ts'
import { fontFaces } from './font-faces.ts'
import { pictureData } from './own-address.ts'
import { usedCss } from './used-css.ts'

const SHEET = KIT_CSS + LAYER_CSS

/** Parts that are only visible at certain times. They are not drawn while they are hidden. */
const TIMED = '.layer, .cap'

/**
 * Paints overlays as the application's window does, and draws them on a canvas by way of an SVG
 * image. The image contains the painted elements, with every animation paused at the current time.
 */
export async function openOverlay(painted: OverlayContent, duration: number) {
  const stage = document.createElement('div')
  stage.className = 'cv'
  const sheet = document.createElement('style')
  sheet.textContent = SHEET
  const host = document.createElement('div')
  host.attachShadow({ mode: 'open' }).append(sheet, stage)
  document.body.append(host)
  const animations = paintDocument(stage, painted, duration)
  await Promise.all(Array.from(stage.querySelectorAll('img'), inlinePicture))
  await replaceEmoji(stage)
  const motions = markMotions(animations)
  // The embedded fonts make this part long. It is the same for each frame.
  const head = encodeURIComponent(headOf(await ownCss(stage, animations)))

  let clock: string | undefined
  let picture = new Image()

  async function take(newClock: string) {
    picture = new Image()
    // Any other kind of URL would taint the canvas, whose pixels could then no longer be read.
    picture.src = `data:image/svg+xml,${head}${encodeURIComponent(tailOf(stage, newClock))}`
    await picture.decode()
    clock = newClock
  }

  return {
    async draw(context: OffscreenCanvasRenderingContext2D, seconds: number) {
      drawAt(animations, seconds)
      const newClock = clockOf(motions)
      // While nothing moves, the last picture can be reused.
      if (newClock !== clock) await take(newClock)
      context.drawImage(picture, 0, 0, CW, CH)
    },
  }
}

/** An SVG image cannot load other files, so its pictures are embedded. */
async function inlinePicture(picture: HTMLImageElement) {
  picture.src = await pictureData(picture.src)
  await picture.decode()
}

interface Motion {
  animation: Animation
  target: Element
  /** The CSS selector of the element or pseudo-element that moves. */
  owner: string
}

const MARK = 'data-moves'

function markMotions(animations: readonly Animation[]) {
  return animations.flatMap((animation, index): Motion[] => {
    const { effect } = animation
    if (!(effect instanceof KeyframeEffect) || !effect.target) return []
    const { target, pseudoElement } = effect
    if (!target.hasAttribute(MARK)) target.setAttribute(MARK, String(index))
    const owner = `[${MARK}="${target.getAttribute(MARK)}"]${pseudoElement ?? ''}`
    return [{ animation, target, owner }]
  })
}

async function ownCss(stage: Element, animations: readonly Animation[]) {
  const elements = [stage, ...stage.querySelectorAll('*')]
  const families = elements.flatMap((element) =>
    [undefined, '::before', '::after'].map((part) => getComputedStyle(element, part).fontFamily),
  )
  const names = animations.flatMap((animation) =>
    animation instanceof CSSAnimation ? animation.animationName : [],
  )
  const fonts = await fontFaces(families.join())
  return fonts + usedCss(SHEET, elements, new Set(names))
}

/** The CSS that pauses each animation at its current time by setting its delay. */
function clockOf(motions: readonly Motion[]) {
  const delays = new Map<string, string[]>()
  for (const { animation, target, owner } of motions) {
    if (isHidden(target)) continue
    const { delay = 0, endTime = 0 } = animation.effect?.getComputedTiming() ?? {}
    const now = Math.min(Math.max(Number(animation.currentTime), delay - 1), Number(endTime))
    const own = delays.get(owner) ?? []
    delays.set(owner, [...own, `${(delay - now).toFixed(2)}ms`])
  }
  return Array.from(
    delays,
    ([owner, list]) =>
      `${owner}{animation-play-state:paused!important;animation-delay:${list.join()}!important}`,
  ).join('')
}

const isHidden = (element: Element) => {
  const part = element.closest(TIMED)
  return part !== null && getComputedStyle(part).visibility === 'hidden'
}

const XHTML = 'http://www.w3.org/1999/xhtml'
/** Characters that XML cannot contain, not even as entities, and unpaired surrogates. */
// oxlint-disable-next-line no-control-regex
const UNWRITABLE = /[\0-\u0008\v\f\u000e-\u001f\ufffe\uffff\p{Surrogate}]/gu

const headOf = (css: string) =>
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${CW} ${CH}" width="${CW * VIDEO_SCALE}" height="${CH * VIDEO_SCALE}"><foreignObject width="${CW}" height="${CH}"><style xmlns="${XHTML}">${css.replaceAll('&', '&amp;').replaceAll('<', '&lt;')}`

const tailOf = (stage: Element, clock: string) =>
  `${clock}</style>${markupOf(stage)}</foreignObject></svg>`

/** The markup of the stage without its hidden parts. */
function markupOf(stage: Element) {
  const shown = document.importNode(stage, true)
  const parts = stage.querySelectorAll(TIMED)
  for (const [index, copy] of shown.querySelectorAll(TIMED).entries()) {
    const part = parts[index]
    if (part && getComputedStyle(part).visibility === 'hidden') copy.remove()
  }
  return new XMLSerializer().serializeToString(shown).replaceAll(UNWRITABLE, '')
}
