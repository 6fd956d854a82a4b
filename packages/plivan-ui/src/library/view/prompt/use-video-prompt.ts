import type { LibraryItem } from '@plivan/contract/records/library.ts'
import type { TicketSnapshot } from '@plivan/contract/records/ticket.ts'
import { skipToken, useQuery } from '@tanstack/react-query'
import { api } from '../../../core/api/api.ts'
import { isPlivanApiError } from '../../../core/errors/api-error.ts'
import { queryClient } from '../../../core/reads/query-client.ts'
import { usePlivan } from '../../../core/store/plivan-store.ts'
import { useTicketOf } from '../../items/ticket-of.ts'
import { type VideoPrompt, videoPromptOf } from './video-prompt-of.ts'

const CHATS = 'chat-of-item'

type ChatRead = { snapshot: TicketSnapshot } | { error: 'gone' | 'hidden' | 'failed' }

export type PromptState =
  | { state: 'loading' }
  | { state: 'failed' }
  /** The chat cannot be read, so `prompt` only contains what the item itself stores. */
  | { state: 'away'; why: 'gone' | 'hidden'; prompt: VideoPrompt }
  | { state: 'ready'; prompt: VideoPrompt; chatId: string }

/** Reads the request for a video from its chat. */
export function useVideoPrompt(item: LibraryItem) {
  const made = useChat(item.ticketId)
  // If a job made the video, the conversation is in the chat that started the job.
  const parentId = made && 'snapshot' in made ? made.snapshot.ticket.parentRemoteId : null
  const parent = useChat(parentId)
  return {
    read: promptState(item, made, parentId === null ? undefined : parent),
    retry: () => void queryClient.refetchQueries({ queryKey: [CHATS], type: 'active' }),
  }
}

/** `parent` is undefined if no other chat started this one, and null while it is loading. */
function promptState(
  item: LibraryItem,
  made: ChatRead | null,
  parent: ChatRead | null | undefined,
): PromptState {
  if (item.ticketId === null) return { state: 'away', why: 'gone', prompt: ownPromptOf(item) }
  if (made === null || parent === null) return { state: 'loading' }
  if ('error' in made) {
    return made.error === 'failed'
      ? { state: 'failed' }
      : { state: 'away', why: made.error, prompt: ownPromptOf(item) }
  }
  const { snapshot } = made
  if (parent && 'snapshot' in parent) {
    const prompt = videoPromptOf(item, parent.snapshot, snapshot)
    return { state: 'ready', prompt, chatId: parent.snapshot.ticket.id }
  }
  if (parent?.error === 'failed') return { state: 'failed' }
  return { state: 'ready', prompt: videoPromptOf(item, snapshot), chatId: snapshot.ticket.id }
}

export const ownPromptOf = ({ ticketTitle, script, castName }: LibraryItem): VideoPrompt => ({
  words: ticketTitle.trim(),
  change: null,
  files: [],
  plan: null,
  script: script?.trim() || null,
  person: castName?.trim() || null,
})

/** A chat in the main store stays up to date. Any other chat is loaded only for this view. */
function useChat(remoteId: string | null): ChatRead | null {
  // Archived chats are not on the board, but the server also finds them by their `remoteId`.
  const id = useTicketOf(remoteId)?.id ?? remoteId
  const held = usePlivan(({ snapshots }) => (id === null ? undefined : snapshots[id]))
  const { data, error } = useQuery(
    {
      queryKey: [CHATS, id],
      queryFn: id === null || held ? skipToken : () => api.tickets.get(id),
    },
    queryClient,
  )
  const snapshot = held ?? data
  if (snapshot) return { snapshot }
  if (!error) return null
  const status = isPlivanApiError(error) ? error.status : null
  return { error: status === 404 ? 'gone' : status === 403 ? 'hidden' : 'failed' }
}
