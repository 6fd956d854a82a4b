import { LIBRARY_ASSET_CHANGED_EVENT } from '@plivan/contract/events.ts'
import { LibraryItemSchema } from '@plivan/contract/records/library.ts'
import { expect, test } from 'vitest'
import { openShopOf, readAs } from '../../testing/open-shop.ts'

test('a text version is a row of its own, and never gives out the film without text', async () => {
  const { library, get, post, control, token, service } = await openShopOf()
  const { items } = await library('adsOnly=false&q=camera')
  const [source] = items
  const path = (id: string | undefined, action: string) => `/api/library/assets/${id}/${action}`
  const body = { name: 'Tea is ready', layers: [{ item: 'strong' }], duration: 9.5 }
  const read = (answer: unknown) => readAs(LibraryItemSchema, answer)

  const made = read(await post(path(source?.id, 'text-versions'), body, token))
  expect(made.textVersion).toMatchObject({ from: source?.id, status: 'rendering' })
  expect(made.url).not.toBe(source?.url)
  expect((await get(path(made.id, 'file'), token)).status).toBe(409)
  const again = await post(path(made.id, 'text-versions/retry'), {}, token)
  expect(again.error.code).toBe('CONFLICT')

  await control('time', { minutes: 1 })
  const later = async () => read(await (await get(`/api/library/assets/${made.id}`, token)).json())
  await expect.poll(async () => (await later()).textVersion?.error).toMatch(/cannot be drawn/)
  expect(
    read(await post(path(made.id, 'text-versions/retry'), {}, token)).textVersion,
  ).toMatchObject({ status: 'rendering', error: null })

  const seen = service.store.newestEventId()
  await control('library/text', { id: made.id, status: 'ready' })
  expect((await later()).url).not.toBe(source?.url)
  expect((await get(path(made.id, 'file'), token)).headers.get('content-type')).toBe('video/mp4')
  expect(service.store.events().filter(({ id }) => id > seen)).toMatchObject([
    { name: LIBRARY_ASSET_CHANGED_EVENT, data: { id: made.id, textStatus: 'ready' } },
  ])
})
