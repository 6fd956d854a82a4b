import { expect, test } from 'vitest'
import { prefetchAnswers } from './prefetch-answers.ts'

function countingServer() {
  let asked = 0
  return async (path: string) => {
    asked += 1
    return { status: 200, headers: {}, body: `${path} ${asked}` }
  }
}

test('a prefetched answer is used once, and never after another request', async () => {
  const request = prefetchAnswers(countingServer(), ['/api/session', '/api/state'])
  expect((await request('/api/session')).body).toBe('/api/session 1')
  expect((await request('/api/state')).body).toBe('/api/state 2')
  expect((await request('/api/state')).body).toBe('/api/state 3')

  const other = prefetchAnswers(countingServer(), ['/api/session', '/api/state'])
  expect((await other('/api/session')).body).toBe('/api/session 1')
  // The page asks again, for example after a sign-in.
  expect((await other('/api/session')).body).toBe('/api/session 3')
  expect((await other('/api/state')).body).toBe('/api/state 4')
})
