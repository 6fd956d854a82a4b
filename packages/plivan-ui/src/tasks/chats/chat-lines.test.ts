import type { TicketSummary } from '@plivan/contract/records/ticket.ts'
import { expect, test } from 'vitest'
import { cardOf } from '../../testing/records.ts'
import { dayLines, foundLines, listedChats } from './chat-lines.ts'
import { redirectOf, isNewChatPath } from './old-addresses.ts'
import { pickableMembers } from './pickable-members.ts'

/** Local times, because days begin at the operator's own midnight. */
const at = (day: number, hour: number) => new Date(2026, 2, day, hour).toISOString()
const chat = (id: string, updatedAt: string, more: Partial<TicketSummary> = {}) =>
  cardOf(id, { title: `Chat of ${id}`, updatedAt, ...more })

const TICKETS = Object.fromEntries(
  [
    chat('yesterday', at(1, 23)),
    chat('morning', at(2, 1)),
    chat('noon', at(2, 12)),
    chat('shelved', at(2, 13), { archivedAt: at(2, 13) }),
    chat('job', at(2, 13), { parentRemoteId: 'remote' }),
  ].map((ticket) => [ticket.id, ticket]),
)

test('chats are grouped by day, without jobs and archived chats', () => {
  const chats = listedChats(TICKETS)
  const keys = (now: string) => dayLines(chats, Date.parse(now)).map(({ key }) => key)
  expect(keys(at(2, 14))).toEqual(['Today', 'noon', 'morning', 'Earlier', 'yesterday'])
  expect(keys(at(3, 1))).toEqual(['Earlier', 'noon', 'morning', 'yesterday'])
})

test('a search matches words in any order, and lists archived chats last', () => {
  const { noon, shelved } = TICKETS
  const archived = [noon, shelved].filter((ticket) => ticket !== undefined)
  const found = (words: string) =>
    foundLines(listedChats(TICKETS), archived, words).map(({ key }) => key)
  expect(found(' NOON chat')).toEqual(['noon'])
  expect(found('shelved')).toEqual(['Archived', 'shelved'])
  expect(found('chat of')).toEqual(['noon', 'morning', 'yesterday', 'Archived', 'shelved'])
})

test('colleagues without a name are listed by their email address', () => {
  const member = (id: string, name: string) => ({
    id,
    name,
    email: `${id}@a.example`,
    isOwner: false,
  })
  const team = [member('me', 'Ada'), member('nils', 'Nils'), member('ben', ' ')]
  expect(pickableMembers(team, 'me').map(({ name }) => name)).toEqual(['ben@a.example', 'Nils'])
})

test.each([
  ['feed', '/generate'],
  ['sg-12', '/generate'],
  ['p', '/generate/projects'],
  ['ticket-1', null],
])('the old address with the id %s redirects to %s', (id, address) => {
  expect(redirectOf(id)).toBe(address)
})

test('the page for a new chat is recognised with or without a final slash', () => {
  expect(['/generate/new', '/generate/new/', '/generate/news'].map(isNewChatPath)).toEqual([
    true,
    true,
    false,
  ])
})
