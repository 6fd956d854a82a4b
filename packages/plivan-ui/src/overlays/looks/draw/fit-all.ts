import { CW, MIN_TEXT } from '../../entry/canvas.ts'

const STEPS = 40
const STEP = 0.94
const SMALLEST = 6

/** Shrinks each marked text until it fits. */
export function fitAll(root: Element) {
  const wasMeasuring = root.classList.contains('measure')
  root.classList.add('measure')
  for (const text of tooWide(root)) fitWidth(text)
  for (const shape of root.querySelectorAll<HTMLElement>('[data-round]')) fitRound(shape)
  if (!wasMeasuring) root.classList.remove('measure')
}

/** Measures all texts together. Measuring them one by one would trigger a page layout for each. */
function tooWide(root: Element) {
  const texts = Array.from(root.querySelectorAll<HTMLElement>('[data-fit]'), (text) => {
    const { width } = text.style
    text.classList.remove('breaks')
    text.style.fontSize = ''
    text.style.width = 'max-content'
    return { text, width }
  })
  const wide = texts.filter(({ text }) => isTooWide(text))
  for (const { text, width } of texts) text.style.width = width
  return wide.map(({ text }) => text)
}

const isTooWide = (text: HTMLElement) => text.scrollWidth > Number(text.dataset['fit'])

/**
 * Shrinks a text until its widest word fits. A word that would become unreadable is broken instead.
 */
function fitWidth(text: HTMLElement) {
  const { width } = text.style
  text.style.width = 'max-content'
  const size = sizeOf(text)
  const least = leastSize(text, Number(text.dataset['fit']))
  text.style.fontSize = `${size}px`
  shrink([text], () => isTooWide(text), least)
  if (isTooWide(text)) {
    text.style.fontSize = ''
    text.classList.add('breaks')
  }
  text.style.width = width
}

/** The smallest letter size that is still readable when the piece is as wide as the video. */
function leastSize(text: HTMLElement, widest: number) {
  text.style.fontSize = `${SMALLEST}px`
  const piece = text.closest<HTMLElement>('.pl')?.offsetWidth ?? CW
  return Math.max(SMALLEST, (MIN_TEXT * Math.max(widest, piece)) / CW)
}

/** Keeps the texts of a round shape inside its rim. */
function fitRound(shape: HTMLElement) {
  const texts = Array.from(shape.querySelectorAll<HTMLElement>('[data-fit]'))
  const radius = Number(shape.dataset['round'])
  shrink(texts, () => texts.some((text) => reachOf(text, shape) > radius), SMALLEST)
}

/** The empty share of a line's height above and below its letters. */
const AROUND_LETTERS = 0.25

/** The distance from the centre of a shape to the outermost letters of a text. */
function reachOf(text: HTMLElement, shape: HTMLElement) {
  const box = shape.getBoundingClientRect()
  const range = document.createRange()
  range.selectNodeContents(text)
  const corners = Array.from(range.getClientRects(), ({ left, right, top, bottom, height }) => {
    const [x, y] = [box.left + box.width / 2, box.top + box.height / 2]
    const air = AROUND_LETTERS * height
    return Math.hypot(Math.max(x - left, right - x), Math.max(y - top, bottom - y) - air)
  })
  // Converts to canvas pixels, because the canvas may be shown at another scale.
  return (Math.max(0, ...corners) * shape.offsetWidth) / box.width
}

function shrink(texts: readonly HTMLElement[], isTooLarge: () => boolean, least: number) {
  for (let step = 0; step < STEPS && isTooLarge(); step += 1) {
    const sizes = texts.map((text) => sizeOf(text) * STEP)
    if (Math.min(...sizes) < least) return
    for (const [at, text] of texts.entries()) text.style.fontSize = `${sizes[at]}px`
  }
}

const sizeOf = (text: Element) => Number.parseFloat(getComputedStyle(text).fontSize)
