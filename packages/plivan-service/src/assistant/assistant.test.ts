import { AskAnswerSchema } from '@plivan/contract/records/assistant.ts'
import { expect, test } from 'vitest'
import { openShopOf, readAs } from '../testing/open-shop.ts'

test('every question gets an answer, and an empty one is refused', async () => {
  const { post, token } = await openShopOf()
  const ask = (message: string) => post('/api/assistant/ask', { message }, token)
  expect(readAs(AskAnswerSchema, await ask('How do I win?')).text).not.toBe('')
  expect((await ask(' ')).error.code).toBe('VALIDATION')
})
