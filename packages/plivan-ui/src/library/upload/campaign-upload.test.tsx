import { Link } from 'react-router'
import { beforeEach, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { reloadTrees } from '../../campaigns/entry/meta-tree.ts'
import { useNewCampaign } from '../../campaigns/entry/new-campaign.ts'
import { deferred } from '../../testing/deferred.ts'
import { libraryItemOf } from '../../testing/library-items.ts'
import { answer, installServer, refusal } from '../../testing/stand-in-bridge.ts'
import { renderAt } from '../../testing/stand-in-shop.tsx'
import { useCampaignUpload } from '../entry/campaign-upload.ts'
import { LibraryUploadDialog } from './library-upload-dialog.tsx'

const METRICS = {
  spend: 0,
  impressions: 0,
  reach: 0,
  clicks: 0,
  purchases: 0,
  purchaseValue: 0,
  addToCarts: 0,
}
const LISTED = { status: 'active', metrics: METRICS, dailyBudget: 10 }
const CAMPAIGN = { id: 'c1', name: 'Mugs', objective: 'OUTCOME_SALES', ...LISTED }
const AD_SETS = ['Home', 'Office', 'Autumn'].map((name, at) => ({
  id: `s${at + 1}`,
  campaignId: 'c1',
  name,
  effectiveStatus: 'ACTIVE',
  targeting: {},
  ...LISTED,
}))
const FILM = libraryItemOf('film', { name: 'Quiet hours' })
/** The editor only supports text on tall videos. */
const SQUARE = libraryItemOf('square', { aspect: '1:1' })

let hasCampaign: boolean

beforeEach(async () => {
  hasCampaign = true
  installServer((request) => {
    if (request.startsWith('GET /api/connections')) {
      return answer({ meta: { status: 'connected', manageUrl: '' } })
    }
    if (request.startsWith('GET /api/state')) return answer({ entries: [] })
    if (!request.startsWith('GET /api/meta/campaigns')) return refusal(404, 'NOT_FOUND')
    const account = { accountId: '1', currency: 'USD', timeZone: 'UTC', ads: [] }
    const [campaigns, adsets] = hasCampaign ? [[CAMPAIGN], AD_SETS] : [[], []]
    return answer({ ...account, campaigns, adsets })
  })
  await renderAt('/', [
    <LibraryUploadDialog key="upload" />,
    <Link key="link" to="/data">
      Data
    </Link>,
  ])
})

const upload = () => useCampaignUpload.getState()
const adSet = page.getByRole('radio', { name: /Home/ })

async function closed() {
  upload().close()
  await expect.element(page.getByRole('dialog')).not.toBeInTheDocument()
}

test('a shop without campaigns makes its first one, and returns to the upload', async () => {
  hasCampaign = false
  upload().open({ items: [SQUARE], surface: 'tile' })
  await expect.element(page.getByText(/Make a campaign first/)).toBeVisible()
  const asked = useNewCampaign.getState().request
  expect(asked).toMatchObject({ from: 'library_upload' })

  const made = deferred<{ ok: true; campaignId: string; adsetId: string }>()
  asked?.onCreate?.(made.promise)
  // The upload is only hidden, so that the operator can return to it.
  expect(upload().isAway).toBe(true)
  hasCampaign = true
  await reloadTrees()
  made.resolve({ ok: true, campaignId: 'c1', adsetId: 's1' })
  await expect.element(adSet).toBeChecked()
  expect(upload().isAway).toBe(false)
  await expect.element(page.getByRole('button', { name: 'Add 1 to Home' })).toBeEnabled()

  // The button below the list also creates a campaign. Its ad set replaces the earlier choice.
  await page.getByRole('radio', { name: /Office/ }).click()
  const another = page.getByRole('button', { name: 'New campaign' })
  await another.click()
  const ok = { ok: true, campaignId: 'c1', adsetId: 's3' } as const
  useNewCampaign.getState().request?.onCreate?.(Promise.resolve(ok))
  await expect.element(page.getByRole('button', { name: 'Add 1 to Autumn' })).toBeEnabled()
  // Nothing can be added to an ad set that the search hides.
  await page.getByRole('searchbox').fill('lamp')
  await expect.element(page.getByRole('button', { name: 'Choose an ad set' })).toBeDisabled()
  await page.getByRole('searchbox').fill('')

  // If the campaign cannot be created, the whole upload closes.
  await another.click()
  await expect.element(adSet).not.toBeInTheDocument()
  useNewCampaign.getState().request?.onCreate?.(Promise.resolve({ ok: false, why: 'nothing' }))
  await expect.poll(() => upload().request).toBeNull()
  // The campaign may only be waiting for an approval. Once it is approved, the picked items are
  // added to it.
  useNewCampaign.getState().request?.onApproved?.({ campaignId: 'c1', adsetId: 's2' })
  await expect.element(page.getByText(/Office/)).toBeVisible()
})

test('the upload asks about a video without text only if text can be added to it', async () => {
  upload().open({ items: [SQUARE], surface: 'tile' })
  await expect.element(adSet).toBeVisible()
  await closed()

  const textVersion = {
    from: FILM.id,
    layers: [],
    status: 'ready' as const,
    error: null,
    renderedAt: null,
  }
  const withText = libraryItemOf('text', { name: 'With a hook', textVersion })
  const before = { ...textVersion, fromVersion: 1 }
  const outdated = libraryItemOf('outdated', { name: 'Last price', textVersion: before })
  const film = { ...FILM, version: 2 }
  upload().open({ items: [film], surface: 'video_view', listed: [film, withText, outdated] })
  const use = page.getByRole('button', { name: 'Use With a hook' })
  await expect.element(use).toBeVisible()
  expect(page.getByText('Last price').query()).toBeNull()
  await use.click()
  await expect
    .element(page.getByRole('list', { name: '1 picked' }))
    .toHaveTextContent('With a hook')
  await closed()

  upload().open({ items: [FILM], surface: 'tile' })
  await page.getByRole('button', { name: 'Add text' }).click()
  await expect.element(page.getByText('/library/text/film')).toBeInTheDocument()
  expect(upload().request).toBeNull()
})

test('the text editor does not open over a page that was opened while it read the file', async () => {
  const file = new MediaSource()
  const url = URL.createObjectURL(file)
  upload().open({ items: [libraryItemOf('late', { url })], surface: 'tile' })
  await page.getByRole('button', { name: 'Add text' }).click()
  await page.getByRole('link', { name: 'Data' }).click()
  await expect.poll(() => file.readyState).toBe('open')
  file.endOfStream('decode')
  await expect.poll(() => file.readyState).toBe('closed')
  await expect.element(page.getByLabelText('Address')).toHaveTextContent('/data')
})
