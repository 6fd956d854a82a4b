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
import { followupWordsNow, wasInterrupted } from '../compose/followup/followup-words.ts'

/**
 * Resets the message box, so that it is about the chat itself again. Returns whether it was about a
 * result.
 */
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

/**
 * The result that the unsent text of each chat is about, by chat id. It is kept as long as the
 * text.
 */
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

/** The chat whose message box holds unsent text about this result. */
export function chatAbout(variantId: string, targets = useTargets.getState()) {
  const chats = Object.entries(targets).filter(
    ([, { editing, draft }]) => (draft ?? editing)?.variantId === variantId,
  )
  return chats.find(([id]) => followupWordsNow(id).trim() && !wasInterrupted(id))?.[0]
}
export const useChatAbout = (variantId: string) =>
  useTargets((targets) => chatAbout(variantId, targets))

/**
 * Remembers which result the unsent text of a chat is about. When the operator returns, the text
 * must not be mistaken for a note on all results.
 */
export function useRestoredTarget(chatId: string) {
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
