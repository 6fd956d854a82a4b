import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { create } from 'zustand'
import { onSignOut } from '../../core/sign-out.ts'
import { useUiStore } from '../../frame/ui-store.ts'
import type { AssistantItem } from '../skills/conversation-items.ts'

interface Conversation {
  /** Oldest first. */
  items: readonly AssistantItem[]
  /** The latest question. */
  title: string
  /** Identifies the conversation among the saved ones. Null until something is asked. */
  startedAt: string | null
  /** The render that the next message is about. */
  attached: LibraryItem | null
}

/** The conversation that the dock shows. */
export const useConversation = create<Conversation>(() => ({
  items: [],
  title: '',
  startedAt: null,
  attached: null,
}))

/**
 * Moves the focus to the assistant's field: the pressed button may disappear, and what is typed
 * next is meant for the assistant.
 */
export const focusAssistant = () => useUiStore.getState().open('assistant')

/**
 * For a button that can be pressed again. When pressed by key, it keeps the focus, so that a second
 * Enter does not send a half-written message.
 */
export function focusAfterClick({ detail }: Pick<MouseEvent, 'detail'>) {
  if (detail > 0) focusAssistant()
}

export const resetConversation = () => useConversation.setState(useConversation.getInitialState())
onSignOut(resetConversation)

/**
 * Ids increase with the clock, so that no two conversations or windows share one. A late answer or
 * card outcome therefore finds its own item or none.
 */
let lastId = 0
export const newId = () => (lastId = Math.max(lastId + 1, Date.now()))

export function append(items: readonly AssistantItem[], title: string) {
  useConversation.setState((held) => ({
    items: [...held.items, ...items],
    title,
    startedAt: held.startedAt ?? new Date().toISOString(),
  }))
}

export interface SavedConversation {
  title: string
  started: string
  items: readonly AssistantItem[]
}

export function showConversation({ title, started, items }: SavedConversation) {
  lastId = Math.max(lastId, ...items.map(({ id }) => id))
  useConversation.setState({ title, startedAt: started, items })
}

export type ChangeItem = (item: AssistantItem) => readonly AssistantItem[]

/** Replaces one item with any number of items. Returns false when there is no such item. */
export function changeShownItem(id: number, change: ChangeItem) {
  const { items } = useConversation.getState()
  if (!items.some((item) => item.id === id)) return false
  useConversation.setState({ items: withChange(items, id, change) })
  return true
}

/**
 * Applies `change` to one item. If it also returns new items, these are inserted below the
 * assistant's lines that already follow the changed one.
 */
export function withChange(items: readonly AssistantItem[], id: number, change: ChangeItem) {
  const at = items.findIndex((item) => item.id === id)
  const item = items[at]
  if (!item) return items
  const changed = change(item)
  const after = items.slice(at + 1)
  const next = after.findIndex(({ kind }) => kind !== 'bot')
  const said = next === -1 ? after.length : next
  return [
    ...items.slice(0, at),
    ...changed.filter((one) => one.id === id),
    ...after.slice(0, said),
    ...changed.filter((one) => one.id !== id),
    ...after.slice(said),
  ]
}
