import type { MessageAttachment } from '@plivan/contract/records/message.ts'
import type { TicketSnapshot } from '@plivan/contract/records/ticket.ts'
import { expect, test } from 'vitest'
import { libraryItemOf } from '../../../testing/library-items.ts'
import { snapshotOf } from '../../../testing/records.ts'
import { messageOf, planOf, requestOf, variantOf } from '../../../testing/ticket-parts.ts'
import { writtenWords } from '../../../work/start/request-lines.ts'
import { filesOf, promptStartFiles, whatOf } from './given-files.ts'
import { videoPromptOf } from './video-prompt-of.ts'

const chat = (more: Partial<TicketSnapshot>, params = {}): TicketSnapshot => {
  const snapshot = snapshotOf('a')
  return { ...snapshot, ticket: { ...snapshot.ticket, params }, ...more }
}

test('the lines that the message box adds are not the operator’s words', () => {
  const request =
    'Warm light.\n\nProduct: mug.png (in the attached photo)\n\nMake an ad from the attached files.\n\nSlow.'
  expect(writtenWords(request)).toBe('Warm light.\n\nSlow.')
})

test('the request for a change includes an earlier request that it superseded', () => {
  const requests = ['First', 'Darker', 'And slower', 'Later'].map((text, place) =>
    requestOf({
      id: `r${place}`,
      revision: place + 1,
      kind: place === 0 ? 'initial' : 'followup',
      text,
      analysisState: place === 1 ? 'superseded' : 'ready',
    }),
  )
  const messages = [1, 2, 3].map((revision) =>
    messageOf(`m${revision}`, { revision, createdAt: `2026-03-0${revision}T09:00:00Z` }),
  )
  const plans = [
    planOf({ requestId: 'r0', brief: 'Old' }),
    planOf({ requestId: 'r2', brief: ' New ' }),
  ]
  const item = libraryItemOf('v', { createdAt: '2026-03-02T10:00:00Z' })
  expect(videoPromptOf(item, chat({ requests, messages, plans }))).toMatchObject({
    words: 'First',
    change: 'Darker\n\nAnd slower',
    plan: 'New',
  })
  const first = { ...item, createdAt: '2026-02-01T10:00:00Z' }
  expect(videoPromptOf(first, chat({ requests, messages, plans }))).toMatchObject({
    change: null,
    plan: 'Old',
  })
})

test('the script of a video comes from its job, and the words from its chat', () => {
  const job = chat({})
  job.ticket.variants = [variantOf('v', { script: ' Light it. ' })]
  const talk = chat({ requests: [requestOf({ text: 'A candle' })] })
  expect(videoPromptOf(libraryItemOf('v'), talk, job)).toMatchObject({
    words: 'A candle',
    script: 'Light it.',
  })
})

const file = (name: string, more: Partial<MessageAttachment> = {}): MessageAttachment => ({
  key: name,
  name,
  kind: 'image',
  url: `https://files.example/${name}`,
  size: null,
  ...more,
})

test('the still image of a followed ad becomes its preview and is not attached again', () => {
  const attachments = [
    file('ad', { kind: 'video' }),
    file('still', { downloadUrl: 'https://files.example/still' }),
    file('mug', { role: 'product' }),
    file('mug'),
    file('page', { key: null, kind: 'url' }),
    file('bad', { key: null, url: 'javascript:alert(1)' }),
  ]
  const followed = { reference_asset: { attachment_key: 'ad', poster_key: 'still' } }
  const snapshot = chat({ messages: [messageOf('m', { role: 'user', attachments })] }, followed)
  const files = filesOf(snapshot, 0, 'Product: mug (in the attached photo)')
  expect(files.map(({ name, what, poster }) => [name, what, poster])).toEqual([
    ['ad', 'followed_video', 'https://files.example/still'],
    ['still', 'still', null],
    ['mug', 'product', null],
    ['page', 'link', null],
    ['bad', 'picture', null],
  ])
  expect(promptStartFiles(files, 'a').map(({ name, role, slot }) => [name, role, slot])).toEqual([
    ['ad', 'reference', undefined],
    ['mug', 'product', true],
    ['page', null, undefined],
  ])
})

test.each([
  ['reference', 'image', 'followed_picture'],
  ['reference', 'url', 'followed_video'],
  ['reference', 'text', 'file'],
  ['logo', 'image', 'logo'],
  [null, 'video', 'video'],
] as const)('a file of the role %s and the kind %s is a %s', (role, kind, what) => {
  expect(whatOf({ key: 'k', kind, role }, { file: null, still: null })).toBe(what)
})
