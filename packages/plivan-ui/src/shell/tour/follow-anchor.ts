import {
  type Box,
  boxOf,
  CARD_FALLBACK_HEIGHT,
  type CardPosition,
  cardPosition,
  fallbackBox,
  laidOutBox,
  scrollAdjust,
  scrollerOf,
  spotBox,
  viewport,
} from './tour-placement.ts'
import { type ResolvedStep, resolveStep, type TourStep } from './tour-steps.ts'

/** How long a step waits for its element to appear. */
const ANCHOR_WAIT_MS = 3000
/** How long an element on a newly opened page must stay still before the step is shown. */
const ANCHOR_REST_MS = 150

/** What a step currently shows, and where. */
export interface Sight {
  resolved: ResolvedStep
  spot: Box
  card: CardPosition
  anchorFound: boolean
}

interface Following {
  step: TourStep
  /** True if the page has just opened. Its elements are then shown only once they stay still. */
  opening: boolean
  /** Undefined until the card is laid out. */
  cardHeight: () => number | undefined
  onSight: (sight: Sight) => void
}

/**
 * Keeps the spot on the step's element until the returned function is called. Checks the element's
 * position in every frame, because a page moves for many reasons: it loads, scrolls or is resized.
 */
export function followAnchor({ step, opening, cardHeight, onSight }: Following) {
  const begunAt = performance.now()
  let last = ''
  let restsSince = begunAt
  let lastAnchor = ''
  let frame = requestAnimationFrame(look)

  function look(now: number) {
    frame = requestAnimationFrame(look)
    const resolved = resolveStep(step)
    const anchor = anchorBox(resolved.selector)
    if (JSON.stringify(anchor) !== lastAnchor) restsSince = now
    lastAnchor = JSON.stringify(anchor)
    const isPatient = now - begunAt < ANCHOR_WAIT_MS
    const isWaiting = !anchor || (opening && now - restsSince < ANCHOR_REST_MS)
    if (last === '' && isPatient && isWaiting) return

    const sight = sightOf(resolved, anchor, step, cardHeight() || CARD_FALLBACK_HEIGHT)
    const seen = JSON.stringify(sight)
    if (seen === last) return
    last = seen
    onSight(sight)
  }
  return () => cancelAnimationFrame(frame)
}

function sightOf(
  resolved: ResolvedStep,
  anchor: Box | undefined,
  { place }: TourStep,
  cardHeight: number,
): Sight {
  const { width, height } = viewport()
  const box = anchor ?? fallbackBox(width, height)
  return {
    resolved,
    spot: anchor ? insideWindow(spotBox(anchor), width, height) : box,
    card: cardPosition(box, place, cardHeight, width, height),
    anchorFound: anchor !== undefined,
  }
}

/** Scrolls the element into view, because the operator cannot scroll during the tour. */
function anchorBox(selector: string) {
  const element = document.querySelector(selector)
  if (!element || !laidOutBox(element)) return undefined
  const scroller = scrollerOf(element)
  scroller?.scrollBy({ top: scrollAdjust(boxOf(element), boxOf(scroller)), behavior: 'instant' })
  return laidOutBox(element)
}

/** The space for the spot's ring at the edge of the window. */
const RING_PX = 2

/**
 * Keeps the spot inside the window, because an element may be taller than the window or touch its
 * edge.
 */
function insideWindow({ l, t, w, h }: Box, width: number, height: number): Box {
  const left = Math.max(RING_PX, l)
  const top = Math.max(RING_PX, t)
  return {
    l: left,
    t: top,
    w: Math.min(l + w, width - RING_PX) - left,
    h: Math.min(t + h, height - RING_PX) - top,
  }
}
