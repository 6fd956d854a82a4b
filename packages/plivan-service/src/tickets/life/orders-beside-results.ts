import type { Job } from '../../orders/job.ts'
import type { Shop } from '../shop.ts'
import { openRequests, type TicketFile } from '../ticket-file.ts'
import { askedIn } from './asked-in.ts'
import { type Edited, finishedIn, noteIn, sameWork } from './finished.ts'

/** Whether the open requests leave the finished results as they are, and order something else. */
export function ordersBesideResults(file: TicketFile, shop: Shop) {
  const { isNew, isMore, namesMedia, jobs, wishes, offer } = askedInNotes(file, shop)
  // "Make the mug brighter" means the video of it that was made beside another one.
  const isThere = (job: Job) => finishedIn(file).some(showsProductOf([job]))
  const isChange =
    Object.keys(wishes).length > 0 ||
    jobs.some(({ each }) => each) ||
    // "The mug costs $30 now"
    offer.price !== undefined
  return isNew && (isMore || namesMedia || !isChange || !jobs.every(isThere))
}

/** Whether a result that was made beside others shows a product of these jobs. */
export const showsProductOf = (jobs: Job[]) => (result: Edited) =>
  jobs.some(({ product }) => product === sameWork(result)?.product)

export const askedInNotes = (file: TicketFile, shop: Shop) => askedIn(withBareNotes(file), shop)

/** "The second one slower" asks the same of that one as "slower" does. */
export function withBareNotes(file: TicketFile): TicketFile {
  const open = openRequests(file)
  const requests = file.requests.map((request) =>
    open.includes(request) ? { ...request, text: noteIn(file, request.text) } : request,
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
