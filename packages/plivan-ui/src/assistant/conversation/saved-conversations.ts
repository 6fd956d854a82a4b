import type { Json } from '@plivan/contract/records/shared.ts'
import { STATE_VALUE_MAX_BYTES } from '@plivan/contract/records/state.ts'
import { z } from 'zod'
import { getStateStore, updateState, useStateSlot } from '../../core/slots/server-state.ts'
import { stateValueBytes } from '../../core/slots/stored-value.ts'
import { registerUiFacts } from '../../frame/ui/facts.ts'
import { SAVED_CONVERSATIONS_MAX } from '../assistant-constants.ts'
import { savedItemOf } from '../skills/conversation-items.ts'
import {
  type ChangeItem,
  changeShownItem,
  resetConversation,
  type SavedConversation,
  showConversation,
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

/** Parses the saved conversations. Invalid entries are left out. */
export function savedConversationsOf(value: unknown): SavedConversation[] {
  const entries = StoredSchema.safeParse(value).data?.items ?? []
  return entries.flatMap((entry) => {
    const { data } = EntrySchema.safeParse(entry)
    return data ? { ...data, items: data.items.flatMap((item) => savedItemOf(item) ?? []) } : []
  })
}

/** Newest first. */
export function useSavedConversations() {
  const { value, status } = useStateSlot('user', ASSISTANT_STATE_KEY)
  return { items: savedConversationsOf(value), status }
}

registerUiFacts({
  hasSavedConversation: () =>
    savedConversationsOf(getStateStore().slot('user', ASSISTANT_STATE_KEY).value).length > 0,
})

/** Reads the conversations before the dock first opens. */
export const loadSavedConversations = () => getStateStore().load('user', ASSISTANT_STATE_KEY)

/** Reloads the conversations, because some may have been saved on another computer. Never rejects. */
export const readSavedConversationsAnew = () =>
  getStateStore().prefetch('user', [ASSISTANT_STATE_KEY], true)

/**
 * Saves the current conversation, merged with what was added to it on another computer. A failure
 * is ignored, since the dock still shows the conversation. The item `changedId` may have been
 * removed here, so the saved copy must not restore it.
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

/** Starts a new conversation, or continues an earlier one. */
export function switchConversation(saved: SavedConversation | null) {
  void rememberConversation()
  if (saved) showConversation(saved)
  else resetConversation()
}

/**
 * Changes an item of the conversation and saves it. If the operator has switched to another
 * conversation since, the item is changed in its saved copy.
 */
export async function changeItem(id: number, change: ChangeItem) {
  if (changeShownItem(id, change)) return rememberConversation(id)
  return save((saved) =>
    saved.some(({ items }) => items.some((item) => item.id === id))
      ? saved.map((one) => ({ ...one, items: withChange(one.items, id, change) }))
      : null,
  )
}

/** Other windows save their conversations too, so each change is applied to the newest list. */
async function save(change: (saved: SavedConversation[]) => SavedConversation[] | null) {
  const merge = (value: Json) => {
    const saved = change(savedConversationsOf(value))
    return saved ? storedValue(saved) : undefined
  }
  await updateState('user', ASSISTANT_STATE_KEY, merge).catch(() => {})
}

/** Room for the JSON around the conversations. */
const FRAME_BYTES = 64

/** Keeps what the server has room for. If the newest conversation is too long, its end is kept. */
export function storedValue(conversations: readonly SavedConversation[]): Json {
  let room = STATE_VALUE_MAX_BYTES - FRAME_BYTES
  const kept: SavedConversation[] = []
  for (const [at, conversation] of conversations.slice(0, SAVED_CONVERSATIONS_MAX).entries()) {
    const fitting = at === 0 ? shortened(conversation, room) : conversation
    room -= stateValueBytes(fitting) + 1
    if (room < 0) break
    kept.push(fitting)
  }
  // Removes what JSON cannot hold, such as undefined fields.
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
