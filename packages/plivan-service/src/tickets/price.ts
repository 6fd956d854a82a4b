import type { Plan } from '@plivan/contract/records/plan.ts'
import { CREDIT_PRICES } from '../billing/catalogue.ts'
import type { Work } from './asked-work.ts'
import { workOfPlan } from './life/work-of.ts'
import { planOfRun, type TicketFile } from './ticket-file.ts'

const BASE_SECONDS = 15

/** Chats with this label cost no credits. */
export const FREE_LABEL = 'new-product'

/** The price of the work in credits. */
export const priceOf = (work: Pick<Work, 'media' | 'count' | 'seconds'>[]) =>
  work.reduce((sum, { media, count, seconds }) => sum + count * priceOfOne(media, seconds), 0)

/** What the run of a plan costs. */
export const priceOfPlan = ({ labels }: Pick<TicketFile, 'labels'>, plan: Plan) =>
  labels.includes(FREE_LABEL) ? 0 : priceOf(workOfPlan(plan))

/** What the latest run cost, or will cost. */
export function priceOfRun(file: Pick<TicketFile, 'labels' | 'plans' | 'execution'>) {
  const plan = planOfRun(file)
  return plan ? priceOfPlan(file, plan) : 0
}

export function priceOfOne(media: Work['media'], seconds: number) {
  if (media === 'image') return CREDIT_PRICES.image
  const listed = CREDIT_PRICES.videoLengths?.find((length) => length.seconds === seconds)
  return listed?.credits ?? Math.ceil((CREDIT_PRICES.video * seconds) / BASE_SECONDS)
}
