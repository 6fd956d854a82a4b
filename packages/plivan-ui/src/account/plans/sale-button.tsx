import { usePlivan } from '../../core/store/plivan-store.ts'
import { useUiStore } from '../../frame/ui-store.ts'
import { Button } from '../../kit/buttons/button.tsx'
import { Badge } from '../../kit/look/badge.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { useLookAround } from '../entry/plan-lock.ts'
import { useSale } from '../entry/sale.ts'
import { PLANS_COPY } from './plans-copy.ts'

/** Shows a sale in the top bar. Accounts without a plan see it in the bar above instead. */
export function SaleButton() {
  const sale = useSale()
  const looking = useLookAround()
  // Companies negotiate their plan with us, and the largest plan has no upgrade.
  const canGain = usePlivan(
    ({ session }) => session?.platform === 'ads' && session.plan !== 'agency',
  )
  if (!sale || looking || !canGain) return null
  const title = PLANS_COPY.sale.button(sale.name, sale.tag, sale.line)
  return (
    <Button
      variant="ghost"
      className="px-2.5 text-13 max-xl:hidden"
      title={title}
      aria-label={title}
      onClick={() => useUiStore.getState().openPlans('sale_button')}
    >
      <Icon name="tag" />
      <span className="max-2xl:hidden">{sale.name}</span>
      <Badge tone="blue">{sale.tag}</Badge>
    </Button>
  )
}
