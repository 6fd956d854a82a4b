import type { CreditPriceList } from '@plivan/contract/records/credits.ts'
import { creditLine, creditPriceTable } from '../../account/entry/credit-costs.ts'
import { useCredits } from '../../account/entry/credits.ts'
import { creativeCopy } from '../creative-copy.ts'
import type { CreativeDraft } from '../plan/draft.ts'
import { lengthSeconds } from '../plan/options.ts'

type Priced = Pick<CreativeDraft, 'kind' | 'count' | 'length'>

/** The credits that are charged when the plan is sent. */
export function draftCost({ kind, count, length }: Priced, prices: CreditPriceList) {
  const seconds = kind === 'video' ? lengthSeconds(length) : null
  return creditPriceTable(prices, seconds)[kind] * Math.max(count, 0)
}

export function useDraftCost(draft: Priced) {
  const { balance, priceList } = useCredits()
  const cost = draftCost(draft, priceList)
  return {
    cost,
    summary: creditLine(cost, balance, creativeCopy.cost.words(draft.kind, draft.count)),
    /** While the balance is unknown, the server decides. */
    canSpendNow: balance === null || balance >= cost,
  }
}
