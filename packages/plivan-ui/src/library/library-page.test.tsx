import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { usePlivan } from '../core/store/plivan-store.ts'
import { libraryItemOf } from '../testing/library-items.ts'
import { sessionOf } from '../testing/records.ts'
import { answer, installServer, refusal } from '../testing/stand-in-bridge.ts'
import { renderAt } from '../testing/stand-in-shop.tsx'
import type { TextEditorHostProps } from './entry/text-editor-host.ts'
import { LibraryPage } from './library-page.tsx'

test.each(['/library', '/library?q=quiet'])('%s can show archived items', async (address) => {
  usePlivan.setState({
    session: sessionOf('mara'),
    sessionStatus: 'signed-in',
    boardLoaded: true,
  })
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

test('an item saved in the editor comes into view, however far the page was scrolled', async () => {
  usePlivan.setState({ session: sessionOf('mara'), sessionStatus: 'signed-in', boardLoaded: true })
  // With rows of different heights, inserting a tile moves all tiles after it.
  const items = Array.from({ length: 60 }, (_, place) =>
    libraryItemOf(`Old ${place}`, { width: 400 + 300 * (place % 3), height: 700 }),
  )
  installServer((request) =>
    request.startsWith('GET /api/library/assets')
      ? answer({ items, hasNextPage: false, endCursor: null })
      : refusal(404, 'NOT_FOUND'),
  )
  const saved = libraryItemOf('Mug at half price', { createdAt: '2026-11-05T12:00:00Z' })
  const Editor = ({ onSaved }: TextEditorHostProps) => (
    <button type="button" className="fixed top-0" onClick={() => onSaved(saved, null)}>
      Save
    </button>
  )
  await renderAt(
    '/library/text/old',
    <main id="plivan-main" className="h-150 overflow-y-auto">
      <LibraryPage TextEditor={Editor} />
    </main>,
  )
  await expect.element(page.getByText('Old 0')).toBeVisible()
  page.getByRole('main').element().scrollTop = 1500
  await expect.element(page.getByText('Old 0')).not.toBeInTheDocument()
  await page.getByRole('button', { name: 'Save', exact: true }).click()
  await expect.element(page.getByText(saved.name)).toBeInViewport()
})
