import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { useEffect } from 'react'
import { beforeEach, expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { page } from 'vitest/browser'
import { Toaster } from '../../kit/layers/toaster.tsx'
import { libraryItemOf } from '../../testing/library-items.ts'
import { useCampaignUpload } from '../entry/campaign-upload.ts'
import { LIBRARY_COPY } from '../library-copy.ts'
import { useSavedTextVersions } from './use-saved-text-versions.ts'

const itemIn = (status: 'rendering' | 'ready') =>
  libraryItemOf('with-text', {
    textVersion: { from: 'film', layers: [], error: null, renderedAt: null, status },
  })

function Library({ item }: { item: LibraryItem }) {
  const { saved } = useSavedTextVersions([item])
  useEffect(() => {
    if (item.textVersion?.status === 'rendering') saved(item, 'upload')
  }, [item, saved])
  return <input />
}

beforeEach(() => useCampaignUpload.getState().close())

test.each([
  ['opens if the operator is still waiting', false],
  ['does not interrupt an operator who is typing', true],
])('after text was added for an upload, the upload %s', async (_, writes) => {
  const library = await render(<Library item={itemIn('rendering')} />)
  if (writes) await page.getByRole('textbox').fill('La')
  await library.rerender(<Library item={itemIn('ready')} />)
  expect(useCampaignUpload.getState().request === null).toBe(writes)
})

test('after a visit to another page, the upload is offered instead of opened', async () => {
  const library = await render(<Library item={itemIn('rendering')} />)
  await library.unmount()
  await render([<Toaster key="notices" />, <Library key="library" item={itemIn('ready')} />])
  expect(useCampaignUpload.getState().request).toBeNull()
  await page.getByRole('button', { name: LIBRARY_COPY.upload }).click()
  expect(useCampaignUpload.getState().request).not.toBeNull()
})
