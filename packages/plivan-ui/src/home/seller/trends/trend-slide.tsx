import type { Trend } from '@plivan/contract/records/content.ts'
import { sanitizeUrl } from '../../../kit/media/sanitize-url.ts'
import { cn } from '../../../lib/cn.ts'
import { HOME_COPY } from '../../home-copy.ts'
import { SlideClip } from './slide-clip.tsx'
import type { Direction, SlideState } from './turn.ts'

const COPY = HOME_COPY.trends

interface TrendSlideProps {
  slide: Trend
  state: SlideState
  direction: Direction | null
  /** Such as "2 of 4". */
  position: string
  play: boolean
  onPick: () => void
}

/** A type of ad that currently sells. The banner takes its colour from the clip. */
export function TrendSlide({ slide, state, direction, position, play, onPick }: TrendSlideProps) {
  const poster = sanitizeUrl(slide.poster) ?? ''
  return (
    <div
      role="group"
      aria-roledescription={COPY.slideRole}
      aria-label={position}
      inert={state !== 'on'}
      className={cn(
        'absolute inset-0 overflow-hidden bg-[#16161a] text-white',
        state === 'off' && 'invisible',
        direction && state !== 'off' && slideMotion(state, direction),
      )}
    >
      {poster && (
        // Nine times as wide as the banner, which therefore shows only the poster's left edge.
        <img
          src={poster}
          alt=""
          className="absolute inset-y-0 left-0 h-full w-[900%] max-w-none object-cover blur-2xl brightness-55"
        />
      )}
      <div className="absolute inset-0 bg-linear-to-r from-black/30 to-transparent" />
      <SlideClip
        clip={sanitizeUrl(slide.clip) ?? ''}
        poster={poster}
        mounted={state !== 'off'}
        play={play}
        className="absolute inset-y-0 right-0 w-[54%] mask-l-from-55%"
      />
      <div className="relative flex h-full max-w-[48%] flex-col items-start p-6">
        <span className="text-13 font-medium text-white/90">{slide.label}</span>
        <h3 className="mt-1 line-clamp-1 text-20 font-semibold">{slide.title}</h3>
        <p className="mt-0.5 line-clamp-3 text-14 text-balance text-white/90">{slide.line}</p>
        <button
          type="button"
          aria-label={COPY.pick(slide.title)}
          onClick={onPick}
          className="mt-auto h-9 rounded-pill bg-white px-4 text-14 font-semibold whitespace-nowrap text-[#15161b] transition-[background-color,scale] duration-micro hover:bg-white/90 motion-safe:active:scale-97"
        >
          {COPY.pill}
        </button>
      </div>
    </div>
  )
}

const slideMotion = (state: SlideState, direction: Direction) =>
  state === 'on'
    ? cn(
        'motion-safe:animate-[slide-in_400ms_ease-in-out_both]',
        direction > 0 ? '[--slide-from:100%]' : '[--slide-from:-100%]',
      )
    : cn(
        'motion-safe:animate-[slide-out_400ms_ease-in-out_both] motion-reduce:invisible',
        direction > 0 ? '[--slide-to:-100%]' : '[--slide-to:100%]',
      )
