import { StickerSchema, StickersSchema } from '@plivan/contract/records/account.ts'
import { expect, test } from 'vitest'
import { houseOf } from '../brands/house.ts'
import { openShopOf, readAs } from '../testing/open-shop.ts'

test('a shop has one logo, which comes before its stickers', async () => {
  const { get, post, upload, token, url } = await openShopOf()
  const list = async () =>
    readAs(StickersSchema, await (await get('/api/stickers', token)).json()).stickers
  const sent = await upload('new.png', 'image/png')

  const added = await post('/api/stickers', { uploadId: sent.id, name: 'By hand' }, token)
  expect(readAs(StickerSchema, added)).toMatchObject({ from: 'upload', url: sent.url })
  expect((await list()).slice(0, 2)).toMatchObject([{ from: 'logo' }, { name: 'By hand' }])

  const headers = { authorization: `Bearer ${token}`, 'content-type': 'application/json' }
  const body = JSON.stringify({ uploadId: sent.id })
  await fetch(`${url}/api/account/logo`, { method: 'PUT', headers, body })
  const logos = async () => (await list()).filter(({ from }) => from === 'logo')
  expect(await logos()).toMatchObject([{ url: sent.url }])
  await fetch(`${url}/api/account/logo`, { method: 'DELETE', headers })
  expect(await logos()).toEqual([])

  const text = await upload('notes.txt', 'text/plain')
  const refused = await post('/api/stickers', { uploadId: text.id, name: 'Notes' }, token)
  expect(refused.error.code).toBe('VALIDATION')
})

test('a shop that has just begun has no logo of another shop in its ads', async () => {
  const { get, service, token } = await openShopOf('lena@pineandsalt.example')
  const { stickers } = readAs(StickersSchema, await (await get('/api/stickers', token)).json())
  expect(stickers).toEqual([])
  expect(houseOf(service, 'organization-lena')).toEqual({ name: 'Pine & Salt', logo: null })
})
