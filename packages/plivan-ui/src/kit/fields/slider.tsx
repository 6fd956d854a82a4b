import type { ComponentProps, CSSProperties } from 'react'
import { cn } from '../../lib/cn.ts'
import './slider.css'

/**
 * The knob's diameter. The knob's centre never gets closer than half of this to either end of the
 * track.
 */
export const SLIDER_KNOB_PX = 16

/** Blue is for sliders that set a value, grey for those that move a view. */
const FILLS = { value: '', view: '[--slider-fill:var(--color-ink-3)]' }

type SliderProps = Omit<ComponentProps<'input'>, 'type' | 'value' | 'min' | 'max' | 'onChange'> & {
  value: number
  min?: number
  max?: number
  onValueChange: (value: number) => void
  fill?: keyof typeof FILLS
}

export const Slider = ({
  value,
  min = 0,
  max = 100,
  onValueChange,
  fill = 'value',
  className,
  style,
  ...rest
}: SliderProps) => (
  <input
    data-slot="slider"
    data-fill={fill}
    type="range"
    value={value}
    min={min}
    max={max}
    onChange={(event) => onValueChange(event.target.valueAsNumber)}
    className={cn('slider w-full min-w-0', FILLS[fill], className)}
    style={{ ...sliderAt(max > min ? (value - min) / (max - min) : 0), ...style }}
    {...rest}
  />
)

/** How much of the track is filled, from 0 to 1. */
const sliderAt = (share: number): CSSProperties & Record<`--${string}`, string> => ({
  '--slider-at': `${100 * Math.min(Math.max(share, 0), 1)}%`,
})
