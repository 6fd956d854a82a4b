import { UploadSchema } from '@plivan/contract/records/upload.ts'
import { expect, test } from 'vitest'
import { openShopOf, readAs } from '../testing/open-shop.ts'

test('links can be attached to a chat, which names those that could not be read', async () => {
  const { post, token, create, read } = await openShopOf()
  const attach = async (url: string) =>
    readAs(UploadSchema, await post('/api/uploads/url', { url }, token))
  const page = await attach('https://mugs.example/blue')
  expect(page).toMatchObject({ kind: 'url', readState: 'unread', ticketId: null })
  const attachmentIds = [page.id, (await attach('https://offline.example')).id]

  const { id } = await create({ request: 'A video for this', attachmentIds })
  const { uploads, messages } = await read(id)
  expect(uploads.map(({ readState }) => readState)).toEqual(['read', 'failed'])
  expect(messages[0]?.attachments[0]).toMatchObject({ kind: 'url', url: page.url, key: null })
})

test.each([
  ['IMG_2041.heic', 'image/heic'],
  ['belt.jpg', 'image/jpeg'],
])('%s, which no page can show, is refused and not kept', async (name, type) => {
  const { url, token, service } = await openShopOf()
  const body = new FormData()
  body.set('file', new File(['\0\0\0\x18ftypheic'], name, { type }))
  const headers = { authorization: `Bearer ${token}` }
  const answer = await fetch(`${url}/api/uploads`, { method: 'POST', headers, body })
  expect(answer.status).toBe(400)
  expect(await answer.text()).toContain(`${name} cannot be read here`)
  expect(service.store.all('uploads')).toEqual([])
})
