import { expect, test } from 'vitest'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { libraryItemOf } from '../../testing/library-items.ts'
import { cardOf, snapshotOf } from '../../testing/records.ts'
import { variantOf } from '../../testing/ticket-parts.ts'
import { afterRename } from './follow-rename.ts'
import { followRenameInChats, givenLibraryName } from './rename-item.ts'

test('a new name reaches the other files of the same result, but not a version with text', () => {
  const renamed = libraryItemOf('a', { name: 'New', variantId: 'v' })
  const still = libraryItemOf('b', { name: 'Old', variantId: 'v' })
  const withText = libraryItemOf('t', {
    name: 'Old',
    variantId: 'v',
    textVersion: { from: 'a', layers: [], status: 'ready', error: null, renderedAt: null },
  })
  const row = { ...renamed, name: 'Old' }
  expect(afterRename(row, renamed)).toEqual(renamed)
  expect(afterRename(still, renamed)).toEqual({ ...still, name: 'New' })
  for (const other of [withText, libraryItemOf('c', { name: 'Old' })]) {
    expect(afterRename(other, renamed)).toBe(other)
  }
})

test('the chats show the new name where they name the item', () => {
  const saved = (assetId: string) => ({ assetId, name: 'Old' })
  const own = snapshotOf('own')
  own.ticket.variants = [
    variantOf('v', { saved: saved('x') }),
    variantOf('w', { saved: saved('y') }),
  ]
  const other = snapshotOf('other')
  other.ticket.variants = [variantOf('v', { saved: saved('z') })]
  usePlivan.setState({
    tickets: { own: cardOf('own', { remoteId: 'remote-own' }) },
    snapshots: { own, other },
  })
  followRenameInChats(libraryItemOf('a', { name: 'New', ticketId: 'remote-own', variantId: 'v' }))
  const { snapshots } = usePlivan.getState()
  expect(snapshots.own?.ticket.variants.map((variant) => variant.saved)).toEqual([
    { assetId: 'x', name: 'New', renamed: true },
    saved('y'),
  ])
  expect(snapshots.other).toBe(other)
})

test.each([
  ['  A   lamp\n', 'A lamp'],
  ['   ', ''],
])('%j is saved as %j', (typed, name) => {
  expect(givenLibraryName(typed)).toBe(name)
})
