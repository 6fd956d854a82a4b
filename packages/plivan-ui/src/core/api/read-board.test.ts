import { expect, test, vi } from 'vitest'
import { cardOf } from '../../testing/records.ts'
import { readBoard } from './read-board.ts'

/** A card without one of the fields that reading fills in. */
const card = (id: string, more: object = {}) => ({ ...cardOf(id), jobs: undefined, ...more })

/** As it comes over the bridge: nothing is shared with what is held. */
const answer = (tickets: unknown[]): unknown => JSON.parse(JSON.stringify({ tickets, cursor: 7 }))

test('cards that did not change stay the objects that are held', () => {
  const { tickets } = readBoard(answer([card('a'), card('b'), card('c')]))
  const held = Object.fromEntries(tickets.map((ticket) => [ticket.id, ticket]))

  const next = readBoard(
    answer([card('a'), card('b', { params: { video: { aspect: '1:1' } } }), card('d')]),
    held,
  )
  expect(next.tickets.map(({ id }) => id)).toEqual(['a', 'b', 'd'])
  expect(next.tickets[0]).toBe(held.a)
  expect(next.tickets[0]?.jobs).toEqual([])
  expect(next.tickets[1]?.params).toEqual({ video: { aspect: '1:1' } })
  expect(next.cursor).toBe(7)
})

test('fields that only a newer server knows make no card a changed one', () => {
  const newer = answer([card('a', { mood: 'bright' })])
  const { tickets } = readBoard(newer)
  const [held] = tickets
  expect(readBoard(newer, held && { a: held }).tickets[0]).toBe(held)
})

test('an unreadable card does not take the board with it, nor an unreadable result its card', () => {
  vi.spyOn(console, 'warn').mockImplementation(() => undefined)
  const missed = vi.spyOn(console, 'error').mockImplementation(() => undefined)
  const cards = [card('a', { column: 'elsewhere' }), null, card('b', { variants: [{ id: 7 }] })]
  const { tickets } = readBoard(answer(cards))
  expect(tickets.map(({ id, variants }) => [id, variants])).toEqual([['b', []]])
  expect(missed).toHaveBeenCalledTimes(2)
})
