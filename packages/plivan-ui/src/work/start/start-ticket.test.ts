import type { PlivanResponse } from '@plivan/contract/bridge.ts'
import { ORDER_KEY_HEADER } from '@plivan/contract/records/ticket-create.ts'
import type { TicketSummary } from '@plivan/contract/records/ticket.ts'
import { beforeEach, expect, test } from 'vitest'
import { z } from 'zod'
import { resetLocalState } from '../../core/sign-out.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { cardOf, sessionOf } from '../../testing/records.ts'
import { answer, installServer, refusal } from '../../testing/stand-in-bridge.ts'
import { requestOf } from '../../testing/ticket-parts.ts'
import { startTicket } from './start-ticket.ts'

const BODY = { request: 'Two videos', attachmentIds: [] }
const start = (body = BODY) => startTicket(body, { origin: 'test' })
const chatOf = (id: string, text = BODY.request) =>
  cardOf(id, { latestRequest: requestOf({ text }) })

/** Whether the server's answers reach the application. */
let weather: 'fair' | 'answers take long' | 'answers get lost' | 'nothing gets through'
/** The chats on the server. */
let chats: TicketSummary[]
let knowsKeys: boolean

beforeEach(() => {
  weather = 'fair'
  chats = []
  knowsKeys = true
  usePlivan.setState({ session: sessionOf('ada'), boardLoaded: true })
  const lost = refusal(504, 'UPSTREAM_UNAVAILABLE', 'No answer')
  installServer((request, body, headers): PlivanResponse | Promise<PlivanResponse> => {
    if (weather === 'nothing gets through') return lost
    if (request === 'GET /api/tickets') return answer({ tickets: chats, cursor: 1 })
    const key = knowsKeys ? headers[ORDER_KEY_HEADER] : undefined
    const begun = chats.find((chat) => key && chat.key === key)
    const { request: text } = z.object({ request: z.string() }).parse(body)
    const made = begun ?? { ...chatOf(`chat-${chats.length + 1}`, text), key }
    if (!begun) chats.push(made)
    if (weather === 'fair') return answer(made)
    if (weather === 'answers take long') return new Promise(() => {})
    // The connection is down from now on.
    weather = 'nothing gets through'
    return lost
  })
})

test.each([
  ['knows keys', true],
  ['knows none', false],
])('work whose answer was lost is paid once, when the server %s', async (_, keys) => {
  knowsKeys = keys
  chats = [chatOf('last week')]
  usePlivan.setState({ tickets: { 'last week': chatOf('last week') } })
  weather = 'answers get lost'
  await expect(start()).rejects.toThrow('No answer')
  await expect(start()).rejects.toThrow('No answer')
  weather = 'fair'
  expect(await start()).toMatchObject({ id: 'chat-2' })
  expect(usePlivan.getState().tickets).toHaveProperty('chat-2')
  expect(chats).toHaveLength(2)

  // Sending the same words again is a new order.
  expect(await start()).toMatchObject({ id: 'chat-3' })
})

test('work whose answer was lost is paid once, even if the session has expired since', async () => {
  weather = 'answers get lost'
  await expect(start()).rejects.toThrow('No answer')
  usePlivan.setState({ session: null, sessionEnded: true })
  usePlivan.setState({ session: sessionOf('ada'), boardLoaded: true })
  weather = 'fair'
  expect(await start()).toMatchObject({ id: 'chat-1' })
  expect(chats).toHaveLength(1)
})

test('work is paid once when the session ends while it is being ordered', async () => {
  weather = 'answers take long'
  const starting = start()
  await expect.poll(() => chats).toHaveLength(1)
  resetLocalState({ keepsUnsent: true })
  await expect(starting).rejects.toThrow('aborted')
  weather = 'fair'
  usePlivan.setState({ session: sessionOf('ada'), boardLoaded: true })
  expect(await start()).toMatchObject({ id: 'chat-1' })
  expect(chats).toHaveLength(1)
})

test('a different request after a lost answer is a new order', async () => {
  weather = 'answers get lost'
  await expect(start()).rejects.toThrow('No answer')
  weather = 'fair'
  expect(await start({ ...BODY, request: 'Three videos' })).toMatchObject({ id: 'chat-2' })
})

test('the same request from another computer is a separate order', async () => {
  weather = 'nothing gets through'
  await expect(start()).rejects.toThrow('No answer')
  chats = [{ ...chatOf('from elsewhere'), key: 'another' }]
  weather = 'fair'
  expect(await start()).toMatchObject({ id: 'chat-2' })
})

test('an old chat with the same request is not mistaken for the lost one', async () => {
  chats = [chatOf('mine')]
  usePlivan.setState({ boardFilter: { member: 'ben' }, tickets: { his: chatOf('his') } })
  weather = 'answers get lost'
  await expect(start()).rejects.toThrow('No answer')
  chats = [chatOf('mine')]
  weather = 'fair'
  expect(await start()).toMatchObject({ id: 'chat-2' })
})

test('a chat ordered before a sign-out is not shown to the next user', async () => {
  const starting = start()
  resetLocalState()
  usePlivan.setState({ session: sessionOf('ben') })
  expect(await starting.catch(() => null)).toBeNull()
  expect(usePlivan.getState().tickets).toEqual({})
})
