import { expect, test } from 'vitest'
import { variantOf } from '../../../testing/ticket-parts.ts'
import { threadNotes } from './thread-notes.ts'

const noted = (id: string, ticketId: string, second: number) => {
  const at = `2026-03-02T10:00:0${second}Z`
  const feedback = [{ step: 'video', version: 1, message: 'Shorter', at }]
  return { variants: [variantOf(id, { name: id, ticketId, feedback })] }
}

test('a note that was sent to several jobs is shown once in the chat', () => {
  // The other two results were sent back a little later with the same words.
  const jobs = [noted('x', 'a', 0), noted('y', 'b', 1), noted('z', 'a', 5), noted('w', 'b', 6)]
  expect(threadNotes(jobs, [])).toMatchObject([
    { variant: { id: 'x' }, count: 2 },
    { variant: { id: 'z' }, count: 2 },
  ])
})
