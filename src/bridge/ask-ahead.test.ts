import { expect, test } from 'vitest'
import { askAhead } from './ask-ahead.ts'

function countingServer() {
  let asked = 0
  return async (path: string) => {
    asked += 1
    return { status: 200, headers: {}, body: `${path} ${asked}` }
  }
}

test('a question that was asked ahead is answered once, and only to whoever begins with it', async () => {
  const request = askAhead(countingServer(), '/api/session')
  expect((await request('/api/session')).body).toBe('/api/session 1')
  expect((await request('/api/session')).body).toBe('/api/session 2')

  const other = askAhead(countingServer(), '/api/session')
  expect((await other('/api/brand')).body).toBe('/api/brand 2')
  expect((await other('/api/session')).body).toBe('/api/session 3')
})
