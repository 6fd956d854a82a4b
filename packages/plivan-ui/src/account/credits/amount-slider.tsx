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

/** A mark stands below the middle of the knob, which never leaves the track. */
const markStyle = (at: number) => ({
  left: `calc(${KNOB_PX / 2}px + ${at} * (100% - ${KNOB_PX}px))`,
})

export const AmountSlider = ({ range, step, value, onValueChange }: AmountSliderProps) => (
  <div>
    <input
      type="range"
      aria-label={CREDITS_COPY.buy.amount}
      min={range.min}
      max={range.max}
      step={step}
      value={value}
      onChange={(event) => onValueChange(event.target.valueAsNumber)}
      className="block h-5 w-full cursor-pointer accent-accent"
    />
    <div aria-hidden className="relative mt-1 h-4 text-11 text-ink-3 tabular-nums">
      {purchaseTicks(range).map((tick) => (
        <span
          key={tick}
          className="absolute -translate-x-1/2 first:translate-x-[-8px] last:translate-x-[calc(-100%+8px)]"
          style={markStyle(purchaseTickAt(tick, range))}
        >
          {num(tick)}
        </span>
      ))}
    </div>
  </div>
)
