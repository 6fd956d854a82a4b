import { beforeEach, expect, test } from 'vitest'
import { z } from 'zod'
import { createStore } from 'zustand/vanilla'
import { sessionOf } from '../../testing/records.ts'
import { usePlivan } from '../store/plivan-store.ts'
import { keepUnsent } from './keep-unsent.ts'

beforeEach(() => localStorage.clear())

const signInAs = (id: string) =>
  usePlivan.setState({ session: sessionOf(id), sessionStatus: 'signed-in' })

/** A message box as a start of the page makes it. */
function messageBox() {
  const box = createStore(() => ({ words: '' }))
  keepUnsent(box, {
    name: 'message',
    schema: z.string(),
    written: ({ words }) => words || null,
    putBack: (words) => ({ words }),
  })
  return box
}

test('a half-written message is there after a restart, for whoever wrote it', () => {
  signInAs('ada')
  messageBox().setState({ words: 'A mug for' })
  usePlivan.setState(usePlivan.getInitialState())

  const next = messageBox()
  expect(next.getState().words).toBe('')
  signInAs('ada')
  expect(next.getState().words).toBe('A mug for')

  signInAs('ben')
  expect(messageBox().getState().words).toBe('')
})

test('a message that was sent does not come back', () => {
  signInAs('ada')
  const box = messageBox()
  box.setState({ words: 'A mug' })
  box.setState({ words: '' })
  expect(messageBox().getState().words).toBe('')
})

test('a message outlasts a session that expired, and a restart after it', () => {
  signInAs('ada')
  messageBox().setState({ words: 'A mug for' })
  usePlivan.setState({ session: null, sessionStatus: 'signed-out' })
  signInAs('ada')
  expect(messageBox().getState().words).toBe('A mug for')
})
