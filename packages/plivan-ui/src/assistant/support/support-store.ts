import type {
  NewSupportMessage,
  SupportConversation,
  SupportPage,
} from '@plivan/contract/records/support.ts'
import { create } from 'zustand'
import { orMade } from '../../core/actions/or-made.ts'
import { api } from '../../core/api/api.ts'
import { createStoreRead, type ReadState, UNREAD } from '../../core/reads/store-read.ts'
import { onSignOut } from '../../core/sign-out.ts'
import { answeredSince, isFromTeam, listOf, type Threads, withReads } from './support-list.ts'

type SupportState = ReadState & Threads

/** What the operator and our team write to each other. */
export const useSupportStore = create<SupportState>(() => ({
  ...UNREAD,
  conversations: [],
  unread: 0,
  unsupported: false,
}))

/** The conversations whose marks as read are on their way. */
const marks = new Set<string>()
onSignOut(() => marks.clear())

const { load, refresh, change } = createStoreRead(useSupportStore, async () =>
  withReads(listOf(await api.support.list()), marks),
)

export const loadSupport = () => load()

/** True once the conversations were read, also while a later read fails. */
export const supportAvailable = ({ status, unsupported }: SupportState) =>
  status === 'ready' && !unsupported

/** Reads the list again. Gives the conversations that were answered since the last time. */
export async function refreshConversations() {
  const { status, conversations } = useSupportStore.getState()
  await refresh()
  return status === 'ready'
    ? answeredSince(conversations, useSupportStore.getState().conversations)
    : []
}

interface Message {
  text: string
  page: SupportPage
  from: NewSupportMessage['from']
  screenshot?: File | null
  /** What was said to the assistant before. */
  conversation?: NewSupportMessage['conversation']
}

/** Sends a new message to our team, and gives the conversation that it begins. */
export async function sendToSupport({ screenshot, ...message }: Message) {
  const before = new Set(useSupportStore.getState().conversations.map(({ id }) => id))
  const upload = screenshot && (await api.uploads.file(screenshot))
  const body = { ...message, ...(upload && { screenshotId: upload.id }) }
  const isSent = ({ id, messages }: SupportConversation) =>
    !before.has(id) && messages[0]?.text === message.text
  const sent = await orMade(api.support.send(body), arrived(isSent))
  hold(sent)
  return sent
}

export async function replyToSupport(id: string, text: string) {
  const count = (one: SupportConversation) =>
    one.messages.filter((said) => !isFromTeam(said)).length
  const held = useSupportStore.getState().conversations.find((one) => one.id === id)
  const before = held ? count(held) : 0
  const isSent = (one: SupportConversation) =>
    one.id === id && count(one) > before && one.messages.some((said) => said.text === text)
  const answer = await orMade(api.support.reply(id, { text }), arrived(isSent))
  // An older server does not give the conversation back.
  if (answer) hold(answer)
  else await load({ force: true })
}

/** Looks in a new list whether a message has arrived. */
const arrived = (isIt: (conversation: SupportConversation) => boolean) => async () => {
  await load({ force: true })
  return useSupportStore.getState().conversations.find(isIt)
}

const hold = (conversation: SupportConversation) =>
  change(({ conversations }) => ({
    conversations: [conversation, ...conversations.filter(({ id }) => id !== conversation.id)],
  }))

/** Marks a conversation as read, here at once. */
export async function markRead(id: string) {
  if (marks.has(id)) return
  marks.add(id)
  change((state) => withReads(state, marks))
  // The next list tells when the server did not take the mark.
  await api.support.read(id).catch(() => {})
  marks.delete(id)
}
