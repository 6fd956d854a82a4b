import { expect, test, vi } from 'vitest'
import { libraryItemOf } from '../../testing/library-items.ts'
import { installServer, refusal } from '../../testing/stand-in-bridge.ts'
import { addNote } from '../../work/record/task-changes.ts'
import { approveItem } from './approve-item.ts'

test('a result with unsent notes is not approved', async () => {
  const sent: string[] = []
  installServer((request) => {
    sent.push(request)
    return refusal(500, 'INTERNAL')
  })
  const approve = (step: 'images' | 'video', words = '') =>
    approveItem(libraryItemOf('i'), { ticketId: 'a', variantId: 'v', step }, words, vi.fn())
  addNote('a', 'v', { x: 1, y: 1, text: 'The label is crooked', version: 1, step: 'images' })
  await approve('images')
  await approve('video', 'Brighter')
  expect(sent).toEqual([])
  // Notes on the key frames do not apply to the finished video.
  await approve('video')
  expect(sent).toEqual(['POST /api/tickets/a/variants/approve'])
})
