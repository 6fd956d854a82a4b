import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { page } from 'vitest/browser'
import { libraryItemOf } from '../../testing/library-items.ts'
import { answer, installServer, refusal } from '../../testing/stand-in-bridge.ts'
import { WholeLibrary } from './whole-library.tsx'

test('a page that could not be read is read again only when the operator asks', async () => {
  let isBroken = true
  let asked = 0
  installServer((request) => {
    if (!request.includes('/library/assets')) return refusal(404, 'NOT_FOUND', 'Not here')
    if (!request.includes('after=')) {
      const items = Array.from({ length: 12 }, (_, at) => libraryItemOf(`item ${at}`))
      return answer({ items, hasNextPage: true, endCursor: '1' })
    }
    asked += 1
    return isBroken
      ? refusal(500, 'INTERNAL', 'Out of order')
      : answer({ items: [libraryItemOf('last')], hasNextPage: false, endCursor: null })
  })
  const choice = {
    scope: 'library',
    filter: 'all',
    onFilter: () => {},
    wide: false,
    drag: false,
  } as const
  await render(<WholeLibrary choice={choice} made="" />)
  const retry = page.getByRole('button', { name: 'Try again' })
  await expect.element(retry).toBeVisible()
  await new Promise((done) => setTimeout(done, 300))
  expect(asked).toBe(1)

  isBroken = false
  await retry.click()
  await expect.element(page.getByRole('button', { name: 'Open last' })).toBeInTheDocument()
})
