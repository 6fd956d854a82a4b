import { useEffect } from 'react'
import { onUserLeft } from '../../core/sign-out.ts'
import { setPinDraft, setTaskEdit, useTaskMockStore } from '../../work/record/task-mock-store.ts'
import { followupWordsNow } from '../compose/followup/followup-words.ts'

/** The next words are for the chat itself again. Tells whether they were for a result. */
export function forgetTarget() {
  const { editing, draft } = useTaskMockStore.getState()
  setTaskEdit(null)
  setPinDraft(null)
  return editing !== null || draft !== null
}

type Target = Pick<ReturnType<typeof useTaskMockStore.getState>, 'editing' | 'draft'>

/** By the chats that were left with words in their message box: the result that the words are for. */
const left = new Map<string, Target>()
onUserLeft(() => left.clear())

/** Words that wait in a chat must not be for all of its results when the operator comes back. */
export function useTargetOfWords(chatId: string) {
  useEffect(() => {
    const kept = left.get(chatId)
    left.delete(chatId)
    const { editing, draft } = useTaskMockStore.getState()
    if (kept && !editing && !draft) useTaskMockStore.setState(kept)
    return () => {
      const target = useTaskMockStore.getState()
      if (forgetTarget() && followupWordsNow(chatId).trim()) {
        left.set(chatId, { editing: target.editing, draft: target.draft })
      }
    }
  }, [chatId])
}
