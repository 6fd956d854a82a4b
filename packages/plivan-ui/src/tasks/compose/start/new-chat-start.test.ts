import type { PlivanResponse } from '@plivan/contract/bridge.ts'
import type { NavigateOptions, To } from 'react-router'
import { expect, test, vi } from 'vitest'
import { deferred } from '../../../testing/deferred.ts'
import { uploadOf } from '../../../testing/records.ts'
import { answer, installServer, refusal } from '../../../testing/stand-in-bridge.ts'
import { newChatState, openGenerateWith, type StartFile } from '../../../work/start/chat-arrival.ts'
import { composeFiles, useComposeStore } from '../../entry/compose-store.ts'
import { recreateTemplate } from '../../entry/recreate-template.ts'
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
const EDIT = { assetId: 'i', name: 'Mug', version: 1, media: 'video', pictureUrl: null } as const
const stored = (name: string) => answer(uploadOf(name))
const keyOf = (request: string) => request.split('/').at(-2) ?? ''

test('files passed to a new chat keep their order, and one becomes the product', async () => {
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

test('text and files from another page join the draft, other starts replace it', async () => {
  const navigate = vi.fn<(to: To | number, options?: NavigateOptions) => void>()
  async function add(words: string, files?: StartFile[]) {
    void openGenerateWith(navigate, words, files)
    startNewChat(navigate.mock.lastCall?.[1]?.state)
    await expect.poll(() => composedNow().filling).toBe(false)
  }
  installServer((_request, body) => answer({ ...uploadOf('film'), ...Object(body) }))
  useComposeStore.getState().write('For my mug')
  composeFiles.addProduct({ slug: 'mug', name: 'Mug', imageUrl: null })
  for (const [at, name] of ['Steam', 'Steam', 'Pour'].entries()) {
    const url = `https://shop.example/${name}.mp4?signed=${at}`
    await add('A reel', [fileOf(name, { ticketId: null, key: null, url })])
  }
  const drafts = [{ name: 'Mug' }, { name: 'Pour' }]
  expect(composedNow()).toMatchObject({ words: 'For my mug\nA reel', drafts })
  const example = { id: 'e', name: 'Evening', prompt: 'One like Evening.', example: true }
  void recreateTemplate(example)
  expect(composedNow()).toMatchObject({ template: example, drafts: [{ name: 'Mug' }] })
  await add('A reel')
  expect(composedNow()).toMatchObject({ words: 'For my mug\nA reel', template: null })
  startNewChat(newChatState({ edit: EDIT }))
  useComposeStore.getState().write('Warmer')
  await add('A reel')
  expect(composedNow()).toMatchObject({ words: 'Warmer\nA reel', edit: null })
  startNewChat(newChatState({ words: 'Once more' }))
  expect(composedNow()).toMatchObject({ words: 'Once more', drafts: [] })
  startNewChat(null)
  expect(composedNow()).toMatchObject({ words: 'Once more' })
  startNewChat(newChatState({}))
  expect(composedNow()).toMatchObject({ words: '', drafts: [] })
})

test('a new request replaces the product photo of the last one, but not a chosen product', async () => {
  installServer((request) => stored(keyOf(request)))
  const navigate = vi.fn<(to: To | number, options?: NavigateOptions) => void>()
  const ask = async (name: string) => {
    const files = [fileOf(name, { slot: true, role: 'product' })]
    void openGenerateWith(navigate, `Film of my ${name}`, files)
    startNewChat(navigate.mock.lastCall?.[1]?.state)
    await expect.poll(() => composedNow().filling).toBe(false)
    return composedNow().drafts.map((draft) => [draft.name, isProductDraft(draft)])
  }
  expect(await ask('mug')).toEqual([['mug', true]])
  expect(await ask('vase')).toEqual([['vase', true]])
  composeFiles.reset()
  composeFiles.addProduct({ slug: 'lamp', name: 'Lamp', imageUrl: null })
  expect(await ask('mug')).toEqual([
    ['Lamp', true],
    ['mug', false],
  ])
})

test('a newer start drops the files of an older one, which no longer prevent sending', async () => {
  const late = deferred<PlivanResponse>()
  installServer(() => late.promise)
  startNewChat(newChatState({ files: [fileOf('old')] }))
  startNewChat(newChatState({ words: 'Left out', edit: EDIT }))
  late.resolve(stored('old'))
  await late.promise
  await Promise.resolve()
  expect(composedNow()).toMatchObject({ words: '', edit: EDIT, filling: false, drafts: [] })
  expect(useComposeStore.getState().focusRequest).toBe(2)
})
