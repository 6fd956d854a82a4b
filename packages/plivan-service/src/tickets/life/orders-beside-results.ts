import type { Job, RequestedJobs } from '../../orders/job.ts'
import { headlineOf } from '../../orders/offer.ts'
import { splitOffName } from '../../words/naming/split-off-name.ts'
import { namesPlace } from '../meant/read-result-note.ts'
import type { Shop } from '../shop.ts'
import { latestRequest, openRequests, planBefore, type TicketFile } from '../ticket-file.ts'
import { workOfPlan } from '../work.ts'
import { askedIn } from './asked-in.ts'
import { noteIn, resultsWithProducts } from './finished.ts'
import { replacesWork } from './message-intent.ts'

/** Whether the open requests leave the finished results as they are, and order something else. */
export function ordersBesideResults(file: TicketFile, shop: Shop) {
  const asked = askedInNotes(file, shop)
  const { jobs, wishes, offer } = asked
  // A film "for Christmas" or "with 20% off" is a new one, not a change to a finished one.
  const isOffer = headlineOf(offer) !== '' && Object.keys(wishes).length === 0
  return (
    asked.isNew &&
    (ordersBeside(asked, resultsWithProducts(file)) || isOffer || isPlanned(file, jobs))
  )
}

/**
 * Whether the words are about planned work. After "A video of the mug", "brighter" means the
 * planned video, not a finished one.
 */
function isPlanned(file: TicketFile, jobs: Job[]) {
  const plan = planBefore(file)
  if (plan?.change !== null) return false
  const planned = workOfPlan(plan)
  const { text } = latestRequest(file)
  // If only one result is planned, "the first one" means a finished one.
  const isOne = planned.reduce((sum, { count }) => sum + count, 0) === 1
  if (isOne && namesPlace(text)) return false
  const isThere = ({ product }: Job) => planned.some((work) => work.product === product)
  return replacesWork(text) || jobs.every(isThere)
}

/**
 * Whether words order something new. "Make the mug brighter" means the mug's existing video, but
 * "one more", "a picture of it" and "the vase" are new.
 */
export const ordersBeside = (
  { isMore, namesMedia, jobs }: Pick<RequestedJobs, 'isMore' | 'namesMedia' | 'jobs'>,
  made: readonly { product?: string | null | undefined }[],
) =>
  isMore === true ||
  namesMedia ||
  jobs.some((job) => made.every(({ product }) => product !== job.product))

export const askedInNotes = (file: TicketFile, shop: Shop) => askedIn(withBareNotes(file), shop)

/**
 * The chat with only the wishes of its open requests: "The second one slower" becomes "slower", and
 * a new name is not taken for another product.
 */
export function withBareNotes(file: TicketFile): TicketFile {
  const open = openRequests(file)
  const requests = file.requests.map((request) =>
    open.includes(request)
      ? { ...request, text: splitOffName(noteIn(file, request.text)).note }
      : request,
  )
  return { ...file, requests }
}

/** The chat as it was when a request was sent, without the requests that were open at that time. */
export function withRequestAlone(
  file: TicketFile,
  request: TicketFile['requests'][number],
): TicketFile {
  const open = openRequests(file)
  const before = file.requests
    .filter(({ revision }) => revision < request.revision)
    .map((each) => ({
      ...each,
      analysisState: 'cancelled' as const,
      text: open.includes(each) ? '' : each.text,
    }))
  // The revisions of messages start at 0, those of requests at 1.
  const messages = file.messages.filter(({ revision }) => revision < request.revision)
  return { ...file, requests: [...before, request], messages }
}
