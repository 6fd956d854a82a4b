import { SESSION_TOKEN_HEADER } from '@plivan/contract/records/session.ts'
import { expect, test } from 'vitest'
import { startTestService } from '../testing/test-service.ts'

test('an answer renews an old token, which stays valid for a minute after the new one is used', async () => {
  const service = await startTestService()
  const old = await service.signIn()
  const ask = (token: string) => service.get('/api/session', token)
  const renewed = async (token: string) => (await ask(token)).headers.get(SESSION_TOKEN_HEADER)

  expect(await renewed(old)).toBeNull()
  await service.control('session/renew')
  const fresh = (await renewed(old)) ?? ''
  // The same token is sent again, because the first answer may have got lost.
  expect(await renewed(old)).toBe(fresh)
  expect(await renewed(fresh)).toBeNull()
  expect((await ask(old)).status).toBe(200)

  await service.control('time', { minutes: 2 })
  expect((await ask(old)).status).toBe(401)
  expect((await ask(fresh)).status).toBe(200)
})
