import type { MessageAttachment } from '@plivan/contract/records/message.ts'
import type { Upload } from '@plivan/contract/records/upload.ts'
import { beforeEach, expect, test } from 'vitest'
import { answer, installServer } from '../../../testing/stand-in-bridge.ts'
import { ownProductNames } from '../../../work/start/request-lines.ts'
import { fromUpload, fromWebsite } from './attachment-row.ts'
import { fileAnswerLine } from './file-answer-line.ts'
import { thumbsOf, withDraftUploads } from './message-thumbs.ts'

beforeEach(() => void installServer(() => answer({})))

const photo = (more: Partial<MessageAttachment> = {}): MessageAttachment => ({
  key: 'k1',
  name: 'mug.png',
  kind: 'image',
  url: 'https://files.example/mug.png',
  size: 10,
  role: null,
  ...more,
})
const upload = (id: string, more: Partial<Upload> = {}): Upload => ({
  id,
  ticketId: 'a',
  name: `${id}.png`,
  kind: 'image',
  mime: null,
  size: 10,
  url: null,
  readState: 'unread',
  readError: null,
  createdAt: '2026-03-02T09:00:00Z',
  ...more,
})

test.each<[string, Partial<MessageAttachment>, boolean, string | null]>([
  ['nobody has named', {}, true, 'unset: What is it?'],
  ['nobody has named, while nobody asks', {}, false, null],
  ['is a link', { key: null }, true, null],
  ['comes from a server without roles', { role: undefined }, true, null],
  ['is a logo', { role: 'logo' }, true, 'said: Logo'],
  ['was guessed', { role: 'person', roleGuessed: true }, true, 'guessed: Person, we think'],
  ['is something else', { role: 'other', roleText: ' The shelf ' }, true, 'said: The shelf'],
  [
    'is something else without words',
    { role: 'other', roleText: ' ' },
    true,
    'said: Something else',
  ],
  ['is the chosen product', { role: 'product' }, true, 'said: Your product, locked'],
  [
    'was guessed to be the product',
    { role: 'product', roleGuessed: true },
    true,
    'guessed: Product to feature, we think',
  ],
])('the label of a file that %s', (_, more, asking, expected) => {
  const ownProducts = ownProductNames('Two videos\n\n Product: mug.png (in the attached photo) ')
  const line = fileAnswerLine(fromWebsite(photo(more), 0), { asking, ownProducts })
  expect(line && `${line.tone}: ${line.text}${line.locked ? ', locked' : ''}`).toBe(expected)
})

test('unsafe addresses are removed, and uploads are loaded from the server', () => {
  const script = 'javascript:alert(1)'
  expect(fromWebsite(photo({ url: script, downloadUrl: script }), 0).url).toBeNull()
  const address = 'plivan-media://server/api/uploads/a%2Fb'
  expect(fromUpload(upload('a/b', { url: '/files/x' })).url).toBe(address)
  expect(fromUpload(upload('a', { kind: 'url', url: script })).url).toBeNull()
})

test('files that an answer already shows are not repeated below it', () => {
  const sending = { attachmentIds: ['u1', 'u2'], attachments: [] }
  const uploads = withDraftUploads(
    [upload('u1')],
    sending.attachmentIds,
    [upload('u1'), upload('u2'), upload('other')].map((one) => ({ status: 'done', upload: one })),
  )
  const refs = (thumbs: { ref: string | null }[]) => thumbs.map(({ ref }) => ref)
  expect(refs(thumbsOf(sending, uploads))).toEqual(['u1', 'u2'])
  expect(refs(thumbsOf(sending, uploads, ['u1']))).toEqual(['u2'])
  // Answers name their files by the server's keys, which uploads do not have.
  const stored = { attachmentIds: ['u1'], attachments: [photo(), photo({ key: 'k2' })] }
  expect(refs(thumbsOf(stored, uploads, ['k1']))).toEqual(['k2'])
})
