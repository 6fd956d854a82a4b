import type { SupportConversation, SupportMessage } from '@plivan/contract/records/support.ts'
import type { Change } from '../store/store.ts'
import type { Stored } from '../store/tables.ts'

/** A member's conversation with the maker's support team. */
export interface SupportThread extends Omit<SupportConversation, 'messages'> {
  accountId: string
  messages: SupportMessage[]
}

/** How long the team takes to answer. */
const ANSWER_MS = 20_000
const TEAM = ['Nora', 'Emil']

export const threadAnswer = ({
  accountId: _accountId,
  revision: _revision,
  createdAt: _createdAt,
  updatedAt: _updatedAt,
  ...conversation
}: Stored<'supportThreads'>): SupportConversation => conversation

/** The beginning of a message, cut at the end of a word. */
export function titleOf(text: string) {
  const [line = ''] = text.split(/\n|(?<=[.?!])\s/, 1)
  return line.length > 60 ? `${line.slice(0, 60).replace(/\s\S*$/, '')}…` : line
}

/** Stores a member's message. The team answers a little later. */
export function submitThread(change: Change, thread: SupportThread) {
  const dueAt = new Date(Date.parse(change.at) + ANSWER_MS).toISOString()
  const id = `support-${thread.id}`
  change.put('steps', { id, kind: 'support-answer', subject: thread.id, dueAt })
  return change.put('supportThreads', { ...thread, status: 'waiting', unread: false })
}

export function answerThread(change: Change, thread: SupportThread, text = answerTo(thread)) {
  const name = TEAM[thread.id.length % TEAM.length] ?? ''
  const answer = { author: 'team', authorName: name, text, createdAt: change.at }
  const messages = [...thread.messages, answer]
  change.remove('steps', `support-${thread.id}`)
  change.put('supportThreads', { ...thread, messages, status: 'answered', unread: true })
}

/** Writes the team's answer, which mentions everything that was sent with the message. */
function answerTo({ page, messages, from }: SupportThread) {
  if (messages.length > 1) return 'Thank you, that helps. We write again as soon as it is done.'
  const came = [
    from === 'assistant' && 'what you asked the assistant',
    messages[0]?.screenshotName && 'your screenshot',
    page?.errorCode && `the code ${page.errorCode}`,
  ].filter((what) => typeof what === 'string')
  const seen = came.length > 0 ? ` I have ${came.join(' and ')} in front of me.` : ''
  return `Thank you for writing from ${page?.title || 'the application'}.${seen} Give me a moment to look into it.`
}
