import { useReviewNote } from '../../work/record/review-note.ts'
import {
  followupWordsNow,
  useFollowupWords,
  writeFollowup,
} from '../compose/followup/followup-words.ts'
import { chatAbout, useChatAbout } from '../thread/forget-target.ts'

/**
 * The unsent change request for a result. If it was begun in the message box of a chat, `chatId`
 * names that chat, and the text also changes there.
 */
export function useResultNote(variantId: string) {
  const [note, changeNote] = useReviewNote(variantId)
  const chatId = useChatAbout(variantId)
  const words = useFollowupWords(chatId ?? '')
  return {
    chatId,
    note: chatId ? words : note,
    changeNote: (next: (before: string) => string) => {
      // While the Library was sending the text, the operator may have moved it to the chat.
      const chat = chatAbout(variantId)
      if (chat) writeFollowup(chat, next(followupWordsNow(chat)))
      else changeNote(next)
    },
  }
}
