import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { deferred } from '../../testing/deferred.ts'
import { sessionOf } from '../../testing/records.ts'
import { answer, refusal } from '../../testing/stand-in-bridge.ts'
import { standInMeta } from '../../testing/stand-in-publishing.ts'
import { renderAt } from '../../testing/stand-in-shop.tsx'
import { useCampaigns } from '../entry/campaigns.ts'
import { AdSetPage } from './ad-set-page.tsx'

const ADA = { id: 'ada', name: 'Ada', email: 'ada@fern.example', isOwner: true }

function Home() {
  const { data } = useCampaigns()
  const [group] = data?.groups ?? []
  const [campaign] = data?.campaigns ?? []
  const [adSet] = data?.adSets ?? []
  return data && group && campaign && adSet && <AdSetPage {...{ data, group, campaign, adSet }} />
}

test('an ad held for approval can be approved while others are tried again', async () => {
  const meta = await standInMeta(['a', 'b'])
  meta.more = (request) =>
    request === 'GET /api/team' ? answer({ members: [ADA] }) : refusal(404, 'NOT_FOUND')
  usePlivan.setState({ session: sessionOf('ada') })
  const details = { rule: 'publish', changeHash: 'b' }
  const held = answer({ error: { code: 'CONFLICT', message: 'Ask Mara', details } }, 409)
  meta.publish = ({ name }) =>
    name === 'Ad a' ? refusal(502, 'UPSTREAM_REJECTED', 'Too loud') : held
  await renderAt('/', <Home />)
  const notice = page.getByRole('status').filter({ hasText: 'Ask Mara' })
  const approve = notice.getByRole('button')
  const again = (name: RegExp) =>
    page.getByRole('row', { name }).getByRole('button', { name: 'Try again' }).click()

  await page.getByRole('button', { name: 'Publish all' }).click()
  await page.getByRole('button', { name: 'Publish anyway' }).click()
  await expect.element(approve).toBeEnabled()
  const sent = deferred<void>()
  meta.publish = async (ad) => {
    await sent.promise
    return meta.make(ad)
  }
  await again(/Ad a/)
  await expect.element(approve).toBeDisabled()
  sent.resolve()
  await expect.element(page.getByText('1 ad published into Home')).toBeVisible()
  await expect.element(approve).toBeEnabled()
  await page.getByRole('button', { name: 'Take Ad b off the list' }).click()
  await expect.element(notice).not.toBeInTheDocument()
})
