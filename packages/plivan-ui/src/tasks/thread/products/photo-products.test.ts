import { expect, test } from 'vitest'
import { snapshotOf } from '../../../testing/records.ts'
import { messageOf } from '../../../testing/ticket-parts.ts'
import { chatProducts } from './photo-products.ts'

const photo = (key: string) =>
  ({ key, kind: 'image', name: key, url: `https://a.example/${key}`, size: null }) as const
const sent = (id: string, revision: number, ...keys: string[]) =>
  messageOf(id, { role: 'user', revision, attachments: keys.map(photo) })

const entry = (key: string | null, number: number | null, minute: number) => ({
  key,
  number,
  product: 'mug',
  productName: 'Mug',
  at: `2026-03-02T09:0${minute}:00Z`,
})

test('photos are numbered as first sent, and the newest product counts', () => {
  const snapshot = snapshotOf('a')
  const photoProducts = [entry(null, null, 1), entry('gone', 7, 2), entry('b', 2, 2)]
  const chat = {
    ...snapshot,
    ticket: { ...snapshot.ticket, photoProducts },
    messages: [sent('later', 1, 'c', 'a'), sent('first', 0, 'a', 'b')],
  }
  const known = chatProducts(chat)
  expect(known?.current.key).toBe('gone')
  expect(known?.rows.map(({ key, number }) => [key, number])).toEqual([
    ['a', 1],
    ['b', 2],
    ['c', 3],
    ['gone', 7],
    [null, null],
  ])
  const job = { ...chat.ticket, parentRemoteId: 'parent' }
  expect(chatProducts({ ...chat, ticket: job })).toBeNull()
  expect(chatProducts(snapshot)).toBeNull()
})
