import { beginsAsQuestion } from '@plivan/contract/reading/is-question.ts'
import { howTo } from '../../assistant/how-to.ts'
import { omit } from '../../orders/order.ts'
import { withoutQuotes } from '../../orders/quotes.ts'
import { type Products, readNote } from '../../orders/read-request.ts'
import { ordersNothing } from '../../orders/why-impossible.ts'
import { sentencesOf } from '../../reading/sentences.ts'
import { intentOf } from '../../words/intent.ts'
import { asksSideQuestion, placesSaying, textSays } from '../../words/sayings.ts'
import { isWord, means, sensesIn } from '../../words/senses.ts'

/**
 * Whether the operator expects an answer. "It should say “Why wait?”" asks nothing: the quoted
 * words are for a picture.
 */
export const asksQuestion = (text: string) =>
  ['question', 'lost'].includes(intentOf(text)) || howTo(withoutQuotes(text)) !== undefined

/** Whether a note drops a result, such as "Drop it" or "I don't like it at all, throw it away". */
export function rejectsResult(note: string, products: Products) {
  if (intentOf(note) === 'stop') return true
  const last = note.split(/[.,;!]+/).findLast((part) => part.trim()) ?? ''
  // "Another background, no" asks for a new version and drops nothing.
  const isAnew = sensesIn(note, []).some((sense) => means(sense, 'anew'))
  const { wishes } = readNote(note, products)
  return intentOf(last) === 'stop' && !isAnew && Object.keys(wishes).length === 0
}

/**
 * Whether a text states a wish instead of asking a question. "Cut to 10 seconds?" does, despite its
 * question mark.
 */
export function tellsWish(text: string, products: Products) {
  const { wishes, unread } = readNote(text, products)
  const isAsking = beginsAsQuestion(text) || textSays('whether', text)
  return !isAsking && unread.length === 0 && Object.keys(wishes).length > 0
}

/**
 * Whether a text gives an order in addition to its question: "Is it always this dark? Make it
 * brighter", "Warmer, please. How long does that take?"
 */
export function ordersBesideQuestion(text: string, products: Products) {
  const sentences = sentencesOf(text)
  const isAsking = (each: string) => each.trim().endsWith('?') || beginsAsQuestion(each)
  const question = sentences.findLastIndex(isAsking)
  return sentences.some((order, at) => {
    if (isAsking(order)) return false
    const { isSaid, wishes, unread } = readNote(order, products)
    if (unread.length > 0) return false
    if (!isRemark(order)) return isSaid || Object.keys(wishes).length > 0
    // Neither "Does it show the price? It costs $28" nor "is it too dark? It is on my phone" orders
    // a change.
    const findsFault = Object.keys(omit(wishes, ['price'])).length > 0
    return findsFault && (at > question || asksSideQuestion(sentences[question] ?? ''))
  })
}

/**
 * Whether a text only describes something, such as "It is too dark" and "it costs $28". "It is for
 * my mug" gives an order.
 */
function isRemark(text: string) {
  const senses = sensesIn(text, [])
  return (
    senses.some(
      (sense, at) =>
        (means(sense, 'is') && !means(senses[at + 1], 'of')) || isWord(sense, 'costs', 'cost'),
    ) && !senses.some((sense) => means(sense, 'make', 'want', 'change', 'must'))
  )
}

/** Whether a text leaves everything as it is, such as "Thank you" and "never mind". */
export const changesNothing = (text: string) => ['thanks', 'stop'].includes(intentOf(text))

/**
 * Whether a text cancels the work and orders nothing else: "Cancel. We are closing for the summer",
 * but not "cancel. The lamp instead"
 */
export function givesUp(text: string, products: Products) {
  const [cancel] = placesSaying('cancel', text)
  return cancel !== undefined && ordersNothing(text.slice(cancel.to), products)
}

export const startsOver = (text: string) => textSays('startOver', text)

/**
 * Whether a text replaces the existing work, with words such as "start over" or "instead". "A video
 * of the mug" asks for something in addition.
 */
export const replacesWork = (text: string) =>
  startsOver(text) || sensesIn(text, []).some((sense) => means(sense, 'instead'))

/**
 * Whether a text asks for something in addition, such as "One more" and "a square one too", unlike
 * "another one".
 */
export const asksForMore = (text: string) =>
  sensesIn(text, []).some((sense) => isWord(sense, 'more', 'too', 'also'))
