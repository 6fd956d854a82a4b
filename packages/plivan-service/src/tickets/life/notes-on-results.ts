import { productsNamed } from '../../orders/product-names.ts'
import { withoutQuotes } from '../../orders/quotes.ts'
import { whyUndone } from '../../orders/why-undone.ts'
import { meantResults, namesMedia, ofKindNamed } from '../meant-results.ts'
import { placesIn } from '../named-places.ts'
import { productsSpokenOf } from '../products-spoken-of.ts'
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
  noteIn,
  productsBeside,
  sameWork,
} from './finished.ts'
import {
  askedInNotes,
  ordersBesideResults,
  showsProductOf,
  withRequestAlone,
} from './orders-beside-results.ts'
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
      const named = resultsNamed(alone, before, shop)
      const takesBack = named && !isAnswered && TAKES_BACK.test(request.text)
      const results = named ?? resultsBefore(request, before)
      return [
        ...(takesBack ? onlyOf(named, before) : before),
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

/** "Only the second one", "the second one instead" and "no, the second one" leave the others as they are. */
const TAKES_BACK =
  /\b(?:only|just) (?:the|my|our)\b|\binstead\b(?! of)|^\W*(?:no[,.!]|sorry|i meant?\b)/i

const onlyOf = <Some extends Note>(results: Finished[], notes: Some[]) =>
  notes.map((each) => ({
    ...each,
    results: each.results.filter(({ id }) => results.some((kept) => kept.id === id)),
  }))

function notesTogether(file: TicketFile, shop: Shop) {
  const results = namedResults(file, shop)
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
const resultsBefore = ({ text }: Request, before: Note[]) =>
  /\b(?:both|all|them|they|these|those)\b/i.test(withoutQuotes(text))
    ? resultsOf(before)
    : lastResults(before)

const lastResults = (notes: Note[]) =>
  notes.findLast(({ results }) => results.length > 0)?.results ?? []

/** All results that notes are about, each once. */
export const resultsOf = (notes: Note[]) => [
  ...new Map(notes.flatMap(({ results }) => results.map((each) => [each.id, each]))).values(),
]

/** "Both brighter", but not "make it both brighter and slower" */
const BOTH = /\bboth\b(?! \w+ and\b)/i
const PLURAL = /\b(?:both|videos|clips|films|pictures|pics|photos|images)\b/i

/** The results that the newest words name, if they name any. */
function resultsNamed(file: TicketFile, before: Note[], shop: Shop) {
  const { text } = latestRequest(file)
  const isPlace = placesIn(text) !== undefined
  // "The first one" is a picture after "the pictures", if there are several.
  const kind = before.findLast((each) => namesMedia(each.text))?.text ?? ''
  const row = isPlace && !namesMedia(text) ? ofKindNamed(kind, finishedIn(file)) : []
  const inRow = row.length > 1 ? namedResults(file, shop, row) : []
  const named = inRow.length > 0 ? inRow : namedResults(file, shop)
  const earlier = lastResults(before)
  if (earlier.length === 0) return named
  const isKind = namesMedia(text)
  const isProduct = productsNamed(withoutQuotes(text), shop.products).length > 0
  const isBoth = named.length === 2 && BOTH.test(text)
  const isTitled = !isPlace && meantResults(text, finishedIn(file)).note !== text
  if (!isPlace && !isKind && !isProduct && !isBoth && !isTitled) return undefined
  // "The video" and "the mug" may be the one of two that was named before.
  const known = named.filter(({ id }) => earlier.some((each) => each.id === id))
  const isSeveral =
    isPlace ||
    isTitled ||
    PLURAL.test(text) ||
    (isKind && areUnlike(named.map(({ media }) => media))) ||
    (isProduct && areUnlike(named.map((each) => sameWork(each)?.product)))
  return isSeveral || known.length === 0 ? named : known
}

/** "The lamp and the mug" are unlike products, and "the video and the picture" unlike kinds. */
const areUnlike = (names: unknown[]) => new Set(names).size > 1

/** The results that the open requests name by their place, kind or product, or all of them. */
function namedResults(file: TicketFile, shop: Shop, shown: readonly Finished[] = finishedIn(file)) {
  const { variantIds } = meantResults(
    openNotes(file)
      .map(({ text }) => text)
      .join('\n'),
    shown,
  )
  const meant = finishedIn(file).filter(({ id }) => variantIds.includes(id))
  const ofProducts = meant.filter(showsProductOf(askedInNotes(file, shop).jobs))
  const results = ofProducts.length > 0 ? ofProducts : meant
  const made = results.map((result) => sameWork(result)?.product)
  const named = productsSpokenOf(latestRequest(file).text, made, shop.products)
  const spokenOf = results.filter((result) => named.includes(sameWork(result)?.product))
  return spokenOf.length > 0 ? spokenOf : results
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
