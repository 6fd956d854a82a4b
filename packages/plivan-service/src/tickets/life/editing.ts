import { isDeepStrictEqual } from 'node:util'
import { OrderedShapeSchema } from '../../media/made/made-files.ts'
import type { Job } from '../../orders/job.ts'
import { type Order, USUAL_SIDE, type Wishes } from '../../orders/order.ts'
import { USUAL_SHAPE } from '../../orders/own-product.ts'
import { mayQuote } from '../../orders/quotes.ts'
import { readNote } from '../../orders/read-request.ts'
import { wantsMusic } from '../../orders/read-wishes.ts'
import { changes, type Present, whyUndone } from '../../orders/why-undone.ts'
import type { Shop } from '../shop.ts'
import {
  editedResult,
  latestRequest,
  openQuote,
  openRequests,
  type TicketFile,
} from '../ticket-file.ts'
import type { Work } from '../work.ts'
import { askedIn } from './asked-in.ts'
import { changedLine, saidBy, type Told, wishesIn } from './changing.ts'
import {
  type Edited,
  finishedIn,
  isDelivered,
  meantIn,
  noteIn,
  resultBefore,
  sameWork,
} from './finished.ts'
import { logoOfRequest, photoOfRequest } from './photographed.ts'

/**
 * The finished results that the newest words change: the one that they quote, those that they name by
 * their place, kind or product, or all of them.
 */
export function changedResults(file: TicketFile, shop: Shop): Edited[] {
  const quoted = editedResult(file)
  if (quoted !== undefined) {
    const id = openQuote(file)?.variantId ?? ''
    return [{ id, name: quoted, told: latestRequest(file).answers }]
  }
  if (shop.isPast || !isDelivered(file) || asksAnew(file, shop)) return []
  const { variantIds } = meantIn(file, openRequests(file).map(textOf).join('\n'))
  const meant = finishedIn(file).filter(({ id }) => variantIds.includes(id))
  const ofProducts = meant.filter(isOf(askedNow(file, shop).jobs))
  const named = ofProducts.length > 0 ? ofProducts : meant
  const pictured = takingPicture(file, named)
  const note = changesAsked(file, shop).at(-1) ?? ''
  if (pictured.length > 0) {
    // "Add our logo and make both brighter" also changes the picture beside the film.
    const { wishes } = readNote(note, shop.products)
    return named.filter((each) => {
      const present = presentIn(file, each, shop)
      return pictured.includes(each) || (present && changes(wishes, present))
    })
  }
  // Of three pictures, "make them square" leaves one that is square already.
  const changing = named.filter(
    (result) => !whyUndone(note, shop.products, presentIn(file, result, shop)),
  )
  return changing.length > 0 ? changing : named
}

/** The results into which a picture goes that came with the words. Only films end with a logo. */
export function takingPicture(file: TicketFile, results: Edited[]) {
  if (photoOfRequest(file)) return results
  return logoOfRequest(file) ? results.filter((each) => sameWork(each)?.media === 'video') : []
}

/** Whether the open requests leave the finished results as they are, and order something else. */
export function asksAnew(file: TicketFile, shop: Shop) {
  const { isNew, isMore, namesMedia, jobs, wishes } = askedNow(file, shop)
  // "Make the mug brighter" means the video of it that was made beside another one.
  const isThere = (job: Job) => finishedIn(file).some(isOf([job]))
  const isChange = Object.keys(wishes).length > 0 || jobs.some(({ each }) => each)
  return isNew && (isMore || namesMedia || !isChange || !jobs.every(isThere))
}

/** Whether a result that was made beside others shows a product of these jobs. */
const isOf = (jobs: Job[]) => (result: Edited) =>
  jobs.some(({ product }) => product === sameWork(result)?.product)

const askedNow = (file: TicketFile, shop: Shop) => askedIn(withNotes(file), shop)

/** "The second one slower" asks the same of that one as "slower" does. */
export function withNotes(file: TicketFile): TicketFile {
  const open = openRequests(file)
  const requests = file.requests.map((request) =>
    open.includes(request) ? { ...request, text: noteIn(file, textOf(request)) } : request,
  )
  return { ...file, requests }
}

const textOf = ({ text }: TicketFile['requests'][number]) => text

/** A result as it is, and as a plan that waits would change it. */
export function presentIn(file: TicketFile, edited: Edited, shop: Shop): Present | undefined {
  const { present, concept, script, earlier, known } = resultBefore(edited)
  if (!present || !earlier) return present
  const told = { line: concept ?? '', script: script ?? '', ...known }
  const planned = wishesOf(changesAsked(file, shop).slice(0, -1), told, earlier, shop)
  return { ...present, wishes: { ...known?.wishes, ...present.wishes }, planned }
}

/** What is asked of the results in all open requests. What was refused belongs to no plan. */
export const changesAsked = (file: TicketFile, shop: Shop) =>
  openRequests(file)
    .filter((request, at, { length }) => at === length - 1 || !wasRefused(file, request, shop))
    .map((request) => noteIn(file, textOf(request)))

function wasRefused(file: TicketFile, request: TicketFile['requests'][number], shop: Shop) {
  const note = noteIn(file, textOf(request))
  if (!mayQuote(note)) return whyUndone(note, shop.products) !== undefined
  // The plan for something new reads such words, and then nothing is answered.
  return file.messages.some(
    ({ role, text, revision }) => role === 'agent' && text && revision === request.revision - 1,
  )
}

const wishesOf = (changes: string[], told: Told, work: Work, shop: Shop) =>
  changes.reduce<Wishes>((all, text) => {
    const now = { ...told, wishes: { ...told.wishes, ...all } }
    return { ...all, ...wishesIn(text, now, work, shop) }
  }, {})

/**
 * The work of a round that changes finished results and nothing else. Empty when it is for something
 * new, as after "another one".
 */
export function editsOf(file: TicketFile, work: Work, results: Edited[], shop: Shop): Work[] {
  const edits = results.map((result) => editOf(file, sameWork(result) ?? work, result, shop))
  if (shop.isPast || editedResult(file) !== undefined) return edits
  if (edits.some(({ order }) => !order)) return []
  return edits.reduce<Work[]>((jobs, edit) => {
    const alike = jobs.find((job) => isDeepStrictEqual(frameOf(job), frameOf(edit)))
    if (!alike?.order) return [...jobs, edit]
    const takes = [alike, edit].flatMap(takesOf)
    const both = { ...alike, count: takes.length, order: { ...alike.order, takes } }
    return jobs.map((job) => (job === alike ? both : job))
  }, [])
}

/** All of a job's work but its takes, each of which keeps a shape of its own. */
const frameOf = ({ order, ...work }: Work) => ({
  ...work,
  count: 1,
  order: { ...order, shape: null, takes: [] },
})

const takesOf = ({ order }: Work) =>
  order?.takes.map((take) => ({ ...take, wishes: { shape: order.shape, ...take.wishes } })) ?? []

function editOf(file: TicketFile, work: Work, result: Edited, shop: Shop): Work {
  const { name: edited } = result
  const { present, concept, script: written, earlier, known } = resultBefore(result)
  const ready = shop.creatives(work.media, work.product).find(({ title }) => title === edited)
  const line = known?.line ?? concept ?? ready?.line ?? edited
  const script = written ?? ready?.script ?? ''
  const before = known ? known.wishes : saidBy(ready)
  const told = { line, script, ...known, wishes: before }
  const wishes = wishesOf(changesAsked(file, shop), told, work, shop)
  const isMuted = result.told.isMuted === true && !changesAsked(file, shop).some(wantsMusic)
  const one = { ...work, count: 1, ...(isMuted && { isMuted }) }
  const isPlain = Object.keys(wishes).length === 0
  const photo = photoOfRequest(file)
  const logo = work.media === 'video' && logoOfRequest(file)
  if (shop.isPast || (isPlain && !photo && !logo && shop.isStocked(work.product))) return one
  const product = shop.product(work.product)
  const shown = earlier?.shown ??
    (product && { name: product.name, price: product.price, photo: product.photo }) ?? {
      name: edited,
      price: '',
      photo: null,
    }
  const shape = present?.wishes.shape ?? OrderedShapeSchema.safeParse(ready?.ratio).data
  const order: Order = {
    shape: earlier?.order?.shape ?? shape ?? USUAL_SHAPE,
    side: earlier?.order?.side ?? USUAL_SIDE,
    words: earlier?.order?.words ?? '',
    takes: [
      {
        name: edited,
        script,
        ...known,
        hook: known?.hook ?? line,
        line: isPlain ? line : changedLine(line, wishes),
        wishes: { ...before, ...wishes },
      },
    ],
  }
  return {
    ...one,
    seconds: wishes.seconds ?? work.seconds,
    order,
    shown: {
      ...shown,
      ...(photo && { photo }),
      ...(logo && { logo }),
      ...(wishes.price && { price: wishes.price }),
    },
  }
}
