import type { PlivanResponse } from '@plivan/contract/bridge.ts'
import { beforeEach, expect, test } from 'vitest'
import { deferred } from '../../../testing/deferred.ts'
import { answer, installServer, refusal } from '../../../testing/stand-in-bridge.ts'
import { ATTACHMENT_MAX_BYTES, createAttachmentDrafts } from './attachment-drafts.ts'

const stored = (id: string) => ({
  id,
  ticketId: null,
  name: id,
  kind: 'image',
  mime: null,
  size: 1,
  url: null,
  readState: 'unread',
  readError: null,
  createdAt: '2026-03-02T09:00:00Z',
})
const file = (name: string, type = 'image/png') => new File(['x'], name, { type })

/** Each upload waits until the test answers it. */
let uploads: { name: string; answer: (response: PlivanResponse) => void }[]
beforeEach(() => {
  uploads = []
  installServer(() => answer(stored('link')), {
    upload(_file, name) {
      const waiting = deferred<PlivanResponse>()
      uploads.push({ name, answer: waiting.resolve })
      return waiting.promise
    },
  })
})

const stateOf = ({ store }: ReturnType<typeof createAttachmentDrafts>) =>
  store.getState().drafts.map(({ name, status }) => `${name} ${status}`)

test('four files upload at once, and the next starts when one ends or is removed', async () => {
  const files = createAttachmentDrafts()
  files.enqueue(['a', 'b', 'c', 'd', 'e', 'f'].map((name) => file(name)))
  expect(uploads.map(({ name }) => name)).toEqual(['a', 'b', 'c', 'd'])

  uploads[1]?.answer(answer(stored('id-b')))
  await expect.poll(() => uploads).toHaveLength(5)
  const [first] = files.store.getState().drafts
  files.remove(first?.key ?? '')
  expect(uploads).toHaveLength(6)

  uploads[0]?.answer(answer(stored('id-a')))
  uploads[2]?.answer(refusal(500, 'INTERNAL', 'No room'))
  await expect.poll(() => stateOf(files)).toContain('c error')
  expect(stateOf(files)).toEqual(['b done', 'c error', 'd uploading', 'e uploading', 'f uploading'])
  expect(files.store.getState().drafts[1]?.error).toBe('Could not upload c: No room')
  expect(files.uploadIds()).toEqual(['id-b'])
})

test('a file removed during its upload is uploaded again when it is restored', async () => {
  const files = createAttachmentDrafts()
  files.enqueue([file('mug')])
  const { drafts } = files.store.getState()
  files.reset()
  uploads[0]?.answer(answer(stored('too late')))
  await new Promise((resolve) => setTimeout(resolve))
  files.putBack(drafts)
  uploads[1]?.answer(answer(stored('mug')))
  await expect.poll(() => stateOf(files)).toEqual(['mug done'])
})

test('a file that is too large is refused without being sent', () => {
  const large = file('film.mp4', 'video/mp4')
  Object.defineProperty(large, 'size', { value: ATTACHMENT_MAX_BYTES + 1 })
  const files = createAttachmentDrafts()
  files.enqueue([large])
  expect(uploads).toEqual([])
  expect(files.store.getState().drafts[0]).toMatchObject({
    status: 'error',
    error: 'Attachment exceeds 200 MB',
  })
})

test('a link that is no longer wanted is removed, and a failed one stays in the list', async () => {
  const files = createAttachmentDrafts()
  const url = 'https://shop.example/mug'
  expect(await files.attachReference(url, { wanted: () => false })).toBe(false)
  expect(stateOf(files)).toEqual([])
  expect(await files.attachReference(url, { name: 'Our mug', role: 'reference' })).toBe(true)
  expect(files.uploadRoles()).toEqual({ link: 'reference' })

  installServer(() => refusal(422, 'VALIDATION', 'Not a page'))
  expect(await files.attachReference(url)).toBe(false)
  expect(stateOf(files)).toEqual(['Our mug done', `${url} error`])
})
