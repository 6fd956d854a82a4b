import { UploadSchema } from '@plivan/contract/records/upload.ts'
import { expect, test } from 'vitest'
import { openShopOf, readAs } from '../testing/open-shop.ts'

test('links can be attached to a chat, which tells the ones that could not be read', async () => {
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
