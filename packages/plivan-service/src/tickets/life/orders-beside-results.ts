import type { Job, SaidJobs } from '../../orders/job.ts'
import { headlineOf } from '../../orders/offer.ts'
import { nameApart } from '../../words/naming/name-apart.ts'
import { namesPlace } from '../meant/spoken-of.ts'
import type { Shop } from '../shop.ts'
import { latestRequest, openRequests, planBefore, type TicketFile } from '../ticket-file.ts'
import { workOfPlan } from '../work.ts'
import { askedIn } from './asked-in.ts'
import { noteIn, shownIn } from './finished.ts'
import { replacesWork } from './message-intent.ts'

/** Whether the open requests leave the finished results as they are, and order something else. */
export function ordersBesideResults(file: TicketFile, shop: Shop) {
  const asked = askedInNotes(file, shop)
  const { jobs, wishes, offer } = asked
  // No finished film becomes one "for Christmas" or "with 20% off".
  const isOffer = headlineOf(offer) !== '' && Object.keys(wishes).length === 0
  return asked.isNew && (ordersBeside(asked, shownIn(file)) || isOffer || isPlanned(file, jobs))
}

/** After "A video of the mug", "brighter" means the one that is planned, and none that was made before. */
function isPlanned(file: TicketFile, jobs: Job[]) {
  const plan = planBefore(file)
  if (plan?.change !== null) return false
  const planned = workOfPlan(plan)
  const { text } = latestRequest(file)
  // Beside a plan for one video, "the first one" is there already.
  const isOne = planned.reduce((sum, { count }) => sum + count, 0) === 1
  if (isOne && namesPlace(text)) return false
  const isThere = ({ product }: Job) => planned.some((work) => work.product === product)
  return replacesWork(text) || jobs.every(isThere)
}

/**
 * Whether words order something beside what was made. "Make the mug brighter" means the video of it that is there, and
 * "one more", "a picture of it" and "the vase" are new.
 */
export const ordersBeside = (
  { isMore, namesMedia, jobs }: Pick<SaidJobs, 'isMore' | 'namesMedia' | 'jobs'>,
  made: readonly { product?: string | null | undefined }[],
) =>
  isMore === true ||
  namesMedia ||
  jobs.some((job) => made.every(({ product }) => product !== job.product))

export const askedInNotes = (file: TicketFile, shop: Shop) => askedIn(withBareNotes(file), shop)

/** "The second one slower" asks the same of that one as "slower" does, and a new name orders no other product. */
export function withBareNotes(file: TicketFile): TicketFile {
  const open = openRequests(file)
  const requests = file.requests.map((request) =>
    open.includes(request)
      ? { ...request, text: nameApart(noteIn(file, request.text)).note }
      : request,
  )
  return { ...file, requests }
}

/** A chat when a request came, as if nothing had waited then. */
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
  // Messages count rounds from 0.
  const messages = file.messages.filter(({ revision }) => revision < request.revision)
  return { ...file, requests: [...before, request], messages }
}
