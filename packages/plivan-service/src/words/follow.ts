import type { Kind } from './lexicon.ts'
import { type About, type Piece, isSign } from './pieces.ts'
import { means, type Sense } from './senses.ts'
import { mayReverse } from './turning.ts'

/** Signs that begin a new part of a sentence. Each part can be followed without the others. */
const BEGINS = new Set([
  'stop',
  'fine',
  'pause',
  'and',
  'in',
  'with',
  'of',
  'also',
  'refuse',
  'make',
])

function clausesOf(pieces: readonly Piece[]) {
  const clauses: Piece[][] = [[]]
  for (const piece of pieces) {
    const isDay = piece.is === 'offer' && piece.offer.occasion !== undefined
    // "A starter kit 12.99" has a price and "gel nails 20% off" has an offer, even if the products
    // are unknown.
    const isPrice =
      piece.is === 'offer' &&
      (piece.offer.price ?? piece.offer.isPriceShown ?? piece.offer.saved ?? piece.offer.deal) !==
        undefined
    const isApart = piece.is === 'line' || piece.is === 'thing' || isPrice || isDay
    if (isApart || (piece.is === 'sign' && BEGINS.has(piece.sign))) clauses.push([])
    clauses.at(-1)?.push(piece)
    if (piece.is === 'line' || isDay) clauses.push([])
  }
  return clauses
}

/** Whether a piece was read together with a thing, as "square" in "a square video" */
const isOfThing = (piece: Piece, clause: readonly Piece[]) =>
  clause.some(({ is, to }) => is === 'thing' && to === piece.to)

/** Lead-in words that are trimmed from what was not understood: "on a rock" becomes "rock". */
const LEADS: readonly Kind[] = [
  'in',
  'with',
  'of',
  'the',
  'a',
  'and',
  'is',
  'make',
  'want',
  'filler',
  'courtesy',
  'thing',
  'end',
  'also',
  'into',
  'given',
]

/** The words that were not understood, as they are written in the text, without lead-in words. */
export function wordingOf(left: readonly Piece[], { senses, text }: About) {
  const all: Sense[] = senses.slice(left[0]?.from ?? 0, left.at(-1)?.to ?? 0)
  const isLead = (sense: Sense) => means(sense, ...LEADS) || sense.is === 'mark'
  const first = all.findIndex((sense) => !isLead(sense))
  const last = all.findLastIndex((sense) => !isLead(sense))
  const words = first < 0 ? all : all.slice(first, last + 1)
  return text.slice(words[0]?.from, words.at(-1)?.to).replaceAll(/[()]/g, '').toLowerCase()
}

/** Several pieces may come from the same words. */
const textOf = (pieces: readonly Piece[], { senses, text }: About) =>
  pieces
    .filter(({ from }, at) => from !== pieces[at - 1]?.from)
    .map(({ from, to }) => text.slice(senses[from]?.from, senses[to - 1]?.to))
    .join(' ')

/** All pieces of sentences that order something, or say where or how something should be. */
function sentencesOf(pieces: readonly Piece[]) {
  const all = new Set<Piece>()
  let sentence: Piece[] = []
  for (const piece of [...pieces, undefined]) {
    if (piece) sentence.push(piece)
    if (piece && !isSign(piece, 'stop')) continue
    const isOrder = sentence.some(
      (each) => each.is === 'thing' || isSign(each, 'in', 'with', 'refuse', 'make'),
    )
    if (isOrder) for (const each of sentence) all.add(each)
    sentence = []
  }
  return all
}

/**
 * "The label is too dark" finds fault with the picture, whatever a label is. "Make the label
 * brighter" does not.
 */
function findsFault(piece: Piece, { senses }: About) {
  const words = senses.slice(piece.from, piece.to)
  const isTold = means(words[0], 'is') && words.some(({ plain }) => plain === 'too')
  return piece.is === 'wish' && !piece.stretch && isTold
}

/**
 * Keeps the parts of sentences that are understood to the last word. Of the other parts, it keeps
 * only the videos and products that they name, and returns the rest as `unread`. `sure` is the text
 * of the understood parts, or undefined if the others may reverse or limit what it asks for.
 */
export function understoodParts(pieces: readonly Piece[], about: About) {
  const unread: Piece[][] = []
  const orders = sentencesOf(pieces)
  const clauses = clausesOf(pieces)
  const isSure = (clause: readonly Piece[]) => clause.every(({ is }) => is !== 'unknown')
  const sure = clauses.filter(isSure).flat()
  const isTurned = clauses.some((clause) => {
    const told = clause.filter((piece) => !findsFault(piece, about))
    return !isSure(clause) && mayReverse(told, sure, about.senses)
  })
  const kept = clauses.flatMap((clause) => {
    if (isSure(clause)) return clause
    // "10 seconds, upbeat" asks for 10 seconds, whatever is meant to be upbeat.
    const isOfMood = clause.every(
      ({ is, from, to }) =>
        is !== 'unknown' || about.senses.slice(from, to).every((sense) => means(sense, 'mood')),
    )
    const isLeft = (piece: Piece) =>
      piece.is === 'unknown' ||
      (['wish', 'line', 'offer'].includes(piece.is) &&
        !isOfThing(piece, clause) &&
        !(isOfMood && piece.is === 'wish') &&
        !findsFault(piece, about)) ||
      isSign(piece, 'refuse') ||
      // "Just a window sill" does not remove anything else.
      isSign(piece, 'only')
    // The full stop before a sentence belongs to the previous sentence.
    const first = clause.find((piece) => !isSign(piece, 'stop'))
    // With a photo, the operator may also describe what it shows: "Strong leather, sewn by hand".
    const isStory =
      about.isBesidePhoto &&
      first !== undefined &&
      !orders.has(first) &&
      clause.every((piece) => !isLeft(piece) || piece.is === 'unknown') &&
      // A phone number or a link is never just a description.
      clause.every(({ from }) => !/^(?:phone|link)$/.test(about.senses[from]?.is ?? ''))
    if (!isStory) unread.push(clause.filter(isLeft))
    return clause.filter((piece) => !isLeft(piece))
  })
  return { kept, unread, sure: isTurned ? undefined : textOf(sure, about) }
}
