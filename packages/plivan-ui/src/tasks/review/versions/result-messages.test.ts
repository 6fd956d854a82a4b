import type { Variant } from '@plivan/contract/records/variant.ts'
import { expect, test } from 'vitest'
import { cardOf } from '../../../testing/records.ts'
import { runOf, variantOf } from '../../../testing/ticket-parts.ts'
import { resultMessages } from './result-messages.ts'
import { threadVerdicts, verdictWords } from './verdict-bubbles.ts'
import { versionTicket } from './version-ticket.ts'

const at = (clock: string) => `2026-03-02T${clock}Z`

/** A result whose earlier versions were replaced at these times. */
const remade = (id: string, ends: string[], more: Partial<Variant> = {}) =>
  variantOf(id, {
    step: 'images',
    version: ends.length + 1,
    url: `https://a.example/${id}-${ends.length + 1}`,
    createdAt: at('09:00:00'),
    history: ends.map((end, place) => ({
      step: 'images',
      version: place + 1,
      concept: null,
      url: `https://a.example/${id}-${place + 1}`,
      at: at(end),
    })),
    ...more,
  })

const atGate = runOf('waiting_review', { gate: 'images' })
const idsOf = (variants: Variant[]) =>
  resultMessages({ variants, execution: atGate }).map(({ shows }) => shows.map(({ id }) => id))

test('versions that are made together share a message, but no message holds a result twice', () => {
  expect(idsOf([remade('a', ['09:10:00']), remade('b', ['09:11:00']), remade('c', [])])).toEqual([
    ['a', 'b', 'c'],
    ['a', 'b'],
  ])
  expect(idsOf([remade('a', ['09:10:00']), remade('b', ['09:20:00'])])).toEqual([
    ['a', 'b'],
    ['a'],
    ['b'],
  ])
  expect(idsOf([remade('a', ['09:10:00', '09:10:30'])])).toEqual([['a'], ['a'], ['a']])
  // According to its date, the second version ended before the first.
  expect(idsOf([remade('a', ['09:10:00', '09:01:00'])])).toEqual([['a'], ['a'], ['a']])
})

test.each([
  ['where the last of them began', [], '09:30:00'],
  ['above their newer versions', ['09:10:00'], '09:10:00'],
])('the first versions of results are placed %s', (_, ends, clock) => {
  const late = remade('b', [], { createdAt: at('09:30:00') })
  const [first] = resultMessages({ variants: [remade('a', ends), late], execution: atGate })
  expect(first).toMatchObject({ at: Date.parse(at(clock)), shows: [{ id: 'a' }, { id: 'b' }] })
})

test('a replaced version keeps its own data and links to the next version', () => {
  const variants = [remade('a', ['09:10:00'], { script: 'Only of version 2' })]
  const [first, second] = resultMessages({ variants, execution: atGate })
  expect(first?.belowKeys.get('a')).toBe(second?.key)
  const ticket = cardOf('a', { variants, execution: atGate })
  const shown = versionTicket(ticket, first?.shows ?? [])
  expect(shown.superseded).toEqual(new Map([['a', 2]]))
  expect(shown.ticket.variants).toMatchObject([
    { version: 1, status: 'declined', url: 'https://a.example/a-1', script: null, history: [] },
  ])
})

test('the newest message counts the results that wait above it, and links to them', () => {
  const variants = [
    remade('a', []),
    remade('b', []),
    remade('c', ['09:10:00']),
    remade('d', ['09:20:00']),
  ]
  const messages = resultMessages({ variants, execution: atGate })
  expect(messages.map(({ above }) => above)).toEqual([
    null,
    null,
    { count: 3, key: messages[1]?.key },
  ])
  expect(resultMessages({ variants, execution: runOf('running') }).at(-1)?.above).toBeNull()
})

test('verdicts from another computer are shown as one if they were given within a minute', () => {
  const judged = (id: string, clock: string) =>
    variantOf(id, { step: 'keyframes', status: 'approved', reviewedAt: at(clock) })
  const variants = [judged('a', '09:00:00'), judged('b', '09:00:50'), judged('c', '09:05:00')]
  expect(threadVerdicts(variants, []).map(verdictWords)).toEqual([
    'Make 2 videos from these key frames',
    'Make the video from these key frames',
  ])
  const press = { press: 'approveAll', step: 'keyframes', at: at('09:05:00') } as const
  const kept = { ...press, variantIds: ['a', 'b', 'c'], runStartedAt: null }
  expect(threadVerdicts(variants, [kept]).map(verdictWords)).toEqual(['Make all 3 videos'])
})
