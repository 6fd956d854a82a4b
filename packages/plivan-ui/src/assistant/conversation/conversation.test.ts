import { AskRequestSchema } from '@plivan/contract/records/assistant.ts'
import { SetStateSchema, STATE_VALUE_MAX_BYTES } from '@plivan/contract/records/state.ts'
import { AttachLinkSchema } from '@plivan/contract/records/upload.ts'
import type { NavigateOptions, To } from 'react-router'
import { beforeEach, expect, test, vi } from 'vitest'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { MINUTE } from '../../lib/times.ts'
import { deferred } from '../../testing/deferred.ts'
import { libraryItemOf } from '../../testing/library-items.ts'
import { cardOf, sessionOf } from '../../testing/records.ts'
import { answer, installServer, refusal } from '../../testing/stand-in-bridge.ts'
import { readStartFiles } from '../../work/start/chat-arrival.ts'
import { pressButton } from './card-actions.ts'
import { showCardApplied, cardsAtWork } from './card-outcomes.ts'
import { useConversation } from './conversation-store.ts'
import { makeTask } from './make-task.ts'
import {
  changeItem,
  readSavedConversationsAnew,
  savedConversationsOf,
  storedValue,
  switchConversation,
} from './saved-conversations.ts'
import { sendMessage } from './send-message.ts'

const PLACE = { path: '/campaigns', page: { route: '/campaigns' } }
const BUDGET = {
  text: 'Here',
  card: { kind: 'discount', code: 'TEN', percentOff: 10 },
}

let asked: ReturnType<typeof AskRequestSchema.parse>[]
let stored: unknown
let reply: () => ReturnType<typeof answer> | Promise<ReturnType<typeof answer>>

beforeEach(() => {
  asked = []
  stored = null
  reply = () => answer({ text: 'Here' })
  usePlivan.setState({ session: sessionOf('ada'), sessionStatus: 'signed-in' })
  installServer((request, body) => {
    if (request === 'POST /api/assistant/ask') {
      asked.push(AskRequestSchema.parse(body))
      return reply()
    }
    if (request.startsWith('GET /api/state')) {
      return answer({ entries: [{ key: 'assistant', value: stored }] })
    }
    if (request === 'GET /api/library/assets/sip') return answer(libraryItemOf('sip', { name: '' }))
    if (!request.startsWith('PUT /api/state')) return refusal(404, 'NOT_FOUND')
    stored = SetStateSchema.parse(body).value
    return answer({ key: 'assistant', value: stored })
  })
})

const kinds = () => useConversation.getState().items.map(({ kind }) => kind)
const saved = () => savedConversationsOf(stored)

test('a retry after a refusal is about the same video, and replaces the first try', async () => {
  reply = () => refusal(429, 'RATE_LIMITED')
  useConversation.setState({ attached: libraryItemOf('sip') })
  await sendMessage(' What about it? ', PLACE)
  expect(kinds()).toEqual(['user', 'bot', 'steps'])
  expect(useConversation.getState().attached).toBeNull()

  const chip = useConversation.getState().items.at(-1)
  const mediaAssetId = chip?.kind === 'steps' ? chip.mediaAssetId : undefined
  useConversation.setState({ attached: libraryItemOf('steam') })
  await sendMessage('What about it?', PLACE, { source: 'next_step', mediaAssetId })
  expect(asked.at(-1)).toMatchObject({ mediaAssetId: 'sip', conversation: [] })
  expect(useConversation.getState().attached?.id).toBe('steam')
})

test('a chat started from a question includes its video, however old that is', async () => {
  const sip = libraryItemOf('sip', { name: '' })
  useConversation.setState({ attached: sip })
  reply = () => answer({ text: 'Here', card: { kind: 'open_generate', words: 'Another one' } })
  await sendMessage('Another one like this', PLACE)
  const [question, , offer] = useConversation.getState().items
  const [button] = offer?.kind === 'card' ? (offer.card.buttons ?? []) : []
  const navigate = vi.fn<(to: To | number, options?: NavigateOptions) => void>()
  const press = () =>
    button && offer?.kind === 'card' && pressButton(offer.id, offer.card, button, navigate)
  const place = { pathname: '/campaigns' }
  vi.stubGlobal('location', place)
  press()
  // The card must not navigate once the operator has moved to another page.
  place.pathname = '/settings'
  const isFree = () => cardsAtWork.run(String(offer?.id), () => Promise.resolve(true))
  await expect.poll(isFree).toBe(true)
  expect(navigate).not.toHaveBeenCalled()
  press()
  await expect
    .poll(() => readStartFiles(navigate.mock.lastCall?.[1]?.state))
    .toMatchObject([{ url: sip.url, role: 'reference' }])

  const upload = { id: 'u1', name: 'sip', ticketId: null, mime: null, size: null, readError: null }
  const sent: unknown[] = []
  installServer((request, body) => {
    if (request === 'GET /api/library/assets/sip') return answer(sip)
    if (request === 'POST /api/uploads/url') {
      AttachLinkSchema.parse(body)
      return answer({ ...upload, url: sip.url, createdAt: sip.createdAt })
    }
    if (request !== 'POST /api/tickets') return refusal(503, 'UPSTREAM_UNAVAILABLE')
    sent.push(body)
    return answer(cardOf('chat'))
  })
  if (question?.kind === 'user') await makeTask(question)
  expect(sent).toMatchObject([{ attachmentIds: ['u1'], attachmentRoles: { u1: 'reference' } }])
})

test('an answer to a conversation that was left is never shown', async () => {
  const late = deferred<ReturnType<typeof answer>>()
  reply = () => late.promise
  const sending = sendMessage('Sales?', PLACE)
  expect(kinds()).toEqual(['user', 'thinking'])
  // The window may be closed before the answer arrives.
  await expect.poll(saved).toMatchObject([{ title: 'Sales?' }])
  switchConversation(null)
  late.resolve(answer({ text: 'Good' }))
  await sending
  expect(kinds()).toEqual([])
  await expect.poll(saved).toMatchObject([{ title: 'Sales?' }])
  expect(saved()[0]?.items).toHaveLength(1)
})

test('a late outcome marks its own card, even in another conversation', async () => {
  reply = () => answer(BUDGET)
  await sendMessage('A code', PLACE)
  const id = useConversation.getState().items.at(-1)?.id ?? 0
  switchConversation(null)
  await sendMessage('Another code', PLACE)
  await showCardApplied(id)
  const appliedIn = saved().map(({ items }) =>
    items.some((item) => item.kind === 'card' && item.applied),
  )
  expect(appliedIn).toEqual([false, true])
  expect(kinds()).toEqual(['user', 'bot', 'card'])

  const [, first] = saved()
  if (first) switchConversation(first)
  expect(kinds()).toEqual(['user', 'bot', 'card', 'bot'])
})

test('saving a conversation keeps those that another window has saved', async () => {
  stored = { items: [{ title: 'Elsewhere', started: '2026-01-01', items: [] }, { title: 1 }] }
  await sendMessage('Here', PLACE)
  expect(saved().map(({ title }) => title)).toEqual(['Here', 'Elsewhere'])
})

test('saving keeps lines added on another computer, but not those removed here', async () => {
  reply = () => answer({ text: 'Here', card: { kind: 'discount', code: 'TEN', percentOff: 10 } })
  await sendMessage('A code', PLACE)
  const [talk] = saved()
  const card = useConversation.getState().items.at(-1)?.id ?? 0
  const more = { kind: 'bot', id: card + 1, say: ['Elsewhere'] }
  stored = { items: [{ ...talk, items: [...(talk?.items ?? []), more] }] }
  await readSavedConversationsAnew()
  await changeItem(card, () => [])
  reply = () => answer({ text: 'Here' })
  vi.spyOn(Date, 'now').mockReturnValue(Date.now() + MINUTE)
  await sendMessage('Thanks', PLACE)
  expect(saved()[0]?.items.map(({ kind }) => kind)).toEqual(['user', 'bot', 'user', 'bot', 'bot'])
})

test('only as many conversations are kept as fit on the server', () => {
  const talk = (started: string, lines: number) => ({
    title: 'Long',
    started,
    items: Array.from({ length: lines }, (_, id) => ({
      kind: 'bot' as const,
      id,
      say: ['ü'.repeat(1000)],
    })),
  })
  const value = storedValue([talk('new', 50), talk('old', 5), talk('older', 1)])
  expect(new TextEncoder().encode(JSON.stringify(value)).length).toBeLessThan(STATE_VALUE_MAX_BYTES)
  const [first, ...others] = savedConversationsOf(value)
  expect(first?.items.at(-1)?.id).toBe(49)
  expect(others).toEqual([])
  const short = Array.from({ length: 25 }, (_, at) => talk(String(at), 1))
  expect(savedConversationsOf(storedValue(short))).toHaveLength(20)
})
