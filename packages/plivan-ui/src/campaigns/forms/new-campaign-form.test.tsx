import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { installMeta } from '../../testing/stand-in-meta.ts'
import { renderAt } from '../../testing/stand-in-shop.tsx'
import { reloadTrees } from '../entry/meta-tree.ts'
import { loadCampaigns } from '../state/campaigns-now.ts'
import { NewCampaignForm } from './new-campaign-form.tsx'

test('the suggested budget follows the ad account until one is typed', async () => {
  const meta = installMeta()
  meta.isAway = true
  await renderAt(
    '/campaigns/new',
    <NewCampaignForm request={{ from: 'header' }} onSent={() => {}} onCancel={() => {}} />,
  )
  const budget = page.getByRole('textbox', { name: 'Budget' })
  await expect.element(budget).toHaveValue('')

  Object.assign(meta, { isAway: false, currency: 'JPY' })
  await loadCampaigns()
  await expect.element(budget).toHaveValue('1000')

  await budget.fill('')
  meta.currency = 'DKK'
  await reloadTrees()
  await expect.element(page.getByText('kr', { exact: true })).toBeVisible()
  await expect.element(budget).toHaveValue('')
})
