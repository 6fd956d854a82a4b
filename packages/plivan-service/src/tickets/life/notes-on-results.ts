import { splitOffName } from '../../words/naming/split-off-name.ts'
import { TAKEN_BACK } from '../../words/without-taken-back.ts'
import { notesByResult } from '../meant/notes-by-result.ts'
import type { Shop } from '../shop.ts'
import {
  editedResultName,
  latestRequest,
  openNotes,
  openRequests,
  roundOf,
  type TicketFile,
} from '../ticket-file.ts'
import {
  type EditedResult,
  type Finished,
  finishedIn,
  isDelivered,
  resultsMeantIn,
  noteIn,
  resultsWithProducts,
} from './finished.ts'
import { ordersBesideResults, withBareNotes, withRequestAlone } from './orders-beside-results.ts'
import { logoOfRequest, photoOfRequest } from './photographed-product.ts'

/**
 * What an open request says about finished results. A request has several notes if it asks for
 * different changes.
 */
export interface Note {
  request: TicketFile['requests'][number]
  /** The words about these results, without the results' names. */
  note: string
  results: Finished[]
  /** The pictures that were sent with the request. */
  photo: ReturnType<typeof photoOfRequest>
  logo: ReturnType<typeof logoOfRequest>
}

let last: { file: TicketFile; shop: Shop; notes: Note[] } | undefined

/**
 * The notes on finished results in all open requests. Earlier requests that got an answer instead
 * of a plan are left out.
 */
export function notesIn(file: TicketFile, shop: Shop) {
  // Cached, because planning reads the notes of a chat many times.
  if (last?.file !== file || last.shop !== shop) last = { file, shop, notes: readNotes(file, shop) }
  return last.notes
}

function readNotes(file: TicketFile, shop: Shop) {
  const newest = latestRequest(file)
  return openNotes(file).reduce<Note[]>((before, request) => {
    const alone = withRequestAlone(file, request)
    if (request !== newest && (request.text === TAKEN_BACK || wasAnswered(alone))) return before
    const { text } = request
    const apart = notesByResult(text, resultsWithProducts(alone), shop.products)
    const results = resultsMeantAfter(alone, before, shop)
    const said = apart.length > 1 ? apart : [{ note: noteIn(alone, text), results }]
    const { named, isInstead } = resultsMeantIn(alone, text, shop)
    const kept = isInstead && named.size > 0 ? onlyOf(results, before) : before
    const [photo, logo] = [photoOfRequest(alone), logoOfRequest(alone)]
    return [...kept, ...said.map((each) => ({ ...each, request, photo, logo }))]
  }, [])
}

/** The notes in the newest request. */
export const newestNotes = (file: TicketFile, shop: Shop) =>
  notesIn(file, shop).filter(({ request }) => request.id === latestRequest(file).id)

/**
 * One copy of the chat for each note in the newest request, so that "one darker, one brighter" is
 * not read as a contradiction.
 */
export function withNotesApart(file: TicketFile, shop: Shop): TicketFile[] {
  const bare = withBareNotes(file)
  const notes = newestNotes(file, shop)
  if (notes.length < 2) return [bare]
  const request = latestRequest(bare)
  return notes.map(({ note }) => ({
    ...bare,
    requests: [...bare.requests.slice(0, -1), { ...request, text: splitOffName(note).note }],
  }))
}

/** Whether the open requests before the newest only change finished results. */
export function hasOnlyEditsBefore(file: TicketFile, shop: Shop) {
  const earlier = openRequests(file).slice(0, -1)
  return (
    isDelivered(file) &&
    editedResultName(file) === undefined &&
    earlier.every((request) => !ordersBesideResults(withRequestAlone(file, request), shop))
  )
}

/** Whether the newest request got an answer instead of a plan. */
const wasAnswered = (file: TicketFile) =>
  Boolean(
    file.messages.findLast(({ role, revision }) => role === 'agent' && revision === roundOf(file))
      ?.text,
  )

const onlyOf = (results: Finished[], notes: Note[]) =>
  notes.map((each) => ({
    ...each,
    results: each.results.filter(({ id }) => results.some((kept) => kept.id === id)),
  }))

/** All results that notes are about, each once. */
export const resultsOf = (notes: Note[]) => [
  ...new Map(notes.flatMap(({ results }) => results.map((each) => [each.id, each]))).values(),
]

/**
 * The results that the newest request means. Words such as "it" refer to the results of earlier
 * notes.
 */
function resultsMeantAfter(file: TicketFile, before: Note[], shop: Shop) {
  const { text } = latestRequest(file)
  const { named, isPlural, results } = resultsMeantIn(file, text, shop)
  const earlier = before.findLast((note) => note.results.length > 0)?.results
  if (!earlier) return results
  if (named.size === 0) {
    // "Make it square" means the results of the last note, and "make them square" those of all
    // notes.
    const all = isPlural ? resultsOf(before) : earlier
    return isPlural && all.length === 1 ? finishedIn(file) : all
  }
  if (named.has('place') && !named.has('kind')) {
    // After "the pictures", "the first one" means the first picture.
    const kind = before.findLast(({ request }) =>
      resultsMeantIn(file, request.text, shop).named.has('kind'),
    )
    const row = resultsWithProducts(file).filter(({ media }) =>
      kind?.results.some((each) => each.media === media),
    )
    return row.length > 1 ? resultsMeantIn(file, text, shop, row).results : results
  }
  // If there are two videos, "the video" means the one that was mentioned earlier.
  const known = results.filter(({ id }) => earlier.some((each) => each.id === id))
  const isOne = !isPlural && !named.has('title') && !named.has('place')
  return isOne && known.length > 0 ? known : results
}

/** Whether the newest request orders something other than a change to finished results. */
export const ordersNew = (file: TicketFile, shop: Shop) =>
  // After a change to the lamp's video, "And the mug slower" changes the mug's video and orders no
  // new one.
  hasOnlyEditsBefore(file, shop)
    ? ordersBesideResults(withRequestAlone(file, latestRequest(file)), shop)
    : ordersBesideResults(file, shop)

/** The notes that are about one result. */
export const notesAbout = (file: TicketFile, { id }: EditedResult, notes: Note[]) =>
  editedResultName(file) === undefined
    ? notes.filter(({ results }) => results.some((each) => each.id === id))
    : notes
