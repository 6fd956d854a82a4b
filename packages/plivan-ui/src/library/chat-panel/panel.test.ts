import { IDLE_EXECUTION } from '@plivan/contract/records/execution.ts'
import type { MessageAttachment } from '@plivan/contract/records/message.ts'
import { expect, test } from 'vitest'
import { libraryItemOf } from '../../testing/library-items.ts'
import { CHAT_LIBRARY_DRAG_TYPE, readTileDrag } from '../entry/tile-drag.ts'
import { archivedRows } from './archived-rows.ts'
import { chatLibraryCounts } from './panel-filters.ts'
import { chatNotMadeTiles, chatOwnTiles, libraryTiles, withoutNotMade } from './panel-tiles.ts'

const file = (key: string | null, more: Partial<MessageAttachment> = {}): MessageAttachment => ({
  key,
  name: key ?? 'page',
  kind: 'image',
  url: `https://files.example/${key}`,
  size: 1,
  role: null,
  ...more,
})

test('a file that was sent twice is listed once, where it was sent last', () => {
  const messages = [
    { createdAt: '2026-03-01T09:00:00Z', attachments: [file('a'), file('b')] },
    {
      createdAt: '2026-03-02T09:00:00Z',
      attachments: [
        file('b', { role: 'reference' }),
        file('notes', { kind: 'text' }),
        file('unsafe', { url: 'javascript:alert(1)' }),
        file(null, { kind: 'url', url: 'https://shop.example' }),
      ],
    },
  ]
  expect(chatOwnTiles(messages, []).map(({ key, media }) => `${media} ${key}`)).toEqual([
    'image upload:b',
    'link upload:https://shop.example',
    'image upload:a',
  ])
  expect(chatOwnTiles(messages, [])[0]).toMatchObject({ reference: true, status: null })
})

test('every filter counts what it shows', () => {
  const frame = (index: number) => ({ index, url: `https://files.example/${index}` })
  const items = [
    libraryItemOf('video'),
    libraryItemOf('declined', { name: 'Three', ticketId: 'r' }),
    libraryItemOf('failed', { name: 'Two', ticketId: 'r', verdict: 'failed' }),
    libraryItemOf('frames', { kind: 'key_frames', frames: [frame(2), frame(1)] }),
    libraryItemOf('own', { kind: 'upload' }),
  ]
  const isOut = ({ id }: { id: string }) => id === 'declined' || id === 'failed'
  const all = libraryTiles(items, (item) => (isOut(item) ? 'rejected' : 'ready'), false)
  const one = { index: 1, state: 'made', name: 'One', media: 'video', ticketRemoteId: 'r' } as const
  const two = { ...one, index: 2, state: 'not_made', name: 'Two' } as const
  // Skipped after it was finished, so its file exists.
  const three = { ...two, index: 3, name: 'Three', reasonCode: 'skipped' } as const
  const lost = chatNotMadeTiles({ ...IDLE_EXECUTION, videos: [one, two, three] }, all)
  expect(lost).toMatchObject([{ key: 'not-made:2', media: 'none', reason: 'Not finished' }])
  const fed = withoutNotMade(all, lost)
  expect(fed.map(({ key }) => key)).toEqual(['video', 'declined', 'frames:1', 'frames:2', 'own'])
  expect(chatLibraryCounts([...fed, ...lost])).toEqual({
    all: 6,
    ready: 1,
    review: 0,
    frames: 2,
    uploads: 1,
    declined: 1,
    notMade: 1,
    archived: 0,
  })
})

test('a row counts as archived only once the rows of live chats have been read that far', () => {
  const rows = (ids: string) => Array.from(ids, (id) => libraryItemOf(id))
  const archived = (all: string, live: string, liveHasMore: boolean) => {
    const found = archivedRows(rows(all), rows(live), liveHasMore)
    return `${found.rows.map(({ id }) => id).join('')}${found.behind ? ' and more' : ''}`
  }
  expect(archived('abcde', 'ac', true)).toBe('b and more')
  expect(archived('abcde', '', true)).toBe(' and more')
  expect(archived('abc', 'acz', true)).toBe('b')
  expect(archived('abcde', 'ac', false)).toBe('bde')
})

test.each([
  ['', null],
  ['{', null],
  ['["https://a.example"]', null],
  ['{"url":"javascript:alert(1)"}', null],
  ['{"url":"https://a.example/1","name":7}', { url: 'https://a.example/1', name: '' }],
  [
    JSON.stringify({ url: 'https://a.example/1', name: `${'x'.repeat(198)}   y` }),
    { url: 'https://a.example/1', name: 'x'.repeat(198) },
  ],
])('a drop with %j is read as %j', (text, tile) => {
  const getData = (type: string) => (type === CHAT_LIBRARY_DRAG_TYPE ? text : '')
  expect(readTileDrag({ getData })).toEqual(tile)
})
