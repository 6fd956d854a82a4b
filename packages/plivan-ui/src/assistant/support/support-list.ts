import type { SupportConversation, SupportList } from '@plivan/contract/records/support.ts'

/** The operator's conversations with our team. */
export interface Threads {
  conversations: readonly SupportConversation[]
  unread: number
  /** True if the server does not accept messages. */
  unsupported: boolean
}

export function listOf({ conversations, unread, unsupported }: SupportList): Threads {
  if (unsupported) return { conversations: [], unread: 0, unsupported }
  const counted = conversations.filter((conversation) => conversation.unread).length
  const isKnown = typeof unread === 'number' && Number.isFinite(unread)
  return {
    conversations,
    unread: isKnown ? Math.max(0, Math.trunc(unread)) : counted,
    unsupported,
  }
}

/** Counts conversations in `marks` as read, since the server may not have stored that yet. */
export function withReads(list: Threads, marks: ReadonlySet<string>): Threads {
  const isMarked = ({ id, unread }: SupportConversation) => unread && marks.has(id)
  const marked = list.conversations.filter(isMarked).length
  if (marked === 0) return list
  return {
    ...list,
    conversations: list.conversations.map((one) =>
      isMarked(one) ? { ...one, unread: false } : one,
    ),
    unread: Math.max(0, list.unread - marked),
  }
}

export const isFromTeam = ({ author }: { author: string }) => author === 'team'

const answersIn = ({ messages }: SupportConversation) => messages.filter(isFromTeam).length

/** The conversations that our team has answered since an earlier list. */
export function answeredSince(
  before: readonly SupportConversation[],
  now: readonly SupportConversation[],
) {
  const known = new Map(before.map((one) => [one.id, answersIn(one)]))
  return now.filter((one) => one.unread && answersIn(one) > (known.get(one.id) ?? 0))
}

/** Sorts the conversations by their latest message, newest first. */
export const byLastMessage = (conversations: readonly SupportConversation[]) =>
  conversations.toSorted((a, b) => lastMessageAt(b).localeCompare(lastMessageAt(a)))

export const lastMessageAt = ({ messages }: SupportConversation) => messages.at(-1)?.createdAt ?? ''
