import { beginsAsQuestion } from '@plivan/contract/reading/is-question.ts'
import { howTo } from '../../assistant/how-to.ts'
import { omit } from '../../orders/order.ts'
import { withoutQuotes } from '../../orders/quotes.ts'
import { type Products, readNote } from '../../orders/read-request.ts'
import { ordersNothing } from '../../orders/why-undone.ts'
import { sentencesOf } from '../../reading/sentences.ts'
import { intentOf } from '../../words/intent.ts'
import { asksAside, placesSaying, textSays } from '../../words/sayings.ts'
import { isWord, means, sensesIn } from '../../words/senses.ts'

/** Whether somebody waits for an answer. "It should say “Why wait?”" asks nothing: such words stand on a picture. */
export const asksQuestion = (text: string) =>
  ['question', 'lost'].includes(intentOf(text)) || howTo(withoutQuotes(text)) !== undefined

/** "Drop it", "I don't like it at all, throw it away" */
export function leavesOut(note: string, products: Products) {
  if (intentOf(note) === 'stop') return true
  const last = note.split(/[.,;!]+/).findLast((part) => part.trim()) ?? ''
  // "Another background, no" wants another one.
  const isAnew = sensesIn(note, []).some((sense) => means(sense, 'anew'))
  const { wishes } = readNote(note, products)
  return intentOf(last) === 'stop' && !isAnew && Object.keys(wishes).length === 0
}

/** "Cut to 10 seconds?" asks nothing that could be told. */
export function tellsWish(text: string, products: Products) {
  const { wishes, unread } = readNote(text, products)
  const isAsking = beginsAsQuestion(text) || textSays('whether', text)
  return !isAsking && unread.length === 0 && Object.keys(wishes).length > 0
}

/** "Is it always this dark? Make it brighter", "Warmer, please. How long does that take?" */
export function ordersBesideQuestion(text: string, products: Products) {
  const sentences = sentencesOf(text)
  const isAsking = (each: string) => each.trim().endsWith('?') || beginsAsQuestion(each)
  const question = sentences.findLastIndex(isAsking)
  return sentences.some((order, at) => {
    if (isAsking(order)) return false
    const { isSaid, wishes, unread } = readNote(order, products)
    if (unread.length > 0) return false
    if (!isRemark(order)) return isSaid || Object.keys(wishes).length > 0
    // "Does it show the price? It costs $28" tells what it costs, and "is it too dark? It is on my phone" wonders.
    const findsFault = Object.keys(omit(wishes, ['price'])).length > 0
    return findsFault && (at > question || asksAside(sentences[question] ?? ''))
  })
}

/** "It is too dark" and "it costs $28" order nothing outright, unlike "it is for my mug". */
function isRemark(text: string) {
  const senses = sensesIn(text, [])
  return (
    senses.some(
      (sense, at) =>
        (means(sense, 'is') && !means(senses[at + 1], 'of')) || isWord(sense, 'costs', 'cost'),
    ) && !senses.some((sense) => means(sense, 'make', 'want', 'change', 'must'))
  )
}

/** "Thank you" and "never mind" change nothing of what is there. */
export const changesNothing = (text: string) => ['thanks', 'stop'].includes(intentOf(text))

/** "Cancel. We are closing for the summer", but not "cancel. The lamp instead" */
export function givesUp(text: string, products: Products) {
  const [cancel] = placesSaying('cancel', text)
  return cancel !== undefined && ordersNothing(text.slice(cancel.to), products)
}

export const startsOver = (text: string) => textSays('startOver', text)

/** Only such words give up what is there. "A video of the mug" asks for something beside it. */
export const replacesWork = (text: string) =>
  startsOver(text) || sensesIn(text, []).some((sense) => means(sense, 'instead'))

/** "One more" and "a square one too" ask for something beside what is there, unlike "another one". */
export const asksForMore = (text: string) =>
  sensesIn(text, []).some((sense) => isWord(sense, 'more', 'too', 'also'))
