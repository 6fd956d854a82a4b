import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { renderAt } from '../../../account/entry/stand-in-shop.tsx'
import { installMeta } from '../../../testing/stand-in-meta.ts'
import { useCampaigns } from '../../entry/campaigns.ts'
import { reloadTrees } from '../../entry/meta-tree.ts'
import { loadCampaigns } from '../../state/campaigns-now.ts'
import { AdSwitch } from './ad-switch.tsx'

function OneSwitch() {
  const { data } = useCampaigns()
  const ad = data?.ads.find(({ id }) => id === 'live')
  return data && ad && <AdSwitch ad={ad} data={data} busy={false} />
}

test('the question stays what it was when a colleague pauses the ad first', async () => {
  const meta = installMeta()
  await loadCampaigns()
  await renderAt('/campaigns', <OneSwitch />)
  const live = page.getByRole('switch', { includeHidden: true })
  await live.click()
  const dialog = page.getByRole('dialog', { name: 'Pause this ad?' })
  await expect.element(dialog).toBeVisible()

  for (const ad of meta.ads) ad.status = 'paused'
  await reloadTrees()
  await expect.element(live).not.toBeChecked()
  await dialog.getByRole('button', { name: 'Pause' }).click()
  await expect.element(dialog).not.toBeInTheDocument()
  expect(meta.asked.filter((asked) => asked.includes('"active"'))).toEqual([])
})
