import type {
  NewSupportMessage,
  SupportConversation,
  SupportPage,
} from '@plivan/contract/records/support.ts'
import { create } from 'zustand'
import { api } from '../../core/api/api.ts'
import { createStoreRead, type ReadState, UNREAD } from '../../core/reads/store-read.ts'
import { onSignOut } from '../../core/sign-out.ts'
import { timeStamp } from '../../core/transport/server-clock.ts'
import { answeredSince, listOf, type Threads, withReads } from './support-list.ts'

type SupportState = ReadState & Threads

/** The conversations between the operator and our team. */
export const useSupportStore = create<SupportState>(() => ({
  ...UNREAD,
  conversations: [],
  unread: 0,
  unsupported: false,
}))

/** The conversations that are being marked as read on the server. */
const marks = new Set<string>()
onSignOut(() => marks.clear())

const { load, refresh, change } = createStoreRead(useSupportStore, async () =>
  withReads(listOf(await api.support.list()), marks),
)

export const loadSupport = () => load()

/** Stays true when a later read fails. */
export const supportAvailable = ({ status, unsupported }: SupportState) =>
  status === 'ready' && !unsupported

/** The last list whose answers were announced. A newer list may have been read since. */
let told: readonly SupportConversation[] | undefined
onSignOut(() => (told = undefined))

/** Reloads the list. Resolves to the conversations that were answered since the last call. */
export async function refreshConversations() {
  const { status, conversations } = useSupportStore.getState()
  if (status === 'ready') told ??= conversations
  await refresh()
  if (!told) return []
  const now = useSupportStore.getState().conversations
  const answered = answeredSince(told, now)
  told = now
  return answered
}

interface Message {
  text: string
  page: SupportPage
  from: NewSupportMessage['from']
  screenshot?: File | null
  /** The conversation with the assistant that came before the message. */
  conversation?: NewSupportMessage['conversation']
}

/** Sends a new message to our team. Resolves to the conversation that it starts. */
export async function sendToSupport({ screenshot, ...message }: Message) {
  const known = new Set(useSupportStore.getState().conversations.map(({ id }) => id))
  const upload = screenshot && (await api.uploads.file(screenshot))
  const body = { ...message, ...(upload && { screenshotId: upload.id }) }
  const begun = await api.support.send(body, known)
  const { text, from, page } = message
  hold(begun.messages.length > 0 ? begun : { ...said(begun, text), title: text, from, page })
  return begun
}

export async function replyToSupport(id: string, text: string) {
  const conversation = useSupportStore.getState().conversations.find((one) => one.id === id)
  const earlier = conversation?.messages.filter((message) => message.text === text) ?? []
  await api.support.reply(id, { text }, earlier.length)
  if (conversation) hold(said(conversation, text))
}

/** Adds what the operator has just sent, since the server's answer may not include it. */
const said = (conversation: SupportConversation, text: string): SupportConversation => ({
  ...conversation,
  status: 'waiting',
  messages: [...conversation.messages, { author: 'operator', text, createdAt: timeStamp() }],
})

function hold(conversation: SupportConversation) {
  change(({ conversations }) => ({
    conversations: [conversation, ...conversations.filter(({ id }) => id !== conversation.id)],
  }))
  void load({ force: true })
}

/** Marks a conversation as read. This window shows the change immediately. */
export async function markRead(id: string) {
  if (marks.has(id)) return
  marks.add(id)
  change((state) => withReads(state, marks))
  // If the server did not accept this, the next list shows the conversation as unread again.
  await api.support.read(id).catch(() => {})
  marks.delete(id)
}
