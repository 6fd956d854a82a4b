import { type RefObject, useEffect, useEffectEvent, useRef, useState } from 'react'
import { useLocation, useNavigate } from 'react-router'
import { track } from '../../core/analytics/track.ts'
import { useUiStore } from '../../frame/ui-store.ts'
import { usePlatform } from '../../frame/use-face.ts'
import { followAnchor, type Sight } from './follow-anchor.ts'
import { rememberTourSeen } from './remember-tour-seen.ts'
import { type Box, type CardPosition, startBox, viewport } from './tour-placement.ts'
import {
  type ChapterId,
  chapterStepIndices,
  type ResolvedStep,
  resolveStep,
  type TourStep,
  tourSteps,
} from './tour-steps.ts'

/** The duration of the card's fade-out before the next page opens. */
const CARD_FADE_MS = 150

export interface TourView {
  /** The step's index in the tour. */
  index: number
  step: TourStep
  resolved: ResolvedStep
  spot: Box
  card: CardPosition | null
  placed: boolean
  anchorFound: boolean
  /** True while another page is opening and there is nothing to show yet. */
  between: boolean
}

export interface TourEngine {
  active: boolean
  /** Undefined while the tour is not running. */
  view: TourView | undefined
  cardRef: RefObject<HTMLDivElement | null>
  next: () => void
  back: () => void
  goChapter: (id: ChapterId) => void
  end: (reason: string) => void
}

/** Guides the operator through the steps, from page to page. */
export function useTourEngine(): TourEngine {
  const active = useUiStore((ui) => ui.tourActive)
  const chapter = useUiStore((ui) => ui.tourChapter)
  const platform = usePlatform()
  const steps = tourSteps(platform)
  const { pathname } = useLocation()
  const cardRef = useRef<HTMLDivElement>(null)
  const [{ index, opening }, setPlace] = useState({ index: 0, opening: true })
  const [leavingTo, setLeavingTo] = useState<number | null>(null)
  const [seen, setSeen] = useState<(Sight & { index: number }) | null>(null)

  const [wasActive, setWasActive] = useState(false)
  if (active !== wasActive) {
    setWasActive(active)
    setPlace({ index: chapterStepIndices(chapter ?? '', platform)[0] ?? 0, opening: true })
    setLeavingTo(null)
    setSeen(null)
  }

  const step = active ? steps[index] : undefined
  const isArrived = step?.route === pathname

  function end(reason: string) {
    track('tour_ended', { reason, step: index + 1, step_count: steps.length })
    rememberTourSeen()
    useUiStore.getState().endTour()
  }

  function goTo(next: number) {
    if (steps[next]?.route === pathname) {
      setLeavingTo(null)
      setPlace({ index: next, opening: false })
    } else {
      setLeavingTo(next)
    }
  }
  useEffect(() => {
    if (leavingTo === null) return
    const timer = setTimeout(() => {
      setLeavingTo(null)
      setPlace({ index: leavingTo, opening: true })
    }, CARD_FADE_MS)
    return () => clearTimeout(timer)
  }, [leavingTo])

  useEffect(() => {
    if (!active) return
    const { tourEntry, tourChapter, foldGenerating, closeSupport, closeCredits } =
      useUiStore.getState()
    track('tour_started', { entry: tourEntry, chapter: tourChapter })
    // These panels would cover the highlighted elements.
    foldGenerating()
    closeSupport()
    closeCredits()
  }, [active])

  useStepPage(step, () => end('left_page'))

  useEffect(() => {
    if (!step || !isArrived) return
    return followAnchor({
      step,
      opening,
      cardHeight: () => cardRef.current?.offsetHeight,
      onSight: (sight) => setSeen({ ...sight, index }),
    })
  }, [step, index, opening, isArrived])

  /** Ignores clicks on a card that is fading out, because they are not meant for the next step. */
  function walk(by: 1 | -1) {
    if (leavingTo !== null) return
    if (index + by === steps.length) end('finished')
    else if (index + by >= 0) goTo(index + by)
  }

  return {
    active,
    view: step && viewOf({ step, index, seen, between: leavingTo !== null, opening }),
    cardRef,
    next: () => walk(1),
    back: () => walk(-1),
    goChapter(id) {
      const [first] = chapterStepIndices(id, platform)
      if (first !== undefined) goTo(first)
    },
    end,
  }
}

interface Look {
  step: TourStep
  index: number
  seen: (Sight & { index: number }) | null
  between: boolean
  opening: boolean
}

function viewOf({ step, index, seen, between, opening }: Look): TourView {
  if (seen?.index === index) return { ...seen, step, placed: true, between }
  const { width, height } = viewport()
  return {
    index,
    step,
    resolved: resolveStep(step),
    spot: seen?.spot ?? startBox(width, height),
    card: null,
    placed: false,
    anchorFound: false,
    between: opening,
  }
}

/**
 * Opens the step's page. The tour ends if the operator then leaves that page, for example through a
 * notification.
 */
function useStepPage(step: TourStep | undefined, onLeave: () => void) {
  const { pathname } = useLocation()
  const navigate = useNavigate()
  const reached = useRef<TourStep>(undefined)
  const leave = useEffectEvent(onLeave)
  useEffect(() => {
    if (!step) reached.current = undefined
    else if (step.route === pathname) reached.current = step
    else if (reached.current === step) leave()
    else void navigate(step.route)
  }, [step, pathname, navigate])
}
