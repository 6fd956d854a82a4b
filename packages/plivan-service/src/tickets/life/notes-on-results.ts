import { nameApart } from '../../words/naming/name-apart.ts'
import { notesApart } from '../meant/notes-apart.ts'
import type { Shop } from '../shop.ts'
import {
  editedResult,
  latestRequest,
  openNotes,
  openRequests,
  roundOf,
  type TicketFile,
} from '../ticket-file.ts'
import {
  type Edited,
  type Finished,
  finishedIn,
  isDelivered,
  meantIn,
  noteIn,
  shownIn,
} from './finished.ts'
import { ordersBesideResults, withBareNotes, withRequestAlone } from './orders-beside-results.ts'
import { logoOfRequest, photoOfRequest } from './photographed.ts'

/** What an open request says of finished results. It may ask something else of each. */
export interface Note {
  request: TicketFile['requests'][number]
  /** What it says of these, without their names. */
  note: string
  results: Finished[]
  /** What came with it. */
  photo: ReturnType<typeof photoOfRequest>
  logo: ReturnType<typeof logoOfRequest>
}

let last: { file: TicketFile; shop: Shop; notes: Note[] } | undefined

/**
 * What is asked of the results in all open requests, each of which counts for those that it names. What was refused
 * belongs to no plan.
 */
export function notesIn(file: TicketFile, shop: Shop) {
  // A chat is read many times while it is planned.
  if (last?.file !== file || last.shop !== shop) last = { file, shop, notes: readNotes(file, shop) }
  return last.notes
}

function readNotes(file: TicketFile, shop: Shop) {
  const newest = latestRequest(file)
  return openNotes(file).reduce<Note[]>((before, request) => {
    const alone = withRequestAlone(file, request)
    if (request !== newest && wasAnswered(alone)) return before
    const { text } = request
    const apart = notesApart(text, shownIn(alone), shop.products)
    const results = resultsMeantAfter(alone, before, shop)
    const said = apart.length > 1 ? apart : [{ note: noteIn(alone, text), results }]
    const { named, isInstead } = meantIn(alone, text, shop)
    const kept = isInstead && named.size > 0 ? onlyOf(results, before) : before
    const [photo, logo] = [photoOfRequest(alone), logoOfRequest(alone)]
    return [...kept, ...said.map((each) => ({ ...each, request, photo, logo }))]
  }, [])
}

/** Those of the newest words. */
export const newestNotes = (file: TicketFile, shop: Shop) =>
  notesIn(file, shop).filter(({ request }) => request.id === latestRequest(file).id)

/** The chat as if each note had come alone: "one darker, one brighter" asks for nothing that cannot be. */
export function withNotesApart(file: TicketFile, shop: Shop): TicketFile[] {
  const bare = withBareNotes(file)
  const notes = newestNotes(file, shop)
  if (notes.length < 2) return [bare]
  const request = latestRequest(bare)
  return notes.map(({ note }) => ({
    ...bare,
    requests: [...bare.requests.slice(0, -1), { ...request, text: nameApart(note).note }],
  }))
}

/** Whether the open requests before the newest only change finished results, and order nothing. */
export function isApart(file: TicketFile, shop: Shop) {
  const earlier = openRequests(file).slice(0, -1)
  return (
    isDelivered(file) &&
    editedResult(file) === undefined &&
    earlier.every((request) => !ordersBesideResults(withRequestAlone(file, request), shop))
  )
}

/** Whether the newest words got an answer, and no plan. */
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

/** The results that the newest words mean, after those of which something was asked before. */
function resultsMeantAfter(file: TicketFile, before: Note[], shop: Shop) {
  const { text } = latestRequest(file)
  const { named, isPlural, results } = meantIn(file, text, shop)
  const earlier = before.findLast((note) => note.results.length > 0)?.results
  if (!earlier) return results
  if (named.size === 0) {
    // "Make it square" goes on with the last, and "make them square" with all.
    const all = isPlural ? resultsOf(before) : earlier
    return isPlural && all.length === 1 ? finishedIn(file) : all
  }
  if (named.has('place') && !named.has('kind')) {
    // "The first one" is a picture after "the pictures".
    const kind = before.findLast(({ request }) =>
      meantIn(file, request.text, shop).named.has('kind'),
    )
    const row = shownIn(file).filter(({ media }) =>
      kind?.results.some((each) => each.media === media),
    )
    return row.length > 1 ? meantIn(file, text, shop, row).results : results
  }
  // "The video" and "the mug" may be the one of two that was named before.
  const known = results.filter(({ id }) => earlier.some((each) => each.id === id))
  const isOne = !isPlural && !named.has('title') && !named.has('place')
  return isOne && known.length > 0 ? known : results
}

/** Whether the newest words order something else than a change of finished results. */
export const ordersNew = (file: TicketFile, shop: Shop) =>
  // "And the mug slower" orders no mug beside the lamp that was to be changed before.
  isApart(file, shop)
    ? ordersBesideResults(withRequestAlone(file, latestRequest(file)), shop)
    : ordersBesideResults(file, shop)

/** Those of the notes that are about one result. */
export const notesAbout = (file: TicketFile, { id }: Edited, notes: Note[]) =>
  editedResult(file) === undefined
    ? notes.filter(({ results }) => results.some((each) => each.id === id))
    : notes
