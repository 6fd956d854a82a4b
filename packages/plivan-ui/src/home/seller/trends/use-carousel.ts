import { type FocusEvent, type PointerEvent, useEffect, useState } from 'react'
import { useDocumentHidden } from '../../../kit/watch/document-hidden.ts'
import { useInView } from '../../../kit/watch/in-view.ts'
import { useReducedMotion } from '../../../lib/reduced-motion.ts'
import { FIRST_SLIDE, type Direction, turnTo } from './turn.ts'

const TREND_EVERY_MS = 6000
/** Matches the duration of the slide animation. */
const SLIDE_MS = 400
const VISIBLE_THRESHOLD = 0.5

/** Advances the slides automatically while they are visible and the operator is not using them. */
export function useCarousel(count: number, paused: boolean) {
  const [turn, setTurn] = useState(FIRST_SLIDE)
  const [hover, setHover] = useState(false)
  const [keyboard, setKeyboard] = useState(false)
  const [watch, inView] = useInView({ threshold: VISIBLE_THRESHOLD })
  const hidden = useDocumentHidden()
  const still = useReducedMotion()
  const live = inView && !hidden && !still && !paused
  const rotating = live && count > 1 && !hover && !keyboard
  const { index, leaving } = turn

  const moveTo = (to: number, direction: Direction) =>
    setTurn((now) => turnTo(now, to, direction, count))

  useEffect(() => {
    if (!rotating) return
    const timer = setTimeout(
      () => setTurn((now) => turnTo(now, now.index + 1, 1, count)),
      TREND_EVERY_MS,
    )
    return () => clearTimeout(timer)
  }, [rotating, index, count])

  useEffect(() => {
    if (leaving === null) return
    const timer = setTimeout(() => setTurn((now) => ({ ...now, leaving: null })), SLIDE_MS)
    return () => clearTimeout(timer)
  }, [leaving, index])

  const use = {
    onPointerEnter: ({ pointerType }: PointerEvent) => setHover(pointerType !== 'touch'),
    onPointerLeave: () => setHover(false),
    onFocus: ({ target }: FocusEvent) => {
      if (target.matches(':focus-visible')) setKeyboard(true)
    },
    onBlur({ currentTarget, relatedTarget }: FocusEvent) {
      if (!currentTarget.contains(relatedTarget)) setKeyboard(false)
    },
  }
  return { turn, moveTo, rotating, live, watch, use }
}
