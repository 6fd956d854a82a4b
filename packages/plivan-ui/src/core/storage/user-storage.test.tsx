import { beforeEach, expect, test } from 'vitest'
import { z } from 'zod'
import { sessionOf } from '../../testing/records.ts'
import { answer, installServer, refusal } from '../../testing/stand-in-bridge.ts'
import { usePlivan } from '../store/plivan-store.ts'
import { createUserStorage } from './user-storage.ts'

const signInAs = (id: string) =>
  usePlivan.setState({ session: sessionOf(id), sessionStatus: 'signed-in' })
const notes = () => createUserStorage('notes', z.array(z.string()))

beforeEach(() => localStorage.clear())

test('a value is there after a restart, but not for another user', () => {
  signInAs('ada')
  const { read, write } = notes()
  write(['of Ada'])
  expect(read()).toBe(read())
  // A second storage with the same name reads what the page would read after a restart.
  expect(notes().read()).toEqual(['of Ada'])
  signInAs('ben')
  expect(read()).toBeNull()
  expect(JSON.stringify(localStorage)).not.toContain('of Ada')
})

test('a value survives an expired session, and a sign-out removes it', async () => {
  signInAs('ada')
  notes().write(['of Ada'])
  // Simulates a restart with a server that does not confirm the session.
  usePlivan.setState(usePlivan.getInitialState())
  for (const status of [500, 403, 401]) {
    installServer(() => refusal(status, 'INTERNAL'))
    await usePlivan.getState().boot()
    expect(JSON.stringify(localStorage)).toContain('of Ada')
  }
  signInAs('ada')
  usePlivan.getState().endSession('desktop_main')
  signInAs('ada')
  expect(notes().read()).toEqual(['of Ada'])

  await usePlivan.getState().signOut()
  expect(JSON.stringify(localStorage)).not.toContain('of Ada')
})

test('a value that does not fit the schema reads as null', () => {
  installServer(() => answer({}))
  signInAs('ada')
  createUserStorage('notes', z.string()).write('only one')
  expect(notes().read()).toBeNull()
})
