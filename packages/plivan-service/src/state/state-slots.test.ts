import { StateConflictSchema, StateEntrySchema } from '@plivan/contract/records/state.ts'
import { expect, test } from 'vitest'
import { readAs } from '../testing/open-shop.ts'
import { startTestService } from '../testing/test-service.ts'

test('a write with an outdated version is refused, and the answer holds the newer value', async () => {
  const service = await startTestService()
  const token = await service.signIn()
  const put = (body: object) => service.post('/api/state/org/rows', body, token, 'PUT')

  const first = readAs(StateEntrySchema, await put({ value: ['a'], expectedVersion: 0 }))
  expect(first.version).toBe(1)
  await put({ value: ['a', 'b'], expectedVersion: 1 })
  const { error } = await put({ value: ['a', 'c'], expectedVersion: 1 })
  expect(error.code).toBe('REVISION_CONFLICT')
  const held = readAs(StateConflictSchema, error.details)
  expect(held).toEqual({ value: ['a', 'b'], version: 2 })
  // Without an expected version a write always succeeds.
  expect(await put({ value: null })).toMatchObject({ version: 3 })
})
