import type { Trend } from '@plivan/contract/records/content.ts'
import { track } from '../../../core/analytics/track.ts'
import { TOUR_ANCHORS } from '../../../frame/tour-anchors.ts'
import { cn } from '../../../lib/cn.ts'
import { HOME_COPY } from '../../home-copy.ts'
import { TrendSlide } from './trend-slide.tsx'
import { slideState } from './turn.ts'
import { useCarousel } from './use-carousel.ts'
import './trends.css'

const COPY = HOME_COPY.trends

interface TrendsBannerProps {
  /** Contains at least one slide. */
  slides: readonly Trend[]
  paused?: boolean
  /** Called with the prompt of the chosen slide. */
  onPick: (words: string) => void
}

export function TrendsBanner({ slides, paused = false, onPick }: TrendsBannerProps) {
  const count = slides.length
  const { turn, moveTo, rotating, live, watch, use } = useCarousel(count, paused)

  function pick({ id, startText }: Trend, index: number) {
    onPick(startText)
    track('home_trend_picked', { trend_id: id, slide_index: index, slide_count: count })
  }

  return (
    <section
      ref={watch}
      aria-roledescription={COPY.roleDescription}
      aria-label={COPY.label}
      data-tour-anchor={TOUR_ANCHORS.homeTrends}
      className="relative h-50 overflow-hidden rounded-14"
      {...use}
    >
      <div aria-live={rotating ? 'off' : 'polite'}>
        {slides.map((slide, at) => {
          const state = slideState(turn, at)
          return (
            <TrendSlide
              key={slide.id}
              slide={slide}
              state={state}
              direction={turn.leaving === null ? null : turn.direction}
              position={COPY.position(at + 1, count)}
              play={live && state === 'on'}
              onPick={() => pick(slide, at)}
            />
          )
        })}
      </div>
      {count > 1 && (
        <div className="absolute right-4 bottom-4 flex items-center rounded-pill bg-black/45 px-1.5 backdrop-blur-sm">
          {slides.map(({ id }, at) => (
            <button
              key={id}
              type="button"
              aria-label={COPY.dot(at + 1, count)}
              aria-current={at === turn.index || undefined}
              onClick={() => moveTo(at, at > turn.index ? 1 : -1)}
              className="group/dot flex h-6 items-center rounded-pill px-1"
            >
              <span
                className={cn(
                  'h-1.5 rounded-pill transition-[width,background-color] duration-panel',
                  at === turn.index
                    ? 'w-4 bg-white'
                    : 'w-1.5 bg-white/50 group-hover/dot:bg-white/80',
                )}
              />
            </button>
          ))}
        </div>
      )}
    </section>
  )
}
