import type { Plan } from '@plivan/contract/records/plan.ts'
import { CREDIT_PRICES } from '../billing/catalogue.ts'
import { planOfRun, type TicketFile } from './ticket-file.ts'
import { type Work, workOfPlan } from './work.ts'

/** The length of a video if the request names none. The catalogue's price is for this length. */
export const USUAL_SECONDS = 15

type Priced = Pick<Work, 'media' | 'count' | 'seconds'>

function priceOfOne({ media, seconds }: Priced) {
  if (media === 'image') return CREDIT_PRICES.image
  const listed = CREDIT_PRICES.videoLengths?.find((length) => length.seconds === seconds)
  return listed?.credits ?? Math.ceil((CREDIT_PRICES.video * seconds) / USUAL_SECONDS)
}

/** The price of the work in credits. */
export const priceOf = (work: Priced[]) =>
  work.reduce((sum, each) => sum + each.count * priceOfOne(each), 0)

export const priceOfPlan = (plan: Plan) => priceOf(workOfPlan(plan).filter(({ isFree }) => !isFree))

/** What the latest run cost, or will cost. */
export function priceOfRun(file: Pick<TicketFile, 'plans' | 'execution'>) {
  const plan = planOfRun(file)
  return plan ? priceOfPlan(plan) : 0
}

/**
 * What the latest run has cost, without the credits that were returned. A chat with jobs stores no
 * payment of its own, but lists what was returned for each result.
 */
export function costOfRun(file: Pick<TicketFile, 'plans' | 'execution' | 'paid'>) {
  const returned = (file.execution.videos ?? []).map(({ creditsReturned }) => creditsReturned ?? 0)
  return file.paid || priceOfRun(file) - returned.reduce((sum, credits) => sum + credits, 0)
}
