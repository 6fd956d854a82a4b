import { SupportConversationSchema, SupportListSchema } from '@plivan/contract/records/support.ts'
import { expect, test } from 'vitest'
import { openShopOf, readAs } from '../testing/open-shop.ts'

test('the team answers a message after a while, and sees what came with it', async () => {
  const shop = await openShopOf()
  const { post, control, token, upload } = shop
  const list = async (as = token) =>
    readAs(SupportListSchema, await (await shop.get('/api/support/messages', as)).json())
  expect((await list()).conversations.map(({ status, unread }) => `${status} ${unread}`)).toEqual(
    expect.arrayContaining(['answered true', 'answered false', 'waiting false']),
  )

  const screenshot = await upload('broken.png', 'image/png')
  const page = { route: '/library', title: 'Library', errorCode: 'INTERNAL' }
  const message = { text: 'It fell. All of it.', from: 'help', page, screenshotId: screenshot.id }
  const sent = readAs(
    SupportConversationSchema,
    await post('/api/support/messages', message, token),
  )
  expect(sent).toMatchObject({ title: 'It fell.', status: 'waiting', plan: 'plivan' })

  await control('time', { minutes: 1 })
  const { conversations, unread } = await list()
  expect(unread).toBe(2)
  expect(conversations[0]).toMatchObject({ id: sent.id, status: 'answered', unread: true })
  expect(conversations[0]?.messages[1]?.text).toContain('your screenshot and the code INTERNAL')

  const colleague = shop.signInAs('account-nils')
  expect((await list(colleague)).conversations).toEqual([])
  const path = `/api/support/messages/${sent.id}/read`
  expect((await post(path, {}, colleague)).error.code).toBe('NOT_FOUND')
  await post(path, {}, token)
  expect((await list()).unread).toBe(1)

  await control('support/unsupported')
  expect(await list()).toMatchObject({ conversations: [], unsupported: true })
})
