import { AiNote } from '../../kit/text/note.tsx'
import { usd } from '../../lib/figures.ts'
import { FORMS_COPY } from '../forms/forms-copy.ts'
import type { CampaignsData } from '../state/campaigns-data.ts'
import { cheapestPurchase, weeklyOf } from './budget.ts'

const COPY = FORMS_COPY.campaign

interface BudgetNoteProps {
  /** Undefined while the typed amount is not a valid budget. */
  dailyBudget: number | undefined
  data: CampaignsData | null
}

/** Shows the budget per week and the lowest cost per purchase so far. */
export function BudgetNote({ dailyBudget, data }: BudgetNoteProps) {
  const cheapest = data && cheapestPurchase(data.ads)
  if (dailyBudget === undefined && !cheapest) return null
  return (
    <AiNote size="sm">
      {dailyBudget !== undefined && (
        <>
          <strong className="font-semibold">
            {COPY.aWeek(weeklyOf(dailyBudget, data?.currency))}
          </strong>{' '}
          {COPY.atMost}{' '}
        </>
      )}
      {cheapest && COPY.cheapest(usd(cheapest.cost, data.currency), cheapest.name)}
    </AiNote>
  )
}
