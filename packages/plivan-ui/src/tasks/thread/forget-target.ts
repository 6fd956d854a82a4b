import { setPinDraft, setTaskEdit, useTaskMockStore } from '../../work/record/task-mock-store.ts'

/** The next words are for the chat itself again. Tells whether they were for a result. */
export function forgetTarget() {
  const { editing, draft } = useTaskMockStore.getState()
  setTaskEdit(null)
  setPinDraft(null)
  return editing !== null || draft !== null
}
