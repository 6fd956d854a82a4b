import { z } from 'zod'
import { create } from 'zustand'
import { onUserLeft } from '../../../core/sign-out.ts'
import { keepUnsent } from '../../../core/storage/keep-unsent.ts'

/** The unsent text of each chat by ticket, kept while the operator looks at other pages. */
const useWords = create<Readonly<Record<string, string>>>(() => ({}))
onUserLeft(() => useWords.setState({}, true))
keepUnsent(useWords, {
  name: 'chat-messages',
  schema: z.record(z.string(), z.string()),
  written(words) {
    const begun = Object.entries(words).filter(([, text]) => text.trim())
    return begun.length > 0 ? Object.fromEntries(begun) : null
  },
  putBack: (words) => words,
})

export const useFollowupWords = (ticketId: string) => useWords((words) => words[ticketId] ?? '')
export const followupWordsNow = (ticketId: string) => useWords.getState()[ticketId] ?? ''
export const writeFollowup = (ticketId: string, words: string) =>
  useWords.setState({ [ticketId]: words })

/** Puts unsent text back into the box, above anything written since. */
export const handBack = (ticketId: string, words: string) =>
  writeFollowup(ticketId, [words, followupWordsNow(ticketId)].filter(Boolean).join('\n'))
