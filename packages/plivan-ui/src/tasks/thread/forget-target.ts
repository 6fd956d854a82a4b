import { useEffect } from 'react'
import { z } from 'zod'
import { create } from 'zustand'
import { onUserLeft } from '../../core/sign-out.ts'
import { keepUnsent } from '../../core/storage/keep-unsent.ts'
import {
  PinDraftSchema,
  setPinDraft,
  setTaskEdit,
  TaskEditSchema,
  useTaskMockStore,
} from '../../work/record/task-mock-store.ts'
import { followupWordsNow } from '../compose/followup/followup-words.ts'

/** The next words are for the chat itself again. Tells whether they were for a result. */
export function forgetTarget() {
  const target = useTaskMockStore.getState()
  setTaskEdit(null)
  setPinDraft(null)
  return isTarget(target)
}

const TargetSchema = z.object({
  editing: TaskEditSchema.nullable(),
  draft: PinDraftSchema.nullable(),
})
type Target = z.infer<typeof TargetSchema>
const isTarget = ({ editing, draft }: Target) => editing !== null || draft !== null

/** The result that the words in a chat's message box are for, by chat. It lasts as long as they do. */
const useTargets = create<Readonly<Record<string, Target>>>(() => ({}))
onUserLeft(() => useTargets.setState({}, true))
keepUnsent(useTargets, {
  name: 'chat-targets',
  schema: z.record(z.string(), TargetSchema),
  written(targets) {
    const chosen = Object.entries(targets).filter(([, target]) => isTarget(target))
    return chosen.length > 0 ? Object.fromEntries(chosen) : null
  },
  putBack: (targets) => targets,
})

/** Words that wait in a chat must not be for all of its results when the operator comes back. */
export function useTargetOfWords(chatId: string) {
  useEffect(() => {
    const kept = useTargets.getState()[chatId]
    const isChosen = isTarget(useTaskMockStore.getState())
    if (kept && !isChosen && followupWordsNow(chatId).trim()) useTaskMockStore.setState(kept)
    const follow = ({ editing, draft }: Target) =>
      useTargets.setState({ [chatId]: { editing, draft } })
    follow(useTaskMockStore.getState())
    const stop = useTaskMockStore.subscribe(follow)
    return () => {
      stop()
      forgetTarget()
    }
  }, [chatId])
}
