import { derive } from '../../core/adapters/derive.ts'
import type { Adapters } from '../../core/adapters/registry.ts'
import { useMockClock } from '../../data/entry/page-clock.ts'
import { useCalendarStore } from '../calendar/mock-calendar.ts'
import { useCampaignsStore } from '../campaigns/campaigns-store.ts'
import { useRetargetingStore } from '../retargeting/retargeting-store.ts'
import {
  accept,
  dismiss,
  giveReason,
  linkTask,
  listSuggestions,
  moveToTodo,
  notNow,
  runPending,
  suggestionContext,
  undo,
  useSuggestionsStore,
  wake,
} from './suggestions-store.ts'

const suggestionSources = [
  useSuggestionsStore,
  useCampaignsStore,
  useRetargetingStore,
  useCalendarStore,
  useMockClock,
]

/** The sample shop's suggestions. Every operation completes immediately. */
export function createMockSuggestionsAdapter(): Adapters['suggestions'] {
  const { getSnapshot, subscribe } = derive(suggestionSources, () => {
    const held = useSuggestionsStore.getState()
    const context = suggestionContext()
    const list = listSuggestions(held, context)
    return {
      list,
      listWithDismissing: listSuggestions(held, context, true),
      marks: held.marks,
      dismissing: held.dismissing,
      snoozed: Object.values(held.marks).filter(({ st }) => st === 'snoozed').length,
      count: list.length,
      halfDone: 0,
      status: 'ready' as const,
      error: null,
      errorCode: undefined,
    }
  })
  const load = async () => getSnapshot()
  return {
    getSnapshot,
    subscribe,
    load,
    reload: load,
    accept: async (id) => accept(id),
    moveToTodo: async (id) => moveToTodo(id),
    runPending: async (id) => runPending(id),
    linkTask: async (id, taskId) => linkTask(id, taskId),
    dismiss: async (id) => dismiss(id),
    giveReason: async (id, reason) => giveReason(id, reason),
    notNow: async (id) => notNow(id),
    wake: async () => wake(),
    undo: async (id) => undo(id),
  }
}
