import { readLeniently } from '@plivan/contract/read-leniently.ts'
import { SessionSchema } from '@plivan/contract/records/session.ts'
import { expect, test } from 'vitest'
import { startTestService } from '../testing/test-service.ts'

test('a spoiled answer still says who is signed in', async () => {
  const service = await startTestService()
  const token = await service.signIn()
  const session = async () => (await service.get('/api/session', token)).json()
  const { user } = SessionSchema.parse(await session())
  await service.control('spoil')
  const spoiled = await session()
  expect(SessionSchema.safeParse(spoiled).success).toBe(false)
  expect(readLeniently(SessionSchema, spoiled)?.data.user).toEqual(user)
})
