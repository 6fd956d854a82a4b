import { type FocusEvent, useEffect, useState } from 'react'
import { cn } from '../../lib/cn.ts'
import { useReducedMotion } from '../../lib/reduced-motion.ts'
import { AUTH_COPY } from '../auth-copy.ts'
import { PaneWords } from './pane.tsx'
import { SLIDE_ART } from './slide-art.tsx'

const SLIDE_INTERVAL_MS = 5200
const { hero, slides } = AUTH_COPY

/** Presents the application in four slides. `on` is false while the window is hidden. */
export function Carousel({ on }: { on: boolean }) {
  const [shown, setShown] = useState(0)
  /** Every move restarts the interval, even a move to the same slide. */
  const [moves, setMoves] = useState(0)
  const [pointed, setPointed] = useState(false)
  const [focused, setFocused] = useState(false)
  const still = useReducedMotion()
  const live = on && !pointed && !focused && !still

  function show(slide: number) {
    setShown(slide % slides.length)
    setMoves(moves + 1)
  }

  useEffect(() => {
    if (!live) return
    const next = () => {
      setShown((slide) => (slide + 1) % slides.length)
      setMoves((count) => count + 1)
    }
    const timer = setTimeout(next, SLIDE_INTERVAL_MS)
    return () => clearTimeout(timer)
  }, [live, moves])

  const leave = ({ currentTarget, relatedTarget }: FocusEvent) => {
    if (!currentTarget.contains(relatedTarget)) setFocused(false)
  }

  return (
    <section aria-roledescription="carousel" aria-label={hero.label} className="size-full">
      <div
        className="flex size-full flex-col"
        onPointerEnter={() => setPointed(true)}
        onPointerLeave={() => setPointed(false)}
        onFocus={() => setFocused(true)}
        onBlur={leave}
      >
        <div className="relative grow">
          {slides.map(({ title, body }, at) => {
            const Art = SLIDE_ART[at]
            const current = at === shown
            return (
              <div
                key={title}
                role="group"
                aria-roledescription="slide"
                aria-label={hero.slide(at + 1, slides.length, title)}
                inert={!current}
                className={cn(
                  'absolute inset-0 flex flex-col transition-[opacity,visibility]',
                  // `invisible` spares the browser from decoding the pictures of hidden slides.
                  current
                    ? 'opacity-100 delay-320 duration-900'
                    : 'invisible opacity-0 duration-500',
                )}
              >
                <div aria-hidden className="flex min-h-0 grow items-center justify-center pb-3">
                  {Art && <Art playing={current && on} />}
                </div>
                <PaneWords title={title} body={body} />
              </div>
            )
          })}
        </div>
        <div
          role="group"
          aria-label={hero.dots}
          className="flex items-center px-[30.5px] pt-3 pb-4"
        >
          {slides.map(({ title }, at) => (
            <button
              key={title}
              type="button"
              aria-label={hero.slide(at + 1, slides.length, title)}
              aria-pressed={at === shown}
              onClick={() => show(at)}
              // Makes the clickable area larger than the dot.
              className="group rounded-6 px-[3.5px] py-2"
            >
              <span className="block h-1.5 w-1.5 overflow-hidden rounded-pill bg-ink-1/30 transition-[width] duration-panel group-aria-pressed:w-7">
                {at === shown && (
                  <span
                    key={moves}
                    className={cn(
                      'block h-full w-3 rounded-pill bg-ink-1',
                      live && 'animate-[slide-time_5200ms_linear_both]',
                    )}
                  />
                )}
              </span>
            </button>
          ))}
        </div>
      </div>
    </section>
  )
}
