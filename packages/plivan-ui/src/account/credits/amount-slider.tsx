import { num } from '../../lib/figures.ts'
import { CREDITS_COPY } from './credits-copy.ts'
import { type PurchaseRange, purchaseTickAt, purchaseTicks } from './purchase-range.ts'

interface AmountSliderProps {
  range: PurchaseRange
  step: number
  value: number
  onValueChange: (value: number) => void
}

const KNOB_PX = 16

/** Where the middle of the knob is, which never leaves the track. */
const placeOf = (amount: number, range: PurchaseRange) =>
  `calc(${KNOB_PX / 2}px + ${purchaseTickAt(amount, range)} * (100% - ${KNOB_PX}px))`

export const AmountSlider = ({ range, step, value, onValueChange }: AmountSliderProps) => (
  <div>
    <div className="relative my-2 h-1 rounded-pill bg-glass-4">
      <div className="h-full rounded-pill bg-blue" style={{ width: placeOf(value, range) }} />
      <input
        type="range"
        aria-label={CREDITS_COPY.buy.amount}
        min={range.min}
        max={range.max}
        step={step}
        value={value}
        onChange={(event) => onValueChange(event.target.valueAsNumber)}
        className="absolute inset-x-0 -top-2 h-5 w-full cursor-pointer appearance-none bg-transparent outline-none [&::-webkit-slider-thumb]:size-4 [&::-webkit-slider-thumb]:appearance-none [&::-webkit-slider-thumb]:rounded-pill [&::-webkit-slider-thumb]:bg-accent focus-visible:[&::-webkit-slider-thumb]:shadow-focus"
      />
    </div>
    <div aria-hidden className="relative mt-1 h-4 text-11 text-ink-3 tabular-nums">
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
