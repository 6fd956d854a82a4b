import type { Json } from '@plivan/contract/records/shared.ts'
import { STATE_VALUE_MAX_BYTES } from '@plivan/contract/records/state.ts'
import { z } from 'zod'
import { getStateStore, updateState, useStateSlot } from '../../core/slots/server-state.ts'
import { stateValueBytes } from '../../core/slots/stored-value.ts'
import { enterUiFacts } from '../../frame/ui/facts.ts'
import { SAVED_CONVERSATIONS_MAX } from '../assistant-constants.ts'
import { savedItemOf } from '../skills/conversation-items.ts'
import {
  type ChangeItem,
  changeShown,
  resetConversation,
  type SavedConversation,
  showSaved,
  useConversation,
  withChange,
} from './conversation-store.ts'

const ASSISTANT_STATE_KEY = 'assistant'

const StoredSchema = z.object({ items: z.array(z.unknown()) })
const EntrySchema = z.object({
  title: z.string(),
  started: z.string(),
  items: z.array(z.unknown()),
})

/** Reads the saved conversations. Whatever cannot be read is left out. */
export function savedConversationsOf(value: unknown): SavedConversation[] {
  const entries = StoredSchema.safeParse(value).data?.items ?? []
  return entries.flatMap((entry) => {
    const { data } = EntrySchema.safeParse(entry)
    return data ? { ...data, items: data.items.flatMap((item) => savedItemOf(item) ?? []) } : []
  })
}

/** The newest first. */
export function useSavedConversations() {
  const { value, status } = useStateSlot('user', ASSISTANT_STATE_KEY)
  return { items: savedConversationsOf(value), status }
}

enterUiFacts({
  hasSavedConversation: () =>
    savedConversationsOf(getStateStore().slot('user', ASSISTANT_STATE_KEY).value).length > 0,
})

/** Reads the conversations before the dock first opens. */
export const loadSavedConversations = () => getStateStore().load('user', ASSISTANT_STATE_KEY)

/** Others may have come on another computer. Never fails. */
export const readSavedConversationsAnew = () =>
  getStateStore().prefetch('user', [ASSISTANT_STATE_KEY], true)

/**
 * Keeps the conversation as it is now, and what was added to it on another computer. Fails quietly: it
 * still stands in the dock. The change of an item may have been to take it away.
 */
export async function rememberConversation(changedId?: number) {
  const { title, startedAt, items } = useConversation.getState()
  if (startedAt === null) return
  const here = items.filter(isKept)
  const known = new Set([changedId, ...here.map(({ id }) => id)])
  await save((saved) => {
    const added = saved.find(({ started }) => started === startedAt)?.items ?? []
    const all = [...here, ...added.filter(({ id }) => !known.has(id))]
    const others = saved.filter(({ started }) => started !== startedAt)
    return [{ title, started: startedAt, items: all }, ...others]
  })
}

const isKept = ({ kind }: SavedConversation['items'][number]) => kind !== 'thinking'

/** Begins a new conversation, or goes on with an earlier one. */
export function turnTo(saved: SavedConversation | null) {
  void rememberConversation()
  if (saved) showSaved(saved)
  else resetConversation()
}

/**
 * Changes an item of the conversation, and saves that. When the operator has turned to another
 * conversation since, the item is changed where it was saved.
 */
export async function changeItem(id: number, change: ChangeItem) {
  if (changeShown(id, change)) return rememberConversation(id)
  return save((saved) =>
    saved.some(({ items }) => items.some((item) => item.id === id))
      ? saved.map((one) => ({ ...one, items: withChange(one.items, id, change) }))
      : null,
  )
}

/** Other windows save their conversations too, so each change is made to the newest list. */
async function save(change: (saved: SavedConversation[]) => SavedConversation[] | null) {
  const merge = (value: Json) => {
    const saved = change(savedConversationsOf(value))
    return saved ? storedValue(saved) : undefined
  }
  await updateState('user', ASSISTANT_STATE_KEY, merge).catch(() => {})
}

/** For the names and brackets around the conversations. */
const FRAME_BYTES = 64

/** As many conversations as the server keeps. Of one that is too long, the end stays. */
export function storedValue(conversations: readonly SavedConversation[]): Json {
  let room = STATE_VALUE_MAX_BYTES - FRAME_BYTES
  const kept: SavedConversation[] = []
  for (const [at, conversation] of conversations.slice(0, SAVED_CONVERSATIONS_MAX).entries()) {
    const fitting = at === 0 ? shortened(conversation, room) : conversation
    room -= stateValueBytes(fitting) + 1
    if (room < 0) break
    kept.push(fitting)
  }
  // What JSON does not know, such as a missing field, goes.
  return JSON.parse(JSON.stringify({ items: kept }))
}

function shortened(conversation: SavedConversation, room: number): SavedConversation {
  const { items } = conversation
  let left = room - stateValueBytes({ ...conversation, items: [] })
  let from = items.length
  for (const item of items.toReversed()) {
    left -= stateValueBytes(item) + 1
    if (left < 0) break
    from -= 1
  }
  return from === 0 ? conversation : { ...conversation, items: items.slice(from) }
}
