import { beginsAsQuestion } from '@plivan/contract/reading/is-question.ts'
import { howTo } from '../../assistant/how-to.ts'
import { withoutQuotes } from '../../orders/quotes.ts'
import { type Products, readNote } from '../../orders/read-request.ts'
import { intentOf } from '../../words/intent.ts'
import { textSays } from '../../words/sayings.ts'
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

/** "Is it always this dark? Make it brighter" */
export function ordersBehindQuestion(text: string, products: Products) {
  const question = sensesIn(text, []).findLast(({ plain }) => plain === '?')
  const behind = text.slice(question?.to)
  if (!question || !behind.trim()) return false
  // "Why is it so blue? My mug is cream. Warmer, please"
  const last = behind.split(/[.!]\s+/).findLast((part) => part.trim()) ?? ''
  return [behind, last].some((order) => {
    const { isSaid, wishes, unread } = readNote(order, products)
    const isOrder = isSaid || Object.keys(wishes).length > 0
    return isOrder && unread.length === 0 && !beginsAsQuestion(order)
  })
}

/** "Thank you" and "never mind" change nothing of what is there. */
export const changesNothing = (text: string) => ['thanks', 'stop'].includes(intentOf(text))

export const startsOver = (text: string) => textSays('startOver', text)

/** Only such words give up what is there. "A video of the mug" asks for something beside it. */
export const replacesWork = (text: string) =>
  startsOver(text) || sensesIn(text, []).some((sense) => means(sense, 'instead'))

/** "One more" and "a square one too" ask for something beside what is there, unlike "another one". */
export const asksForMore = (text: string) =>
  sensesIn(text, []).some((sense) => isWord(sense, 'more', 'too', 'also'))
