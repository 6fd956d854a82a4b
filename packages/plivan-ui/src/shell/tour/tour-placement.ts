/** A rectangle in window pixels. */
export interface Box {
  l: number
  t: number
  w: number
  h: number
}

export type Place = 'right' | 'left' | 'bottom' | 'top'

export interface CardPosition {
  x: number
  y: number
  /** The side of the spot on which the card is shown. */
  place: Place
}

/** The margin between the highlighted element and the edge of the spot. */
const SPOT_PAD = 8
export const CARD_WIDTH = 340
/** The distance between the spot and the card. */
const CARD_GAP = 16
/** The height assumed until the card is measured. */
export const CARD_FALLBACK_HEIGHT = 180
const EDGE_MARGIN = 12
/**
 * The chapter bar is at the bottom of the window, so the card keeps a larger distance from that
 * edge.
 */
const BOTTOM_MARGIN = 80
const BAR_ROOM = 70
const FALLBACK_SIZE = { w: 320, h: 120 }
const PLACE_ORDER: readonly Place[] = ['right', 'left', 'bottom', 'top']

const REACH = SPOT_PAD + CARD_GAP

export const viewport = () => ({ width: innerWidth, height: innerHeight })

export function boxOf(element: Element): Box {
  const { left, top, width, height } = element.getBoundingClientRect()
  return { l: left, t: top, w: width, h: height }
}

/** Undefined if the element is not laid out. */
export function laidOutBox(element: Element) {
  const box = boxOf(element)
  return box.w === 0 && box.h === 0 ? undefined : box
}

/**
 * The nearest scroll container of an element. The page's main area counts even if it does not need
 * to scroll.
 */
export function scrollerOf(element: Element) {
  for (let around = element.parentElement; around; around = around.parentElement) {
    if (around.tagName === 'MAIN') return around
    const scrolls = ['auto', 'scroll'].includes(getComputedStyle(around).overflowY)
    if (scrolls && around.scrollHeight > around.clientHeight) return around
  }
}

/** A box in the middle of the window, used if the element is missing. */
export const fallbackBox = (width: number, height: number): Box => ({
  l: (width - FALLBACK_SIZE.w) / 2,
  t: (height - FALLBACK_SIZE.h) / 2,
  ...FALLBACK_SIZE,
})

export const startBox = (width: number, height: number): Box => ({
  l: width / 2,
  t: height / 2,
  w: 0,
  h: 0,
})

export const spotBox = ({ l, t, w, h }: Box): Box => ({
  l: l - SPOT_PAD,
  t: t - SPOT_PAD,
  w: w + 2 * SPOT_PAD,
  h: h + 2 * SPOT_PAD,
})

function placeFits(
  { l, t, w, h }: Box,
  place: Place,
  cardHeight: number,
  width: number,
  height: number,
) {
  const fits = {
    right: l + w + REACH + CARD_WIDTH < width,
    left: l - REACH - CARD_WIDTH > 0,
    bottom: t + h + REACH + cardHeight < height - BAR_ROOM,
    top: t - REACH - cardHeight > 0,
  }
  return fits[place]
}

const resolvePlace = (
  anchor: Box,
  wanted: Place,
  cardHeight: number,
  width: number,
  height: number,
) =>
  [wanted, ...PLACE_ORDER].find((place) => placeFits(anchor, place, cardHeight, width, height)) ??
  'bottom'

export function cardPosition(
  anchor: Box,
  wanted: Place,
  cardHeight: number,
  width: number,
  height: number,
): CardPosition {
  const place = resolvePlace(anchor, wanted, cardHeight, width, height)
  const { l, t, w, h } = anchor
  const beside = {
    right: { x: l + w + REACH, y: t - SPOT_PAD },
    left: { x: l - REACH - CARD_WIDTH, y: t - SPOT_PAD },
    bottom: { x: l - SPOT_PAD, y: t + h + REACH },
    top: { x: l - SPOT_PAD, y: t - REACH - cardHeight },
  }
  const { x, y } = beside[place]
  return {
    x: Math.max(EDGE_MARGIN, Math.min(x, width - CARD_WIDTH - EDGE_MARGIN)),
    y: Math.max(EDGE_MARGIN, Math.min(y, height - cardHeight - BOTTOM_MARGIN)),
    place,
  }
}

/** How far to scroll to bring the anchor into view. */
export function scrollAdjust(anchor: Box, main: Box) {
  const isAbove = anchor.t < main.t + 12
  const isBelow = anchor.t + anchor.h > main.t + main.h - 12
  if (!isAbove && !isBelow) return 0
  const shown = Math.min(anchor.h, main.h - 32)
  return anchor.t - main.t - Math.max(16, (main.h - shown) / 2)
}

export const px = (value: number) => `${Math.round(value * 100) / 100}px`
