import type { Json } from '@plivan/contract/records/shared.ts'
import { expect, test, vi } from 'vitest'
import { storedSlot, UNREAD_SLOT } from '../../core/slots/state-slot.ts'
import { LIBRARY_SEEN_MAX } from '../library-constants.ts'
import { librarySeenHolds, parseLibrarySeen, withLibrarySeen } from './seen-record.ts'
import { createLibrarySeenSession } from './seen-session.ts'

const NOW = Date.UTC(2026, 10, 5)

/** A member's slot on the server, and the data that this device stores for them. */
function memberWith(value: Json) {
  const held = { value, isRead: true, unsent: null as [string, number][] | null }
  const update = vi.fn<
    (scope: string, key: string, merge: (value: Json) => Json | undefined) => Promise<Json>
  >(async (_scope, _key, merge) => (held.value = merge(held.value) ?? held.value))
  const session = createLibrarySeenSession({
    store: { slot: () => (held.isRead ? storedSlot(held.value) : UNREAD_SLOT), update },
    now: () => NOW,
    unsent: {
      read: () => held.unsent,
      write: (marks) => {
        held.unsent = marks
      },
    },
  })
  return { held, update, session }
}

test('what another device has seen meanwhile stays seen', async () => {
  const { held, session } = memberWith({ since: 100, seen: {} })
  session.mark('a', 200)
  held.value = { since: 100, seen: { b: 300 } }
  await session.send()
  expect(held.value).toEqual({ since: 100, seen: { a: 200, b: 300 } })
})

test('marks of a closed window are sent at the next visit', async () => {
  const { held, update, session } = memberWith({ since: 100, seen: {} })
  update.mockRejectedValueOnce(new Error('Offline'))
  session.mark('a', 200)
  session.keep()
  await session.send()
  expect(held.unsent).toEqual([['a', 200]])

  session.reset()
  expect(session.current()).toEqual({ since: 100, seen: { a: 200 } })
  session.begin()
  await expect.poll(() => held.value).toEqual({ since: 100, seen: { a: 200 } })
  await expect.poll(() => held.unsent).toBeNull()
})

test('on a first visit only items of the last day are new', async () => {
  const { held, session } = memberWith(null)
  session.begin()
  const dayBefore = NOW / 1000 - 24 * 60 * 60
  await expect.poll(() => held.value).toEqual({ since: dayBefore, seen: {} })
})

test('beyond the limit the oldest marks are dropped, and nothing becomes new again', () => {
  const marks = Array.from(
    { length: LIBRARY_SEEN_MAX + 5 },
    (_, at) => [`k${at}`, 1000 + at] as const,
  )
  const record = withLibrarySeen({ since: 0, seen: {} }, marks)
  expect(Object.keys(record.seen)).toHaveLength(LIBRARY_SEEN_MAX)
  expect(marks.every(([key, at]) => librarySeenHolds(record, key, at))).toBe(true)
  expect(librarySeenHolds(record, 'k9', 9999)).toBe(false)
})

test.each<Json>([null, 'x', { since: 'x' }, { seen: {} }])('%o is not a record', (value) => {
  expect(parseLibrarySeen(value)).toBeNull()
})
