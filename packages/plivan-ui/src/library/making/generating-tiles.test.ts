import { expect, test } from 'vitest'
import { libraryItemOf } from '../../testing/library-items.ts'
import { generatingTiles } from './generating-tiles.ts'

const job = (id: string, remoteId: string | null) =>
  ({ id, remoteId, status: 'rendering' }) as const
const row = (id: string, ticketId: string | null) =>
  libraryItemOf(id, { ticketId, verdict: 'rendering' })

test('work in progress is shown once: by its items, or by a tile of its own', () => {
  const tiles = generatingTiles({
    jobs: [
      job('a', 'chat-a'),
      job('second-of-a', 'chat-a'),
      job('listed', 'chat-b'),
      job('carded', 'chat-c'),
      job('filtered', 'chat-d'),
      job('new', null),
      { id: 'over', remoteId: 'chat-e', status: 'ready' },
    ],
    rows: [row('1', 'chat-a'), row('lost', null), row('2', 'chat-a')],
    loaded: new Set(['chat-a', 'chat-b']),
    carded: new Set(['carded']),
    holds: ({ id }) => id !== 'filtered',
  })
  expect(tiles.map(({ key }) => key)).toEqual(['1', '2', 'job:new', 'lost'])
  expect(tiles.map((tile) => tile.job?.id)).toEqual(['a', 'a', 'new', undefined])
})
