import type { PlivanResponse } from '@plivan/contract/bridge.ts'
import { expect, test } from 'vitest'
import { deferred } from '../../testing/deferred.ts'
import { answer, installServer } from '../../testing/stand-in-bridge.ts'
import { loadCreativesCount, useCreativesCount } from './counts.ts'

const libraryOf = (total: number) =>
  answer({ items: [], hasNextPage: false, endCursor: null, total })

test('a creative that is finished during a count is counted too', async () => {
  const early = deferred<PlivanResponse>()
  const answers = [early.promise, libraryOf(1)]
  installServer(() => answers.shift() ?? libraryOf(1))
  const opened = loadCreativesCount()
  const finished = loadCreativesCount({ force: true })
  early.resolve(libraryOf(0))
  await Promise.all([opened, finished])
  expect(useCreativesCount.getState().count).toBe(1)
})
