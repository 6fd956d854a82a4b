import type { LibraryItem, LibraryVersion } from '@plivan/contract/records/library.ts'
import { expect, test } from 'vitest'
import { libraryItemOf } from '../../testing/library-items.ts'
import { cardOf } from '../../testing/records.ts'
import { aspectLabel } from './aspect-label.ts'
import { cardDate, cardDateTime } from './item-words.ts'
import { libraryTileTag } from './tile-tag.ts'

const version = (number: number, current: boolean): LibraryVersion => ({
  version: number,
  url: `https://media.example/${number}.mp4`,
  thumbnailUrl: null,
  createdAt: '2026-11-05T10:00:00Z',
  createdBy: null,
  current,
})
const TWO = [version(1, false), version(2, true)]

test.each<
  [expected: string | null, item: Partial<LibraryItem>, reviewing: boolean, archived: boolean]
>([
  [null, { verdict: 'rendering' }, true, true],
  ['review', { verdict: 'pending' }, true, true],
  ['archived', { verdict: 'declined' }, false, true],
  ['rejected', { verdict: 'declined', source: 'upload' }, false, false],
  ['draft', { verdict: 'pending' }, false, false],
  ['uploaded', { verdict: 'done', source: 'upload' }, false, false],
  ['version', { verdict: 'approved', version: 2 }, false, false],
  ['text', { verdict: 'approved', version: 2, versions: TWO }, false, false],
  [null, { verdict: 'approved' }, false, false],
])('the tag is %s for %o', (expected, item, reviewing, archived) => {
  expect(libraryTileTag(libraryItemOf('a', item), reviewing, null, archived)).toBe(expected)
})

test('text put on a video of an archived chat does not count as archived', () => {
  const chat = cardOf('chat', { archivedAt: '2026-11-05T12:00:00Z' })
  const later = { createdAt: '2026-11-05T12:00:01Z' }
  const status = 'ready' as const
  const text = { from: 'film', layers: [], status, error: null, renderedAt: null }
  const tagOf = (item: Partial<LibraryItem>) =>
    libraryTileTag(libraryItemOf('a', { ...later, ...item }), false, chat)
  expect(tagOf({ textVersion: text })).toBe('text')
  expect(tagOf({ textVersion: text, createdAt: '2026-11-05T11:00:00Z' })).toBe('archived')
  // The time of a result may come from another clock.
  expect(tagOf({})).toBe('archived')
})

test.each([
  [1080, 1920, '9:16'],
  [1078, 1920, '9:16'],
  [1080, 1350, '4:5'],
  [1000, 300, '10:3'],
  [0, 100, null],
])('%i by %i pixels are %s', (width, height, label) => {
  expect(aspectLabel(width, height)).toBe(label)
})

test('a date shows its year only when it is not the current one', () => {
  const now = new Date(2026, 10, 30).getTime()
  expect(cardDate(new Date(2026, 10, 5).toISOString(), now)).toBe('Nov 5')
  expect(cardDate(new Date(2025, 11, 31).toISOString(), now)).toBe('Dec 31, 2025')
  expect(cardDateTime(new Date(2026, 2, 5, 15, 7).toISOString(), now)).toBe('Mar 5, 3:07 PM')
  expect(cardDate('soon', now)).toBe('')
})
