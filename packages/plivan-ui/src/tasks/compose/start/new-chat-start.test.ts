import type { PlivanResponse } from '@plivan/contract/bridge.ts'
import { expect, test } from 'vitest'
import { deferred } from '../../../testing/deferred.ts'
import { answer, installServer, refusal } from '../../../testing/stand-in-bridge.ts'
import { newChatState, type StartFile } from '../../../work/start/chat-arrival.ts'
import { useComposeStore } from '../../entry/compose-store.ts'
import { isProductDraft } from '../drafts/draft-source.ts'
import { startNewChat } from './new-chat-start.ts'
import { composedNow } from './start-chat.ts'

const fileOf = (key: string, more: Partial<StartFile> = {}): StartFile => ({
  ticketId: 'a',
  key,
  url: null,
  name: key,
  role: null,
  ...more,
})
const stored = (name: string) =>
  answer({
    id: `upload-${name}`,
    ticketId: null,
    name,
    kind: 'image',
    mime: null,
    size: 1,
    url: null,
    readState: 'unread',
    readError: null,
    createdAt: '2026-03-02T09:00:00Z',
  })
const keyOf = (request: string) => request.split('/').at(-2) ?? ''

test('a new chat takes its files along in order, and one of them as the product', async () => {
  installServer((request) =>
    keyOf(request) === 'gone' ? refusal(404, 'NOT_FOUND') : stored(keyOf(request)),
  )
  const files = [
    fileOf('logo', { role: 'logo' }),
    fileOf('gone'),
    fileOf('mug', { slot: true, role: 'product' }),
    fileOf('vase', { slot: true }),
  ]
  startNewChat(newChatState({ words: 'Once more', files }))
  expect(composedNow()).toMatchObject({ words: 'Once more', filling: true })
  await expect.poll(() => composedNow().filling).toBe(false)
  const { drafts } = composedNow()
  expect(drafts.map(({ name, role }) => [name, role])).toEqual([
    ['logo', 'logo'],
    ['mug', 'product'],
    ['vase', null],
  ])
  expect(drafts.filter(isProductDraft).map(({ name }) => name)).toEqual(['mug'])
})

test('a newer start drops the files of the older one, and frees the box', async () => {
  const late = deferred<PlivanResponse>()
  installServer(() => late.promise)
  startNewChat(newChatState({ files: [fileOf('old')] }))
  const edit = { assetId: 'i', name: 'Mug', version: 1, media: 'video', pictureUrl: null } as const
  startNewChat(newChatState({ words: 'Left out', edit }))
  late.resolve(stored('old'))
  await late.promise
  await Promise.resolve()
  expect(composedNow()).toMatchObject({ words: '', edit, filling: false, drafts: [] })
  expect(useComposeStore.getState().focusRequest).toBe(2)
})
