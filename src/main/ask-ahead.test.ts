import { expect, test } from 'vitest'
import { askAhead } from './ask-ahead.ts'

function countingProxy() {
  let asked = 0
  return {
    request: async (path: string) => {
      asked += 1
      return { status: 200, headers: {}, body: `${path} ${asked}` }
    },
  }
}

test('a question that was asked ahead is answered once, and only to whoever begins with it', async () => {
  const { request } = askAhead(countingProxy(), '/api/session')
  expect((await request('/api/session')).body).toBe('/api/session 1')
  expect((await request('/api/session')).body).toBe('/api/session 2')

  const other = askAhead(countingProxy(), '/api/session')
  expect((await other.request('/api/brand')).body).toBe('/api/brand 2')
  expect((await other.request('/api/session')).body).toBe('/api/session 3')
})
