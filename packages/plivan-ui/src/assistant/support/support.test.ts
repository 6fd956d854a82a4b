import {
  type SupportConversation,
  SupportConversationSchema,
  SupportListSchema,
} from '@plivan/contract/records/support.ts'
import { expect, test } from 'vitest'
import { resetLocalState } from '../../core/sign-out.ts'
import { deferred } from '../../testing/deferred.ts'
import { answer, installServer, refusal } from '../../testing/stand-in-bridge.ts'
import { screenshotFault, useNewMessage } from './new-message.ts'
import { listOf } from './support-list.ts'
import { supportPageAt } from './support-page.ts'
import {
  loadSupport,
  markRead,
  refreshConversations,
  replyToSupport,
  sendToSupport,
  supportAvailable,
  useSupportStore,
} from './support-store.ts'
import { supportContextLine, supportDay } from './support-words.ts'

const said = (author: string, text = 'Hello') => ({
  author,
  text,
  createdAt: '2026-03-03T10:00:00Z',
})
const thread = (id: string, more: Partial<SupportConversation> = {}) =>
  SupportConversationSchema.parse({ id, messages: [said('operator')], ...more })

test.each([
  [{ unread: 2.7 }, 2],
  [{ unread: -1 }, 0],
  [{}, 1],
  [{ unread: 5, unsupported: true }, 0],
])('%j counts %d unread', (more, unread) => {
  const conversations = [thread('a', { unread: true }), thread('b')]
  expect(listOf(SupportListSchema.parse({ conversations, ...more })).unread).toBe(unread)
})

test('a half-written message survives an expired session, but not a change of user', () => {
  useNewMessage.setState({ text: 'Half a message', sending: true })
  resetLocalState({ keepsUnsent: true })
  expect(useNewMessage.getState()).toMatchObject({ text: 'Half a message', sending: false })
  resetLocalState()
  expect(useNewMessage.getState().text).toBe('')
})

test('each answer is announced once, and a failed read loses nothing', async () => {
  let conversations = [thread('a')]
  let away = false
  installServer(() => (away ? refusal(500, 'INTERNAL') : answer({ conversations })))
  expect(await refreshConversations()).toEqual([])
  conversations = [thread('a', { unread: true, messages: [said('operator'), said('team')] })]
  expect((await refreshConversations()).map(({ id }) => id)).toEqual(['a'])
  expect(await refreshConversations()).toEqual([])
  away = true
  await refreshConversations()
  expect(supportAvailable(useSupportStore.getState())).toBe(true)
  expect(useSupportStore.getState().conversations).toHaveLength(1)

  // The list is read again automatically, without announcing the new answer.
  conversations = [thread('b', { unread: true, messages: [said('team')] }), ...conversations]
  away = false
  await expect.poll(() => useSupportStore.getState().conversations).toHaveLength(2)
  expect((await refreshConversations()).map(({ id }) => id)).toEqual(['b'])
})

test('a list read before the server has stored a “read” mark does not make it unread again', async () => {
  const marked = deferred<ReturnType<typeof answer>>()
  installServer((request) =>
    request.startsWith('POST')
      ? marked.promise
      : answer({ conversations: [thread('a', { unread: true })], unread: 1 }),
  )
  await loadSupport()
  const marking = markRead('a')
  await refreshConversations()
  expect(useSupportStore.getState()).toMatchObject({
    unread: 0,
    conversations: [{ unread: false }],
  })
  marked.resolve(answer({}))
  await marking
})

test('a message that has arrived counts as sent, even if the answer got lost', async () => {
  const conversations: SupportConversation[] = [thread('old')]
  installServer((request) => {
    if (request.startsWith('GET')) return answer({ conversations })
    conversations.unshift(thread('new', { messages: [said('operator', 'Help')] }))
    return refusal(503, 'UPSTREAM_UNAVAILABLE')
  })
  await loadSupport()
  const page = { route: '/', title: 'Home' }
  expect(await sendToSupport({ text: 'Help', from: 'help', page })).toMatchObject({ id: 'new' })
})

test.each([
  ['the new message', { id: 'm2', author: 'operator', text: 'More' }],
  ['nothing', null],
])('a reply shows in its conversation when the server answers with %s', async (_, body) => {
  const listed = deferred<ReturnType<typeof answer>>()
  let reads = 0
  installServer((request) => {
    if (request.startsWith('POST')) return answer(body)
    reads += 1
    return reads === 1 ? answer({ conversations: [thread('a')] }) : listed.promise
  })
  await loadSupport()
  await replyToSupport('a', 'More')
  const { conversations } = useSupportStore.getState()
  expect(conversations.map(({ id, messages }) => [id, messages.at(-1)?.text])).toEqual([
    ['a', 'More'],
  ])
})

test('a new message shows its text even if the server answers with nothing but an id', async () => {
  installServer((request) =>
    request.startsWith('POST') ? answer({ id: 'new' }) : refusal(503, 'UPSTREAM_UNAVAILABLE'),
  )
  await sendToSupport({ text: 'Help', from: 'help', page: { route: '/', title: 'Home' } })
  expect(useSupportStore.getState().conversations).toMatchObject([
    { id: 'new', title: 'Help', messages: [{ text: 'Help' }] },
  ])
})

test.each([
  ['/library/review/v1', {}, { route: '/library/review/:variantId', title: 'Library' }],
  ['/settings/billing', { title: '  ' }, { route: '/settings/billing', title: 'Settings' }],
  ['/nowhere', { title: 'Bill', errorCode: ' ' }, { route: '*', title: 'Bill' }],
])('a message from %s about %j names its page', (path, about, page) => {
  expect(supportPageAt(path, 'ads', about)).toEqual(page)
})

test('a conversation shows its day, and where it began', () => {
  const now = new Date(2026, 2, 3, 12).getTime()
  const at = (year: number, day: number) => new Date(year, 2, day, 9).toISOString()
  const days = [at(2026, 3), at(2026, 1), at(2025, 3), 'soon'].map((iso) => supportDay(iso, now))
  expect(days).toEqual(['Today', 'Mar 1', 'Mar 3, 2025', ''])
  const page = { route: '/library', title: 'Library' }
  const line = (more: object) => supportContextLine(thread('a', more), (id) => id)
  expect(line({ from: 'assistant', plan: 'Agency', page })).toBe(
    'From the assistant · Agency plan · from the Library',
  )
  expect(line({})).toBe('No plan')
})

test.each([
  ['image/png', 10, null],
  ['image/heic', 10, 'screenshotType'],
  ['image/png', 11 * 1024 * 1024, 'screenshotSize'],
])('a %s file of %d bytes: %s', (type, size, fault) => {
  expect(screenshotFault({ type, size })).toBe(fault)
})
