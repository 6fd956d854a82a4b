import { whyUndone } from '../../orders/why-undone.ts'
import type { Shop } from '../shop.ts'
import {
  editedResult,
  latestRequest,
  openNotes,
  openRequests,
  planBefore,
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
  productsBeside,
  shownIn,
} from './finished.ts'
import { ordersBesideResults, withRequestAlone } from './orders-beside-results.ts'
import { logoOfRequest, photoOfRequest } from './photographed.ts'

type Request = TicketFile['requests'][number]

/** What an open request says of finished results. */
export interface Note {
  text: string
  /** The same without the names of these results. */
  note: string
  results: Finished[]
  /** What came with it. */
  photo: ReturnType<typeof photoOfRequest>
  logo: ReturnType<typeof logoOfRequest>
}

let last: { file: TicketFile; shop: Shop; isApart: boolean; notes: Note[] } | undefined

/** A chat is read many times while it is planned. */
function readingOf(file: TicketFile, shop: Shop) {
  if (last?.file !== file || last.shop !== shop) {
    const isApart = changesApart(file, shop)
    const notes = isApart ? notesApart(file, shop) : notesTogether(file, shop)
    last = { file, shop, isApart, notes }
  }
  return last
}

/** What is asked of the results in all open requests. What was refused belongs to no plan. */
export const notesIn = (file: TicketFile, shop: Shop) => readingOf(file, shop).notes

/** Whether each of several open requests counts only for the finished results that it names. */
export const isApart = (file: TicketFile, shop: Shop) => readingOf(file, shop).isApart

/** A plan for something new is changed as a whole, and so is a result that somebody quotes. */
function changesApart(file: TicketFile, shop: Shop) {
  const earlier = openRequests(file).slice(0, -1)
  return (
    earlier.length > 0 &&
    isDelivered(file) &&
    editedResult(file) === undefined &&
    planBefore(file)?.change !== null &&
    earlier.every((request) => !ordersBesideResults(withRequestAlone(file, request), shop))
  )
}

function notesApart(file: TicketFile, shop: Shop) {
  const newest = latestRequest(file)
  return openRequests(file)
    .reduce<(Note & { isAnswered: boolean })[]>((before, request) => {
      const alone = withRequestAlone(file, request)
      const isAnswered = request !== newest && wasAnswered(alone)
      const results = resultsMeantAfter(alone, before, shop)
      const { named, isInstead } = meantIn(alone, request.text, shop)
      const takesBack = isInstead && named.size > 0 && !isAnswered
      return [
        ...(takesBack ? onlyOf(results, before) : before),
        { ...noteOf(alone, request), results, isAnswered },
      ]
    }, [])
    .filter(
      ({ results, isAnswered }, at, { length }) =>
        at === length - 1 || (results.length > 0 && !isAnswered),
    )
}

/** Whether the newest words got an answer, and no plan. */
const wasAnswered = (file: TicketFile) =>
  Boolean(
    file.messages.findLast(({ role, revision }) => role === 'agent' && revision === roundOf(file))
      ?.text,
  )

const onlyOf = <Some extends Note>(results: Finished[], notes: Some[]) =>
  notes.map((each) => ({
    ...each,
    results: each.results.filter(({ id }) => results.some((kept) => kept.id === id)),
  }))

function notesTogether(file: TicketFile, shop: Shop) {
  const results = resultsTogether(file, shop)
  return openNotes(file)
    .filter((request, at, { length }) => at === length - 1 || !wasRefused(file, request, shop))
    .map((request) => ({ ...noteOf(file, request), results }))
}

const noteOf = (file: TicketFile, { text }: Request) => ({
  text,
  note: noteIn(file, text),
  photo: photoOfRequest(file),
  logo: logoOfRequest(file),
})

/** Words that name no result go on with those before: "make it square" with the last, "make them" with all. */
function resultsBefore(file: TicketFile, isPlural: boolean, before: Note[]) {
  if (!isPlural) return lastResults(before)
  const all = resultsOf(before)
  return all.length > 1 ? all : finishedIn(file)
}

const lastResults = (notes: Note[]) =>
  notes.findLast(({ results }) => results.length > 0)?.results ?? []

/** All results that notes are about, each once. */
export const resultsOf = (notes: Note[]) => [
  ...new Map(notes.flatMap(({ results }) => results.map((each) => [each.id, each]))).values(),
]

/** The results that the newest words mean, after those of which something was asked before. */
function resultsMeantAfter(file: TicketFile, before: Note[], shop: Shop) {
  const { text } = latestRequest(file)
  const { named, isPlural, results } = meantIn(file, text, shop)
  const earlier = lastResults(before)
  if (earlier.length === 0) return results
  if (named.size === 0) return resultsBefore(file, isPlural, before)
  if (named.has('place') && !named.has('kind')) {
    // "The first one" is a picture after "the pictures".
    const kind = before.findLast((note) => meantIn(file, note.text, shop).named.has('kind'))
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

/** The results that the open requests name, the newest first, or all of them. */
function resultsTogether(file: TicketFile, shop: Shop) {
  const meant = openNotes(file).map(({ text }) => meantIn(file, text, shop))
  return meant.findLast(({ named }) => named.size > 0)?.results ?? finishedIn(file)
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

const wasRefused = (file: TicketFile, request: Request, shop: Shop) =>
  whyUndone(noteIn(file, request.text), productsBeside(file, shop)) !== undefined
