import { expect, test, vi } from 'vitest'
import { cardOf } from '../../testing/records.ts'
import { readBoard } from './read-board.ts'

/** A card that lacks `jobs`, which the schema fills in. */
const card = (id: string, more: object = {}) => ({ ...cardOf(id), jobs: undefined, ...more })

/** The bridge copies every answer, so it shares no object with the held cards. */
const answer = (tickets: unknown[]): unknown => JSON.parse(JSON.stringify({ tickets, cursor: 7 }))

test('a card that did not change stays the same object', async () => {
  const { tickets } = await readBoard(answer([card('a'), card('b'), card('c')]))
  const held = Object.fromEntries(tickets.map((ticket) => [ticket.id, ticket]))

  const next = await readBoard(
    answer([card('a'), card('b', { params: { video: { aspect: '1:1' } } }), card('d')]),
    held,
  )
  expect(next.tickets.map(({ id }) => id)).toEqual(['a', 'b', 'd'])
  expect(next.tickets[0]).toBe(held.a)
  expect(next.tickets[0]?.jobs).toEqual([])
  expect(next.tickets[1]?.params).toEqual({ video: { aspect: '1:1' } })
  expect(next.cursor).toBe(7)
})

test('an unknown field from a newer server does not make a card look changed', async () => {
  const newer = answer([card('a', { mood: 'bright' })])
  const { tickets } = await readBoard(newer)
  const [held] = tickets
  expect((await readBoard(newer, held && { a: held })).tickets[0]).toBe(held)
})

test('unreadable cards are left out of the board, and unreadable results out of their card', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => undefined)
  const missed = vi.spyOn(console, 'error').mockImplementation(() => undefined)
  const cards = [card('a', { title: 7 }), null, card('b', { variants: [{ id: 7 }] })]
  const { tickets } = await readBoard(answer(cards))
  expect(tickets.map(({ id, variants }) => [id, variants])).toEqual([['b', []]])
  expect(missed).toHaveBeenCalledTimes(2)
})
