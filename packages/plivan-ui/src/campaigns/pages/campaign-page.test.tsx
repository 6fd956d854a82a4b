import type { PlivanResponse } from '@plivan/contract/bridge.ts'
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { deferred } from '../../testing/deferred.ts'
import { answer } from '../../testing/stand-in-bridge.ts'
import { installMeta } from '../../testing/stand-in-meta.ts'
import { renderAt } from '../../testing/stand-in-shop.tsx'
import { useCampaigns } from '../entry/campaigns.ts'
import { loadCampaigns } from '../state/campaigns-now.ts'
import { CampaignPage } from './campaign-page.tsx'

function Mugs() {
  const { data } = useCampaigns()
  const [group] = data?.groups ?? []
  const [campaign] = data?.campaigns ?? []
  return data && group && campaign && <CampaignPage data={data} group={group} campaign={campaign} />
}

const button = (name: string) => page.getByRole('button', { name, exact: true })
const field = (name: string) => page.getByRole('textbox', { name, exact: true })

test('an ad set gets the typed country, and its late answer keeps the next form open', async () => {
  const meta = installMeta()
  const made = deferred<PlivanResponse>()
  meta.trick = (request) => (request === 'POST /api/meta/adsets' ? made.promise : undefined)
  await loadCampaigns()
  await renderAt('/campaigns/all/mugs', <Mugs />)
  await button('New ad set').click()
  await field('Name').fill('First')
  await field('Budget').fill('5')
  await field('Other, like DE').fill('Germany')
  // The first click also takes the focus from the field, which then shows its error.
  await button('Create ad set').click()
  await button('Create ad set').click()
  await expect.element(page.getByText('Write the two letters of a country')).toBeVisible()
  await field('Other, like DE').fill('de')
  await button('Create ad set').click()
  const sent = () => meta.asked.filter((asked) => asked.startsWith('POST /api/meta/adsets'))
  await expect.poll(sent).toEqual([expect.stringContaining('"countries":["DE"]')])

  await button('Cancel').click()
  await button('New ad set').click()
  await field('Name').fill('Second')
  made.resolve(answer({ ok: true, dryRun: false, adsetId: 'new' }))
  await expect.element(page.getByText('Ad set created')).toBeVisible()
  await expect.element(field('Name')).toHaveValue('Second')
  await expect.element(page.getByLabelText('Address')).toHaveTextContent(/mugs$/)
})
