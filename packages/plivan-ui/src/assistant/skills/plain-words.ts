import { currenciesOf } from '@plivan/contract/money.ts'
import { readBudgetOrder } from '@plivan/contract/reading/budget-order.ts'
import { currencyCode } from '../../lib/affixes.ts'

/**
 * Whether an order for another budget was understood to its last word, and is in the money of the ad
 * account. Any other word, such as "never", "week" or "if", may turn its meaning round.
 */
export function isPlain(message: string, currency?: string) {
  const { unread, signs } = readBudgetOrder(message.replace(/\?\s*$/, ''), []) ?? {
    unread: [message],
    signs: [],
  }
  const isOwn = (sign: string) => currenciesOf(sign).includes(currencyCode(currency))
  return unread.length === 0 && signs.every(isOwn)
}
