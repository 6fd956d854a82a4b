import { beforeEach, expect, test } from 'vitest'
import { renderHook } from 'vitest-browser-react'
import { z } from 'zod'
import { createStore } from 'zustand/vanilla'
import { sessionOf } from '../../testing/records.ts'
import { usePlivan } from '../store/plivan-store.ts'
import { keepUnsent } from './keep-unsent.ts'
import { createUnsent } from './unsent.ts'

beforeEach(() => localStorage.clear())

const signInAs = (id: string) =>
  usePlivan.setState({ session: sessionOf(id), sessionStatus: 'signed-in' })

/** Creates a message box, as the page does on every start. */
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

test('a half-written message is there after a restart, but only for the user who wrote it', () => {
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

test('a message survives an expired session and the restart after it', () => {
  signInAs('ada')
  messageBox().setState({ words: 'A mug for' })
  usePlivan.setState({ session: null, sessionStatus: 'signed-out' })
  signInAs('ada')
  expect(messageBox().getState().words).toBe('A mug for')
})

test('what is typed about one item is there after a restart, until it is sent', async () => {
  signInAs('ada')
  const start = () => createUnsent('', { name: 'wishes', schema: z.string() })
  const wishFor = (id: string, useWish = start()) => renderHook(() => useWish(id))
  const useWish = start()
  const [mug, lamp] = [await wishFor('mug', useWish), await wishFor('lamp', useWish)]
  mug.result.current[1](() => 'Warmer light')
  lamp.result.current[1](() => 'Slower')
  expect((await wishFor('mug')).result.current[0]).toBe('Warmer light')

  lamp.result.current[1](() => '')
  expect((await wishFor('mug')).result.current[0]).toBe('Warmer light')
  expect((await wishFor('lamp')).result.current[0]).toBe('')
})
