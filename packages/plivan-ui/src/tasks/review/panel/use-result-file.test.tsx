import type { PlivanResponse } from '@plivan/contract/bridge.ts'
import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { page, userEvent } from 'vitest/browser'
import { usePlivan } from '../../../core/store/plivan-store.ts'
import { Toaster } from '../../../kit/layers/toaster.tsx'
import { useCampaignUpload } from '../../../library/entry/campaign-upload.ts'
import { deferred } from '../../../testing/deferred.ts'
import { libraryItemOf } from '../../../testing/library-items.ts'
import { sessionOf, snapshotOf } from '../../../testing/records.ts'
import { answer, installServer, refusal } from '../../../testing/stand-in-bridge.ts'
import { variantOf } from '../../../testing/ticket-parts.ts'
import { useResultFile } from './use-result-file.ts'

const MORNING = variantOf('x', { name: 'Morning', status: 'approved', url: 'https://a.example/1' })

function Card() {
  const file = useResultFile({ variant: MORNING, ticket: snapshotOf('a').ticket })
  return (
    <>
      <button type="button" onClick={file?.upload}>
        Upload it
      </button>
      <textarea />
      <Toaster />
    </>
  )
}

test('the upload of a result is offered in a toast if the operator is typing', async () => {
  usePlivan.setState({ session: sessionOf('mara') })
  const row = deferred<PlivanResponse>()
  installServer((request) =>
    request.includes('/library/variants') ? row.promise : refusal(404, 'NOT_FOUND'),
  )
  await render(<Card />)
  await page.getByRole('button', { name: 'Upload it' }).click()
  await page.getByRole('textbox').click()
  await userEvent.keyboard('Brighter')
  row.resolve(answer(libraryItemOf('morning')))
  await expect.element(page.getByText('Morning can be uploaded now.')).toBeVisible()
  expect(useCampaignUpload.getState().request).toBeNull()
  await page.getByRole('button', { name: 'Upload', exact: true }).click()
  expect(useCampaignUpload.getState().request?.items).toMatchObject([{ id: 'morning' }])
})
