import type { PlivanResponse } from '@plivan/contract/bridge.ts'
import { beforeEach, expect, test } from 'vitest'
import { usePlivan } from '../../../core/store/plivan-store.ts'
import { toast } from '../../../kit/layers/toast.tsx'
import { deferred } from '../../../testing/deferred.ts'
import { cardOf, sessionOf } from '../../../testing/records.ts'
import { answer, installServer, refusal } from '../../../testing/stand-in-bridge.ts'
import { newChatState } from '../../../work/start/chat-arrival.ts'
import { composeFiles, useComposeStore } from '../../entry/compose-store.ts'
import { followupWordsNow, writeFollowup } from '../followup/followup-words.ts'
import { startNewChat } from './new-chat-start.ts'
import { canSend, composedNow, startChat } from './start-chat.ts'

const MUG = { slug: 'speckle-mug', name: 'Speckle mug', imageUrl: null }

beforeEach(() =>
  usePlivan.setState({
    session: sessionOf('mara'),
    sessionStatus: 'signed-in',
    boardLoaded: true,
  }),
)

test('a new request written while a chat is being sent stays in the message box', async () => {
  const created = deferred<PlivanResponse>()
  installServer(() => created.promise)
  useComposeStore.getState().write('Two videos')
  composeFiles.addProduct(MUG)
  const starting = startChat(composedNow(), 'chats')
  useComposeStore.getState().write('Two videos and then a picture')
  composeFiles.addProduct({ ...MUG, name: 'Fluted vase' })
  const example = { id: 'e', name: 'Evening', prompt: 'Like this' }
  useComposeStore.getState().recreate(example)
  created.resolve(answer(cardOf('new')))

  expect(await starting).toMatchObject({ id: 'new' })
  expect(usePlivan.getState().tickets).toHaveProperty('new')
  expect(useComposeStore.getState()).toMatchObject({
    words: 'Like this and then a picture',
    template: example,
  })
  expect(composedNow().drafts.map(({ name }) => name)).toEqual(['Fluted vase'])
})

test('text that continues a request while it is being sent moves to its chat', async () => {
  const created = deferred<PlivanResponse>()
  installServer(() => created.promise)
  useComposeStore.getState().write('Two videos')
  const starting = startChat(composedNow(), 'chats')
  useComposeStore.getState().write('Two videos with calm music')
  created.resolve(answer(cardOf('new')))
  await starting
  expect(useComposeStore.getState().words).toBe('')
  expect(followupWordsNow('new')).toBe('with calm music')
})

test('a request edited while it is being sent moves to its chat, a new one stays', async () => {
  installServer(() => answer(cardOf('new')))
  useComposeStore.getState().write('Two videos of the mug')
  let starting = startChat(composedNow(), 'chats')
  useComposeStore.getState().write('Three videos of the mug')
  await starting
  expect(useComposeStore.getState().words).toBe('')
  expect(followupWordsNow('new')).toBe('Three videos of the mug')

  writeFollowup('new', '')
  composeFiles.addProduct(MUG)
  starting = startChat(composedNow(), 'chats')
  startNewChat(newChatState({}))
  expect(toast.getToasts()).toEqual([])
  useComposeStore.getState().write('A picture')
  await starting
  expect(useComposeStore.getState().words).toBe('A picture')
  expect(followupWordsNow('new')).toBe('')
})

test('a refused request stays in the message box, above anything written since', async () => {
  installServer(() => refusal(500, 'INTERNAL'))
  useComposeStore.getState().write('Two videos')
  expect(await startChat(composedNow(), 'chats')).toBeNull()
  expect(useComposeStore.getState().words).toBe('Two videos')

  composeFiles.addProduct(MUG)
  const starting = startChat(composedNow(), 'chats')
  startNewChat(newChatState({}))
  useComposeStore.getState().write('Two pictures')
  await starting
  expect(composedNow()).toMatchObject({
    words: 'Two videos\nTwo pictures',
    drafts: [{ name: MUG.name }],
  })
})

test('a chat that is created after a change of user is not shown to the new user', async () => {
  const created = deferred<PlivanResponse>()
  installServer(() => created.promise)
  useComposeStore.getState().write('Two videos')
  const starting = startChat(composedNow(), 'chats')
  usePlivan.setState({ session: sessionOf('theo') })
  useComposeStore.getState().write('Mine')
  created.resolve(answer(cardOf('new')))
  expect(await starting).toBeNull()
  expect(usePlivan.getState().tickets).toEqual({})
  expect(useComposeStore.getState().words).toBe('Mine')
})

test('an empty message cannot be sent, nor one whose file is still uploading', () => {
  expect(canSend(composedNow())).toBe(false)
  composeFiles.addProduct(MUG)
  expect(canSend(composedNow())).toBe(true)
  installServer(() => answer({}), { upload: () => new Promise(() => {}) })
  composeFiles.enqueue([new File(['x'], 'a.png')])
  expect(canSend(composedNow())).toBe(false)
})
