import { Slider, SLIDER_KNOB_PX } from '../../kit/fields/slider.tsx'
import { num } from '../../lib/figures.ts'
import { CREDITS_COPY } from './credits-copy.ts'
import { type PurchaseRange, purchaseTickAt, purchaseTicks } from './purchase-range.ts'

interface AmountSliderProps {
  range: PurchaseRange
  step: number
  value: number
  onValueChange: (value: number) => void
}

/** Returns the position of the knob's centre for an amount. */
const placeOf = (amount: number, range: PurchaseRange) =>
  `calc(${SLIDER_KNOB_PX / 2}px + ${purchaseTickAt(amount, range)} * (100% - ${SLIDER_KNOB_PX}px))`

export const AmountSlider = ({ range, step, value, onValueChange }: AmountSliderProps) => (
  <div>
    <Slider
      aria-label={CREDITS_COPY.buy.amount}
      min={range.min}
      max={range.max}
      step={step}
      value={value}
      onValueChange={onValueChange}
    />
    <div aria-hidden className="relative h-4 text-11 text-ink-3 tabular-nums">
      {purchaseTicks(range).map((tick) => (
        <span
          key={tick}
          className="absolute -translate-x-1/2 first:translate-x-[-8px] last:translate-x-[calc(-100%+8px)]"
          style={{ left: placeOf(tick, range) }}
        >
          {num(tick)}
        </span>
      ))}
    </div>
  </div>
)
