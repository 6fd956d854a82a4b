import { isQuestion } from '@plivan/contract/reading/is-question.ts'
import { howTo } from '../../assistant/how-to.ts'
import { withoutQuotes } from '../../orders/quotes.ts'
import { isThanks, wantsNothing } from '../../reading/loose-answers.ts'

/** "It should say “Why wait?”" asks nothing: such words stand on a picture. */
export const asksQuestion = (text: string) =>
  isQuestion(withoutQuotes(text)) || howTo(withoutQuotes(text)) !== undefined

const VERB = '(?:is|are|was|were|do|does|did|can|could|will|would|should|has|have)'
const MEASURE = '(?:much|many|long|soon|often|big|expensive|time|kind)'
/** "When the lights go out" and "How it is made" are ideas. In a question the verb stands in front. */
const TELLS = new RegExp(
  String.raw`^\W*(?:how|what|why|when|where|who)(?! much\b| (?:${MEASURE} )?${VERB}\b|['’]?s\b)[^?]*$`,
  'i',
)
/** "Help" and "I don't understand" are no ideas for a film either. */
const NEEDS_HELP =
  /^\W*(?:(?:please )?help(?: me)?|(?:can|could) (?:you|somebody) help(?: me)?|i need (?:some )?help|i (?:don['’]?t|do not) (?:understand|get)(?: (?:it|this|that))?|(?:will i|do i have to|must i) (?:be charged|pay)\b.*|can i (?:cancel|change (?:it|this) later)\b.*)\W*$/i
/** Whether an answer to the planner is a question itself. */
export const answersWithQuestion = (answer: string) =>
  (asksQuestion(answer) && !TELLS.test(answer)) || NEEDS_HELP.test(answer)

export const startsOver = (text: string) => /\bstart over\b/i.test(text)

/** Only such words give up what is there. "A video of the mug" asks for something beside it. */
export const replacesWork = (text: string) => startsOver(text) || /\binstead\b/i.test(text)

/** "Thank you" and "never mind" change nothing of what is there. */
export const changesNothing = (text: string) => isThanks(text) || wantsNothing(text)

/** Whether somebody asks when it will be done. "How long is it?" asks for the length of a film. */
export const asksWhenDone = (text: string) =>
  /\bwhen\b|\bready\b|\bhow (?:much longer|long (?:will|does|until|till))\b/i.test(text)
