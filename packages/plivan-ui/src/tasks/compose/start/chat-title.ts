import type { Template } from '../../entry/compose-store.ts'
import { TASK_TITLE_MAX } from '../../model/constants.ts'
import { REQUEST_COPY as COPY } from './new-chat-copy.ts'

/** Punctuation inside a word, as in "9:16", does not end a sentence. */
const FIRST_SENTENCE = /^.+?[.!?:](?=\s|$)/

export function chatTitle(words: string, template?: Template | null) {
  if (template) return taskTitle(COPY.recreateTitle(template.name))
  const text = words.trim().replace(/\s+/g, ' ')
  const [sentence] = FIRST_SENTENCE.exec(text) ?? []
  if (sentence && sentence.length <= TASK_TITLE_MAX) return sentence
  return text ? taskTitle(text) : COPY.untitled
}

/** Cuts a long text between two words. */
export function taskTitle(text: string) {
  if (text.length <= TASK_TITLE_MAX) return text
  const start = text.slice(0, TASK_TITLE_MAX)
  const wordsEnd = start.lastIndexOf(' ')
  return `${start.slice(0, wordsEnd > 0 ? wordsEnd : TASK_TITLE_MAX - 1).trimEnd()}…`
}
