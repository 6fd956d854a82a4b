import { expect, test } from 'vitest'
import { firstRunOf, type Known } from './first-run.ts'

const OPEN = { settled: false, count: null }
const FAILED = { settled: true, count: null }
const has = (count: number): Known => ({ settled: true, count })

test.each([
  ['nothing has answered', OPEN, OPEN, OPEN, false, 'product video chat', false],
  ['a new account', has(0), has(0), has(0), true, '', true],
  ['a creative stands for its chat', has(2), has(1), OPEN, true, 'product video chat', false],
  ['the same without a product', has(0), has(1), OPEN, false, 'video chat', false],
  ['chats alone are not enough', has(2), has(0), has(3), true, 'product chat', true],
  ['a board without its old chats', has(2), has(1), has(0), true, 'product video chat', false],
  ['the products failed', FAILED, has(0), has(0), true, 'product', false],
  ['the board failed', has(0), has(0), FAILED, true, 'chat', false],
])('%s', (_, products, creatives, chats, ready, done, startHere) => {
  const meta = { settled: false, connected: false, manageUrl: null }
  const firstRun = firstRunOf({ products, creatives, chats, meta })
  const ids = firstRun.steps.filter((step) => step.done).map(({ id }) => id)
  expect({ ...firstRun, done: ids.join(' ') }).toMatchObject({ ready, done, startHere })
  expect(firstRun.done).toBe(ids.length)
})

test('connecting Meta is an optional step', () => {
  const sources = { products: has(1), creatives: has(1), chats: has(1) }
  const meta = { settled: true, connected: true, manageUrl: 'https://server.example/meta' }
  expect(firstRunOf({ ...sources, meta })).toMatchObject({
    done: 4,
    metaManageUrl: 'https://server.example/meta',
  })
  expect(firstRunOf({ ...sources, meta: { ...meta, connected: false } })).toMatchObject({
    done: 3,
    startHere: false,
  })
})
