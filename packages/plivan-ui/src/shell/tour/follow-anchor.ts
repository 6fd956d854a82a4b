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

/** How long a step waits for its part of the page. */
const ANCHOR_WAIT_MS = 3000
/** A page that has just opened still moves and fills. */
const ANCHOR_REST_MS = 150

/** Where a step stands on the page at present. */
export interface Sight {
  resolved: ResolvedStep
  spot: Box
  card: CardPosition
  anchorFound: boolean
}

interface Following {
  step: TourStep
  /** The page has just opened, so that its parts are only shown once they rest. */
  opening: boolean
  /** Undefined until the card is laid out. */
  cardHeight: () => number | undefined
  onSight: (sight: Sight) => void
}

/**
 * Keeps the spot on the step's part of the page until the returned operation is called. Every frame
 * looks anew, since a page moves for many reasons: it loads, scrolls or gets another size.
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

/** Brings the part into view, which nobody can do by hand during the tour. */
function anchorBox(selector: string) {
  const element = document.querySelector(selector)
  if (!element || !laidOutBox(element)) return undefined
  const scroller = scrollerOf(element)
  scroller?.scrollBy({ top: scrollAdjust(boxOf(element), boxOf(scroller)), behavior: 'instant' })
  return laidOutBox(element)
}

/** The ring around the spot has this room at the window's edge. */
const RING_PX = 2

/** A part may be higher than the window, or stand at its edge. */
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
