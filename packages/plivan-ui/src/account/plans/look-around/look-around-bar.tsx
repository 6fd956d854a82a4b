import { useUiStore } from '../../../frame/ui-store.ts'
import { useHasCreatives } from '../../../home/entry/counts.ts'
import { Icon } from '../../../kit/look/icon.tsx'
import { cn } from '../../../lib/cn.ts'
import { usePaymentFailed } from '../../entry/payment-due.ts'
import { useSale } from '../../entry/sale.ts'
import { PLANS_COPY } from '../plans-copy.ts'

const COPY = PLANS_COPY.look.bar

/** A bar above the frame, shown while the account has no live plan. */
export function LookAroundBar() {
  const failed = usePaymentFailed()
  const sale = useSale()
  const hasCreatives = useHasCreatives()
  // Shows neither text until it is known whether the account has creatives.
  const pick = hasCreatives ? COPY.pickAgain : hasCreatives === false && COPY.pick
  const offer = sale ? COPY.sale(sale.name, sale.line) : pick
  return (
    <output
      data-testid="look-around-bar"
      className={cn(
        'fixed inset-x-0 top-0 z-40 flex h-10 items-center justify-center gap-2 px-4 text-13',
        failed ? 'bg-amber text-on-amber' : 'bg-accent text-white',
      )}
    >
      <Icon name={failed ? 'alert' : 'eye'} size={16} />
      <b className="font-semibold whitespace-nowrap">{failed ? COPY.failed : COPY.looking}</b>
      <span data-testid="look-around-line" className="truncate">
        {failed ? COPY.failedLine : offer}
      </span>
      <button
        type="button"
        data-testid="look-around-see-plans"
        onClick={() => useUiStore.getState().openPlans('look_around_bar')}
        className={cn(
          'ml-2 h-7 shrink-0 rounded-sm bg-white px-3 font-medium outline-offset-2 transition-colors duration-micro hover:bg-white/92',
          failed
            ? 'text-on-amber focus-visible:outline-on-amber'
            : 'text-accent hover:text-accent-hover focus-visible:outline-white',
        )}
      >
        {failed ? COPY.pay : COPY.seePlans}
      </button>
    </output>
  )
}
