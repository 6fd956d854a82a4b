import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { renderAt } from '../account/entry/stand-in-shop.tsx'
import { usePlivan } from '../core/store/plivan-store.ts'
import { libraryItemOf } from '../testing/library-items.ts'
import { sessionOf } from '../testing/records.ts'
import { answer, installServer, refusal } from '../testing/stand-in-bridge.ts'
import { LibraryPage } from './library-page.tsx'

test.each(['/library', '/library?q=quiet'])('%s finds what was archived', async (address) => {
  usePlivan.setState({ session: sessionOf('mara'), sessionStatus: 'signed-in', boardLoaded: true })
  installServer((request) => {
    if (request.startsWith('GET /api/library/facets')) {
      return answer({ total: 0, status: {}, archived: 1 })
    }
    if (!request.startsWith('GET /api/library')) return refusal(404, 'NOT_FOUND')
    const items = request.includes('hideArchived=true') ? [] : [libraryItemOf('Quiet hours')]
    return answer({ items, hasNextPage: false, endCursor: null })
  })
  await renderAt(address, <LibraryPage TextEditor={() => null} />)
  await page.getByRole('button', { name: 'Show it' }).click()
  await expect.element(page.getByRole('button', { name: /Quiet hours in full/ })).toBeVisible()
})
