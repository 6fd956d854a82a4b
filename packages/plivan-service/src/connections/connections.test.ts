import {
  type Connections,
  ConnectionsSchema,
  StorefrontSchema,
} from '@plivan/contract/records/connections.ts'
import { expect, test } from 'vitest'
import { startTestService } from '../testing/test-service.ts'

test('a shop connects Shopify on the web page that the application opens', async () => {
  const service = await startTestService()
  const token = await service.signIn()
  const read = async (): Promise<Connections> =>
    ConnectionsSchema.parse(await (await service.get('/api/connections', token)).json())

  const { meta, shopify } = await read()
  expect([meta.status, shopify?.status]).toEqual(['connected', 'disconnected'])

  const page = shopify?.manageUrl ?? ''
  expect(await (await fetch(page)).text()).toContain('Connect Shopify')
  await fetch(page, { method: 'POST', body: new URLSearchParams({ id: 'shopify', act: 'on' }) })
  expect((await read()).shopify).toMatchObject({ status: 'connected', shopName: 'Fern & Ember' })
})

test('a new key also appears in the snippet for the shop’s website', async () => {
  const service = await startTestService()
  const token = await service.signIn()
  const read = async () =>
    StorefrontSchema.parse(await (await service.get('/api/storefront', token)).json())
  const before = await read()
  expect(before.installSnippet).toContain(before.key)
  await service.post('/api/storefront/rotate', {}, token)
  expect((await read()).installSnippet).not.toBe(before.installSnippet)
})
