import { z } from 'zod'
import { create } from 'zustand'
import { onUserLeft } from '../../../core/sign-out.ts'
import { keepUnsent } from '../../../core/storage/keep-unsent.ts'
import { createUserStorage } from '../../../core/storage/user-storage.ts'

/** The unsent text of each chat by ticket, kept while the operator looks at other pages. */
const useWords = create<Readonly<Record<string, string>>>(() => ({}))
onUserLeft(() => useWords.setState({}, true))
/**
 * The message that is being sent, in case the window closes before the server answers. `after` is
 * the id of the operator's previous message.
 */
export const messageUnderWay = createUserStorage(
  'message-under-way',
  z.object({ ticketId: z.string(), text: z.string(), after: z.string().optional() }),
)
/** What the last window was sending, until the operator changes that text. */
let interrupted: ReturnType<typeof messageUnderWay.read> = null
keepUnsent(useWords, {
  name: 'chat-messages',
  schema: z.record(z.string(), z.string()),
  written(words) {
    const begun = Object.entries(words).filter(([, text]) => text.trim())
    return begun.length > 0 ? Object.fromEntries(begun) : null
  },
  putBack(words) {
    const sent = messageUnderWay.read()
    if (sent && words[sent.ticketId]?.trim() === sent.text) interrupted = sent
    messageUnderWay.write(null)
    return words
  },
})

export const useFollowupWords = (ticketId: string) => useWords((words) => words[ticketId] ?? '')
export const followupWordsNow = (ticketId: string) => useWords.getState()[ticketId] ?? ''
export const wasInterrupted = (ticketId: string) => interrupted?.ticketId === ticketId
/** The id of the message before the interrupted one. */
export const messageBefore = () => interrupted?.after
export function writeFollowup(ticketId: string, words: string) {
  if (wasInterrupted(ticketId)) interrupted = null
  useWords.setState({ [ticketId]: words })
}

/** Puts unsent text back into the box, above anything written since. */
export const handBack = (ticketId: string, words: string) =>
  writeFollowup(ticketId, [words, followupWordsNow(ticketId)].filter(Boolean).join('\n'))
