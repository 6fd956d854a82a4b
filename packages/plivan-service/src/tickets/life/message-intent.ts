import { howTo } from '../../assistant/how-to.ts'
import { withoutQuotes } from '../../orders/quotes.ts'
import { intentOf } from '../../words/intent.ts'
import { textSays } from '../../words/sayings.ts'
import { isWord, means, sensesIn } from '../../words/senses.ts'

/** Whether somebody waits for an answer. "It should say “Why wait?”" asks nothing: such words stand on a picture. */
export const asksQuestion = (text: string) =>
  ['question', 'lost'].includes(intentOf(text)) || howTo(withoutQuotes(text)) !== undefined

/** "Thank you" and "never mind" change nothing of what is there. */
export const changesNothing = (text: string) => ['thanks', 'stop'].includes(intentOf(text))

export const startsOver = (text: string) => textSays('startOver', text)

/** Only such words give up what is there. "A video of the mug" asks for something beside it. */
export const replacesWork = (text: string) =>
  startsOver(text) || sensesIn(text, []).some((sense) => means(sense, 'instead'))

/** "One more" and "a square one too" ask for something beside what is there, unlike "another one". */
export const asksForMore = (text: string) =>
  sensesIn(text, []).some((sense) => isWord(sense, 'more', 'too', 'also'))
