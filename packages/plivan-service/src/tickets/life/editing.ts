import { isDeepStrictEqual } from 'node:util'
import { wouldChange, type CurrentResult } from '../../orders/current-result.ts'
import { omit, type OrderedTake, USUAL_SIDE, type Wishes } from '../../orders/order.ts'
import { PICTURE_SHAPE, USUAL_SHAPE } from '../../orders/own-product.ts'
import { quotesIn } from '../../orders/quotes.ts'
import { withOwnNames } from '../../orders/read-brief.ts'
import { partsToReplace } from '../../words/parts-to-replace.ts'
import { wantsMusic } from '../../words/refusals.ts'
import { textSays } from '../../words/sayings.ts'
import type { Shop } from '../shop.ts'
import { editedResultName, latestRequest, openQuote, type TicketFile } from '../ticket-file.ts'
import { argsOf, type Work } from '../work.ts'
import {
  changedLine,
  drawnAs,
  remakeResult,
  takeAt,
  wantsOtherPlace,
  wishesIn,
  withMusic,
  wordsOnResult,
} from './changing.ts'
import { type EditedResult, isDelivered, resultBefore, workOfResult } from './finished.ts'
import { ideasFor } from './material.ts'
import {
  newestNotes,
  type Note,
  notesAbout,
  notesIn,
  ordersNew,
  resultsOf,
} from './notes-on-results.ts'

/** The finished results that the open requests change. */
export function changedResults(file: TicketFile, shop: Shop): EditedResult[] {
  const named = resultsChangedNow(file, shop)
  if (named.length === 0 || editedResultName(file) !== undefined) return named
  // Of three pictures, "make them square" does not change one that is square already.
  const changed = resultsOf(notesIn(file, shop)).filter((each) => isChanged(file, each, shop))
  // "Make them again" names no change, so it means all of them.
  return changed.length > 0 ? changed.toSorted((a, b) => (a.nth ?? -1) - (b.nth ?? -1)) : named
}

/**
 * The results that the newest message is about: the quoted one, those that it names by place, kind
 * or product, or all of them.
 */
export function resultsChangedNow(file: TicketFile, shop: Shop): EditedResult[] {
  const quoted = editedResultName(file)
  if (quoted !== undefined) {
    const id = openQuote(file)?.variantId ?? ''
    return [{ id, name: quoted, told: latestRequest(file).answers }]
  }
  if (shop.isPast || !isDelivered(file) || ordersNew(file, shop)) return []
  return resultsOf(newestNotes(file, shop))
}

/** Whether the notes on a result would make it a different one. */
function isChanged(file: TicketFile, result: EditedResult, shop: Shop) {
  const notes = notesAbout(file, result, notesIn(file, shop))
  const present = currentResultIn(file, result, shop)
  return (
    notes.some((each) => takes(result, each) || wantsOtherPlace(each.note)) ||
    (present !== undefined && wouldChange(wishesOn(file, result, shop), present))
  )
}

/** The changes that notes ask for on a result, read together with its present words. */
function wishesOn(
  file: TicketFile,
  result: EditedResult,
  shop: Shop,
  notes = notesIn(file, shop),
  work: Work | undefined = resultBefore(result).earlier,
) {
  if (!work) return {}
  const said = notesAbout(file, result, notes).map(({ note }) => note)
  const drawn = drawnAs(resultBefore(result).concept, work, shop)
  return wishesIn(said, withMusic(takeBefore(result, work, shop), drawn), work, shop)
}

/** The take that a result was made from. For an imported result, only its own words are known. */
function takeBefore(result: EditedResult, work: Work, shop: Shop): OrderedTake {
  const { concept, script } = resultBefore(result)
  const { name } = result
  return { name, line: concept ?? name, script: script ?? '', ...takeAt(concept, work, shop) }
}

/** The changes that are asked for on a result. */
export function newWishesFor(file: TicketFile, result: EditedResult, shop: Shop): Wishes {
  const asked = wishesOn(file, result, shop)
  // The price of a picture is one of its lines.
  return workOfResult(result)?.media === 'image' ? omit(asked, ['price']) : asked
}

/** The results that will show the photo or logo that came with the newest words. */
export const resultsTakingPicture = (file: TicketFile, results: EditedResult[], shop: Shop) =>
  results.filter((result) => newestNotes(file, shop).some((note) => takes(result, note)))

/** Only films end with a logo. */
const takes = (result: EditedResult, { photo, logo }: Partial<Note> = {}) =>
  Boolean(photo) || (Boolean(logo) && workOfResult(result)?.media === 'video')

/** A result as it is now, and the changes that the waiting plan would make. */
export function currentResultIn(
  file: TicketFile,
  edited: EditedResult,
  shop: Shop,
): CurrentResult | undefined {
  const { present, earlier, concept } = resultBefore(edited)
  if (!present || !earlier) return present
  const newest = newestNotes(file, shop)
  const earlierNotes = notesIn(file, shop).filter((note) => !newest.includes(note))
  const planned = wishesOn(file, edited, shop, earlierNotes)
  const take = takeAt(concept, earlier, shop)
  const said = take && { ...wordsOnResult(take, earlier, shop), ...take.wishes }
  return { ...present, wishes: { ...said, ...present.wishes }, planned }
}

/**
 * What a change starts from. A second “Another place” starts from the result of the first one, so
 * that it leads to a third place.
 */
export function startOfChange(
  file: TicketFile,
  work: Work,
  result: EditedResult,
  shop: Shop,
  tried: readonly string[] = [],
): EditedResult {
  const notes = notesAbout(file, result, notesIn(file, shop)).map(({ note }) => note)
  const open = new Set(notes.flatMap((note) => [...partsToReplace(note)]))
  const { seconds, lines = [] } = newWishesFor(file, result, shop)
  const areWordsOpen =
    (open.has('words') || open.has('opening')) &&
    !notes.flatMap(quotesIn).some((quote) => lines.includes(quote))
  // "Shorter" or "add “Free shipping”" must not be applied to the same film twice.
  const isOnce = seconds !== undefined || (lines.length > 0 && !areWordsOpen)
  if (open.size === 0 || isOnce) return result
  const edit = editOf(file, workOfResult(result) ?? work, result, shop)
  const [made] = edit.order ? ideasFor(edit, shop) : []
  // There are only a few kinds of music, so all may have been tried.
  if (!made || !shop.isMade(made) || tried.includes(made.url)) return result
  const original = { concept: made.line, script: made.script, args: argsOf(edit, shop) }
  const next = { ...result, told: { ...result.told, original } }
  return startOfChange(file, work, next, shop, [...tried, made.url])
}

/**
 * The work of a round that only changes finished results. Empty if the round is for something new,
 * as after "another one".
 */
export function editsOf(file: TicketFile, work: Work, results: EditedResult[], shop: Shop): Work[] {
  const edits = results.map((result) => editOf(file, workOfResult(result) ?? work, result, shop))
  if (shop.isPast || editedResultName(file) !== undefined) return edits
  return edits.some(({ order }) => !order) ? [] : joinAlike(edits)
}

/** Joins jobs that differ only in their takes, so that they are planned and made as one. */
export const joinAlike = (edits: readonly Work[]) =>
  edits.reduce<Work[]>((jobs, edit) => {
    const alike = jobs.find(
      (job) => isDeepStrictEqual(frameOf(job), frameOf(edit)) && looksNext(job, edit),
    )
    if (!alike?.order) return [...jobs, edit]
    const takes = withOwnNames([alike, edit].flatMap(takesOf))
    const order = { ...alike.order, takes }
    const ideas = alike.ideas && edit.ideas && [...alike.ideas, ...edit.ideas]
    const both = { ...alike, count: takes.length, ideas, order }
    return jobs.map((job) => (job === alike ? both : job))
  }, [])

/** The work of a job without its takes and their shape, to compare jobs. */
const frameOf = ({ order, ...work }: Work) => ({
  ...work,
  ideas: null,
  count: 1,
  order: { ...order, shape: null, look: null, takes: [] },
})

/**
 * Whether a changed result can join a job. Its place in the job decides its look, which must not
 * change.
 */
const looksNext = ({ order: job }: Work, { order: edit }: Work) =>
  edit?.look === undefined || edit.look === (job?.look ?? 0) + (job?.takes.length ?? 0)

const takesOf = ({ order }: Work) =>
  order?.takes.map((take) => ({ ...take, wishes: { shape: order.shape, ...take.wishes } })) ?? []

function editOf(file: TicketFile, work: Work, result: EditedResult, shop: Shop): Work {
  const { present, concept, earlier, imported } = resultBefore(result)
  const made = earlier ?? work
  const all = notesIn(file, shop)
  const notes = notesAbout(file, result, all)
  const wishes = wishesOn(file, result, shop, all, made)
  const isMuted = result.told.isMuted === true && !notes.some(({ note }) => wantsMusic(note))
  // A product that only a photo showed may be in the shop by now.
  const isShown = ({ photo }: Shop['products'][number]) => photo && photo === earlier?.shown?.photo
  const product = shop.product(work.product) ?? shop.products.find(isShown)
  const slug = product?.slug ?? work.product
  const one = { ...work, product: slug, count: 1, ...(isMuted && { isMuted }) }
  const isPlain = Object.keys(wishes).length === 0
  const photo = notes.findLast((each) => each.photo)?.photo ?? imported
  const logo = work.media === 'video' && notes.findLast((each) => each.logo)?.logo
  const isAgain = isPlain && !photo && !logo
  const drawn = earlier && drawnAs(concept, earlier, shop)
  // "Another idea" asks for a new video or picture. Only a quoted result keeps its idea, in another
  // place.
  const isOther =
    isAgain &&
    editedResultName(file) === undefined &&
    notes.some(({ note }) => textSays('otherIdea', note))
  if (shop.isPast || isOther) return one
  const take = takeBefore(result, made, shop)
  const { name, price, photo: shownPhoto } = product ?? { ...result, price: '', photo: null }
  const usual = work.media === 'image' ? PICTURE_SHAPE : USUAL_SHAPE
  const shape = present?.wishes.shape ?? present?.nearestShape ?? usual
  return {
    ...one,
    seconds: wishes.seconds ?? work.seconds,
    ...remakeResult({
      take,
      shown: earlier?.shown ?? { name, price, photo: shownPhoto },
      order: { shape, side: USUAL_SIDE, words: '', ...earlier?.order },
      drawn,
      line: isPlain ? take.line : changedLine(take.line, wishes),
      wishes,
      // A note that names no change asks for other pictures.
      isElsewhere: isAgain || notes.some(({ note }) => wantsOtherPlace(note)),
      sent: { ...(photo && { photo }), ...(logo && { logo }) },
    }),
  }
}
