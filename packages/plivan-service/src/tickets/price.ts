import type { Plan } from '@plivan/contract/records/plan.ts'
import { CREDIT_PRICES } from '../billing/catalogue.ts'
import type { Work } from './asked-work.ts'
import { workOfPlan } from './life/work-of.ts'
import { planOfRun, type TicketFile } from './ticket-file.ts'

/** The length of a video unless somebody names one. The catalogue's price is for it. */
export const USUAL_SECONDS = 15

/** Chats with this label cost no credits. */
export const FREE_LABEL = 'new-product'

type Priced = Pick<Work, 'media' | 'count' | 'seconds'>

/** The price of the work in credits. */
export function priceOf({ media, count, seconds }: Priced) {
  if (media === 'image') return count * CREDIT_PRICES.image
  const listed = CREDIT_PRICES.videoLengths?.find((length) => length.seconds === seconds)
  return count * (listed?.credits ?? Math.ceil((CREDIT_PRICES.video * seconds) / USUAL_SECONDS))
}

/** What the work costs in a chat. */
export const priceIn = ({ labels }: Pick<TicketFile, 'labels'>, work: Priced) =>
  labels.includes(FREE_LABEL) ? 0 : priceOf(work)

/** What the run of a plan costs. */
export const priceOfPlan = (file: Pick<TicketFile, 'labels'>, plan: Plan) =>
  workOfPlan(plan).reduce((sum, work) => sum + priceIn(file, work), 0)

/** What the latest run cost, or will cost. */
export function priceOfRun(file: Pick<TicketFile, 'labels' | 'plans' | 'execution'>) {
  const plan = planOfRun(file)
  return plan ? priceOfPlan(file, plan) : 0
}
