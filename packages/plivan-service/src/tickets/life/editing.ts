import { isDeepStrictEqual } from 'node:util'
import { OrderedShapeSchema } from '../../media/made/made-files.ts'
import { repriced } from '../../orders/drawn-creative.ts'
import { omit, type Order, USUAL_SIDE, type Wishes } from '../../orders/order.ts'
import { PICTURE_SHAPE, USUAL_SHAPE } from '../../orders/own-product.ts'
import { changes, type Present } from '../../orders/present.ts'
import { readNote } from '../../orders/read-request.ts'
import { whyUndone } from '../../orders/why-undone.ts'
import { wantsMusic } from '../../words/refusals.ts'
import type { Shop } from '../shop.ts'
import { editedResult, latestRequest, openQuote, type TicketFile } from '../ticket-file.ts'
import type { Work } from '../work.ts'
import {
  changedLine,
  drawnAs,
  takeAt,
  takeFrom,
  type Told,
  wantsOtherPlace,
  wishesIn,
  writtenOn,
} from './changing.ts'
import { type Edited, isDelivered, productsBeside, resultBefore, sameWork } from './finished.ts'
import {
  isApart,
  type Note,
  notesAbout,
  notesIn,
  ordersNew,
  resultsOf,
} from './notes-on-results.ts'

/** The finished results that the open requests change. */
export function changedResults(file: TicketFile, shop: Shop): Edited[] {
  const now = changedNow(file, shop)
  if (now.length === 0 || !isApart(file, shop)) return now
  return resultsOf(notesIn(file, shop))
    .filter((each) => isChanged(file, each, shop))
    .toSorted((a, b) => (a.nth ?? -1) - (b.nth ?? -1))
}

/**
 * Those that the newest words change: the one that they quote, those that they name by their place, kind
 * or product, or all of them.
 */
export function changedNow(file: TicketFile, shop: Shop): Edited[] {
  const quoted = editedResult(file)
  if (quoted !== undefined) {
    const id = openQuote(file)?.variantId ?? ''
    return [{ id, name: quoted, told: latestRequest(file).answers }]
  }
  if (shop.isPast || !isDelivered(file) || ordersNew(file, shop)) return []
  const { note = '', results: named = [] } = notesIn(file, shop).at(-1) ?? {}
  const pictured = takingPicture(file, named, shop)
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
    (result) => !whyUndone(note, productsBeside(file, shop), presentIn(file, result, shop)),
  )
  if (changing.length === 0) return named
  // "Make the first one again" is no change, which a plan for the second one could hold.
  return isApart(file, shop) ? changing.filter((each) => isChanged(file, each, shop)) : changing
}

/** Whether all that is asked of a result makes another one of it. */
function isChanged(file: TicketFile, result: Edited, shop: Shop) {
  const notes = notesAbout(file, result, notesIn(file, shop))
  if (notes.some((each) => takes(result, each))) return true
  const [present, wishes] = [presentIn(file, result, shop), wishesOn(file, result, shop)]
  // Nobody knows how a result is that has left the Library.
  return present && wishes
    ? changes(wishes, present)
    : notes.some(({ note }) => Object.keys(readNote(note, shop.products).wishes).length > 0)
}

/** All that the open requests ask of a result. */
function wishesOn(file: TicketFile, result: Edited, shop: Shop) {
  const work = sameWork(result)
  return work && wishesFor(result, notesAbout(file, result, notesIn(file, shop)), work, shop)
}

/** What becomes new about a result. */
export function newOn(file: TicketFile, result: Edited, shop: Shop): Wishes {
  const before = new Map(Object.entries(presentIn(file, result, shop)?.wishes ?? {}))
  const asked = wishesOn(file, result, shop) ?? {}
  const kept = Object.entries(asked).flatMap(([key, wish]) =>
    isDeepStrictEqual(wish, before.get(key)) ? key : [],
  )
  // The price of a picture stands among its words.
  return omit(asked, sameWork(result)?.media === 'image' ? [...kept, 'price'] : kept)
}

/** The results into which a picture goes that came with the newest words. */
export const takingPicture = (file: TicketFile, results: Edited[], shop: Shop) =>
  results.filter((result) => takes(result, notesIn(file, shop).at(-1)))

/** Only films end with a logo. */
const takes = (result: Edited, { photo, logo }: Partial<Note> = {}) =>
  Boolean(photo) || (Boolean(logo) && sameWork(result)?.media === 'video')

/** A result as it is, and as a plan that waits would change it. */
export function presentIn(file: TicketFile, edited: Edited, shop: Shop): Present | undefined {
  const { present, earlier, concept } = resultBefore(edited)
  if (!present || !earlier) return present
  const notes = notesAbout(file, edited, notesIn(file, shop).slice(0, -1))
  const planned = wishesFor(edited, notes, earlier, shop)
  const take = takeAt(concept, earlier, shop)
  const said = take && { ...writtenOn(take, earlier, shop), ...take.wishes }
  return { ...present, wishes: { ...said, ...present.wishes }, planned }
}

/** What notes ask of a result, read beside what it says now. */
function wishesFor(edited: Edited, notes: Note[], work: Work, shop: Shop) {
  const { concept, script, earlier } = resultBefore(edited)
  const made = { ...earlier, ...work }
  const told = { line: concept ?? '', script: script ?? '', ...takeAt(concept, made, shop) }
  return wishesOf(notes, told, made, shop)
}

const wishesOf = (notes: Note[], told: Told, work: Work, shop: Shop) =>
  notes.reduce<Wishes>((all, { note }) => {
    const now = { ...told, wishes: { ...told.wishes, ...all } }
    return { ...all, ...wishesIn(note, now, work, shop) }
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
    const alike = jobs.find(
      (job) => isDeepStrictEqual(frameOf(job), frameOf(edit)) && looksNext(job, edit),
    )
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
  order: { ...order, shape: null, look: null, takes: [] },
})

/** Each take of a job looks as its place says, and what was changed shall look as before. */
const looksNext = ({ order: job }: Work, { order: edit }: Work) =>
  edit?.look === undefined || edit.look === (job?.look ?? 0) + (job?.takes.length ?? 0)

const takesOf = ({ order }: Work) =>
  order?.takes.map((take) => ({ ...take, wishes: { shape: order.shape, ...take.wishes } })) ?? []

function editOf(file: TicketFile, work: Work, result: Edited, shop: Shop): Work {
  const { name: edited } = result
  const { present, concept, script: written, earlier, known, imported } = resultBefore(result)
  const ready = shop.creatives(work.media, work.product).find(({ title }) => title === edited)
  const line = known?.line ?? concept ?? ready?.line ?? edited
  const made = known ?? (ready && takeFrom(ready))
  const drawn = earlier && drawnAs(concept, earlier, shop)
  const heard = drawn?.music && { music: drawn.music }
  const told = { name: edited, script: written ?? '', ...made, line }
  const notes = notesAbout(file, result, notesIn(file, shop))
  const now = { ...told, wishes: { ...heard, ...told.wishes } }
  const wishes = wishesOf(notes, now, { ...earlier, ...work }, shop)
  const isMuted = result.told.isMuted === true && !notes.some(({ note }) => wantsMusic(note))
  // What only a photo showed belongs to the shop by now.
  const isShown = ({ photo }: Shop['products'][number]) => photo && photo === earlier?.shown?.photo
  const product = shop.product(work.product) ?? shop.products.find(isShown)
  const slug = product?.slug ?? work.product
  const one = { ...work, product: slug, count: 1, ...(isMuted && { isMuted }) }
  const isPlain = Object.keys(wishes).length === 0
  const photo = notes.findLast((each) => each.photo)?.photo ?? imported
  const logo = work.media === 'video' && notes.findLast((each) => each.logo)?.logo
  const isAgain = isPlain && !photo && !logo
  if (shop.isPast || (isAgain && !drawn && shop.isStocked(work.product))) return one
  // Whoever names no change wants to see other pictures.
  const isElsewhere = isAgain || notes.some(({ note }) => wantsOtherPlace(note))
  const shown = earlier?.shown ??
    (product && { name: product.name, price: product.price, photo: product.photo }) ?? {
      name: edited,
      price: '',
      photo: null,
    }
  const usual = work.media === 'image' ? PICTURE_SHAPE : USUAL_SHAPE
  const shape =
    present?.wishes.shape ??
    present?.nearestShape ??
    OrderedShapeSchema.safeParse(ready?.ratio).data
  const take = {
    ...told,
    hook: told.hook ?? line,
    line: isPlain ? line : changedLine(line, wishes),
    wishes: { ...(isElsewhere && (heard || { isElsewhere })), ...told.wishes, ...wishes },
  }
  const order: Order = {
    shape: earlier?.order?.shape ?? shape ?? usual,
    side: earlier?.order?.side ?? USUAL_SIDE,
    music: earlier?.order?.music,
    words: earlier?.order?.words ?? '',
    look: drawn && drawn.look + (isElsewhere ? 1 : 0),
    takes: [repriced(take, told.wishes?.price ?? shown.price, wishes.price)],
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
