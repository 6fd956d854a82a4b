import { useUiStore } from '../../frame/ui-store.ts'
import { Icon } from '../../kit/icon.tsx'
import { useSale } from '../entry/sale.ts'
import { PLANS_COPY } from './plans-copy.ts'

const COPY = PLANS_COPY.look.bar

/** Above the frame, which makes room for it, for as long as the account has no plan. */
export function LookAroundBar() {
  const sale = useSale()
  return (
    <output
      data-testid="look-around-bar"
      className="fixed inset-x-0 top-0 z-40 flex h-10 items-center justify-center gap-2 bg-accent px-4 text-13 text-white"
    >
      <Icon name="eye" size={16} />
      <b className="font-semibold whitespace-nowrap">{COPY.looking}</b>
      <span data-testid="look-around-line" className="truncate">
        {sale ? COPY.sale(sale.name, sale.line) : COPY.pick}
      </span>
      <button
        type="button"
        data-testid="look-around-see-plans"
        onClick={() => useUiStore.getState().openPlans('look_around_bar')}
        className="ml-2 h-7 shrink-0 rounded-sm bg-white px-3 font-medium text-accent outline-offset-2 transition-colors duration-micro hover:bg-white/92 hover:text-accent-hover focus-visible:outline-white"
      >
        {COPY.seePlans}
      </button>
    </output>
  )
}
