import { expect, test } from 'vitest'
import { openShopOf } from '../testing/open-shop.ts'

test('in agreed-only mode the server has no versions, and changes ads only after it has answered', async () => {
  const { control, post, token, create, act, read } = await openShopOf()
  await control('agreed-only')
  const note = { key: 'note', value: { version: 1 } }
  const sent = { value: note.value, expectedVersion: 7 }
  expect(await post('/api/state/org/note', sent, token, 'PUT')).toEqual(note)

  const adChange = { action: 'pause', adId: 'gone' }
  const { id } = await create({ request: 'Pause an ad', adChange })
  expect((await act(id, 'execute')).ticket.execution.status).toBe('running')
  const status = async () => (await read(id)).ticket.execution.status
  await expect.poll(status, { timeout: 10_000 }).toBe('failed')
})
