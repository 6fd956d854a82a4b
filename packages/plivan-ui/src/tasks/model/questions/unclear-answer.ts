import type { Question } from '@plivan/contract/records/message.ts'
import { UNCLEAR_MIN_CHARS, UNCLEAR_WORD_MAX } from '../constants.ts'

const LINK = /^(?:https?:\/\/|www\.)\S+$/i

/** Whether the typed text, such as "ok", is probably not an answer to a question with options. */
export function unclearAnswer(text: string, question: Pick<Question, 'options'> | null) {
  const words = text.trim()
  const options = question?.options ?? []
  if (!words || options.length === 0 || LINK.test(words)) return false
  if (options.some(({ label }) => label.trim().toLowerCase() === words.toLowerCase())) return false
  return words.length < UNCLEAR_MIN_CHARS || (words.length <= UNCLEAR_WORD_MAX && !/\s/.test(words))
}
