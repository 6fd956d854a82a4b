import { expect, test } from 'vitest'
import type { AssistantItem } from './conversation-items.ts'
import { savedItemOf } from './conversation-items.ts'
import { itemsToday } from './earlier-cards.ts'
import { requestOf, turnsIn } from './turns.ts'

const task = { status: 'idle' } as const

test('later requests leave out unanswered messages and include the text of cards', () => {
  const items: AssistantItem[] = [
    { kind: 'user', id: 1, text: 'Lost', task, refused: true },
    { kind: 'bot', id: 2, say: ['Too busy'], refused: true },
    { kind: 'steps', id: 3, steps: ['Lost'] },
    { kind: 'user', id: 4, text: 'Sales?', task },
    { kind: 'bot', id: 5, say: [{ b: 'Good' }, ' ones'] },
    { kind: 'card', id: 6, applied: false, card: { kv: [{ k: 'Sales', v: '$9' }] } },
    { kind: 'thinking', id: 7 },
  ]
  expect(turnsIn(items)).toEqual([
    { role: 'user', text: 'Sales?' },
    { role: 'assistant', text: 'Good ones\nSales: $9' },
  ])
  expect(turnsIn(items, true)).toHaveLength(4)
})

test.each([
  ['in red', 'Make a reel\nin red'],
  ['A shorter video', 'Make a reel\nA shorter video'],
  ['Make a picture', 'Make a picture'],
  ['/make-image', ''],
])('after “Make a reel”, “%s” asks for %j', (message, request) => {
  expect(requestOf(message, ['Make a reel'])).toBe(request)
})

test.each([
  ['an awaited answer', { kind: 'thinking', id: 1 }, null],
  ['a card without a state', { kind: 'card', id: 1, card: {} }, null],
  ['a card of nonsense', { kind: 'card', id: 1, applied: false, card: { kv: 'no' } }, null],
  ['a chat on its way', { kind: 'user', id: 1, text: 'a', task: { status: 'creating' } }, task],
])('after a restart, %s is restored or left out', (_, saved, read) => {
  const item = savedItemOf(saved)
  expect(item?.kind === 'user' ? item.task : item).toEqual(read)
})

test('a button of an earlier version opens a chat with its words, unless it was pressed', () => {
  const action = { type: 'mission', mission: 'video', productId: 'p', title: ' Mug ' } as const
  const card = { buttons: [{ label: 'Make it', style: 'primary', action }] } as const
  const items = [false, true].flatMap(
    (applied, id) => savedItemOf({ kind: 'card', id, applied, card }) ?? [],
  )
  const [open, pressed] = itemsToday(items, 'ads')
  expect(open).toMatchObject({
    card: { buttons: [{ action: { type: 'generate', words: 'Make a video ad for Mug' } }] },
  })
  expect(pressed).toEqual(items[1])
})
