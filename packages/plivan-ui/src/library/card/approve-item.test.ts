import { expect, test, vi } from 'vitest'
import { libraryItemOf } from '../../testing/library-items.ts'
import { installServer, refusal } from '../../testing/stand-in-bridge.ts'
import { addNote } from '../../work/record/task-changes.ts'
import { approveItem } from './approve-item.ts'

test('a picture whose notes are not sent yet is not approved over them', async () => {
  const sent: string[] = []
  installServer((request) => {
    sent.push(request)
    return refusal(500, 'INTERNAL')
  })
  const approve = (step: 'images' | 'video') =>
    approveItem(libraryItemOf('i'), { ticketId: 'a', variantId: 'v', step }, vi.fn())
  addNote('a', 'v', { x: 1, y: 1, text: 'The label is crooked', version: 1, step: 'images' })
  await approve('images')
  expect(sent).toEqual([])
  // Notes on its key frames are no matter of the finished video.
  await approve('video')
  expect(sent).toEqual(['POST /api/tickets/a/variants/approve'])
})
