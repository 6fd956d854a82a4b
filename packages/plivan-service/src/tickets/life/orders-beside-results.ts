import type { Job } from '../../orders/job.ts'
import { headlineOf } from '../../orders/offer.ts'
import { changes } from '../../orders/present.ts'
import { readNote } from '../../orders/read-request.ts'
import { nameApart } from '../../words/naming/name-apart.ts'
import { ordersBeside } from '../meant/orders-beside.ts'
import { resultsMeant } from '../meant/results-meant.ts'
import type { Shop } from '../shop.ts'
import { latestRequest, openRequests, planBefore, type TicketFile } from '../ticket-file.ts'
import { workOfPlan } from '../work.ts'
import { askedIn } from './asked-in.ts'
import { finishedIn, noteIn, resultBefore, shownIn } from './finished.ts'
import { replacesWork } from './message-intent.ts'

/** Whether the open requests leave the finished results as they are, and order something else. */
export function ordersBesideResults(file: TicketFile, shop: Shop) {
  const asked = askedInNotes(file, shop)
  const { isNew, jobs, wishes, offer } = asked
  // No finished film becomes one "for Christmas" or "with 20% off".
  const isOffer = headlineOf(offer) !== '' && Object.keys(wishes).length === 0
  return ordersBeside(asked, shownIn(file)) || (isNew && (isOffer || isPlanned(file, jobs, shop)))
}

/** After "A video of the mug", "brighter" means the one that is planned, and none that was made before. */
function isPlanned(file: TicketFile, jobs: Job[], { products }: Shop) {
  const plan = planBefore(file)
  if (plan?.change !== null) return false
  const planned = workOfPlan(plan)
  const { text } = latestRequest(file)
  // Beside a plan for one video, "the first one" and "the picture" are there already.
  const isRow = planned.reduce((sum, { count }) => sum + count, 0) > 1
  const row = planned.map((work, at) => ({ ...work, id: `${at}` }))
  const { named, results } = resultsMeant(text, [...row, ...shownIn(file)], products)
  const isPlace = named.has('place')
  // "20 seconds" means no picture.
  const { wishes } = readNote(text, products)
  const isOfFilm =
    Object.keys(wishes).length > 0 && !changes(wishes, { media: 'image', wishes: {} })
  const isNamed = ({ product }: Job) =>
    row.some(
      (work) =>
        work.product === product &&
        (isPlace || results.includes(work)) &&
        (work.media === 'video' || !isOfFilm),
    )
  return (isRow || !isPlace) && (replacesWork(text) || jobs.every(isNamed))
}

export const askedInNotes = (file: TicketFile, shop: Shop) => askedIn(withBareNotes(file), shop)

/** "The second one slower" asks the same of that one as "slower" does, and a new name orders no other product. */
export function withBareNotes(file: TicketFile): TicketFile {
  const open = openRequests(file)
  const [result = { told: latestRequest(file).answers }] = finishedIn(file)
  const isNameShown = Boolean(resultBefore(result).present?.wishes.name)
  const bareNote = (text: string) => {
    const note = noteIn(file, text)
    return isNameShown ? nameApart(note).note : note
  }
  const requests = file.requests.map((request) =>
    open.includes(request) ? { ...request, text: bareNote(request.text) } : request,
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
