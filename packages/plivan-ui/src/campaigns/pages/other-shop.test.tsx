import type { MetaTree } from '@plivan/contract/records/meta-tree.ts'
import { Route, Routes } from 'react-router'
import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { getAdapters, setAdapters } from '../../core/adapters/registry.ts'
import { answer, installServer, refusal } from '../../testing/stand-in-bridge.ts'
import { renderAt } from '../../testing/stand-in-shop.tsx'
import '../entry/campaigns.ts'
import { adsOfTree, buildCampaignsData } from '../state/campaigns-data.ts'
import { parseCampaignsState } from '../state/campaigns-state.ts'
import { CampaignsPage } from './campaigns-page.tsx'

const METRICS = {
  spend: 80,
  impressions: 0,
  reach: 0,
  clicks: 0,
  linkClicks: 0,
  purchases: 2,
  purchaseValue: 60,
  addToCarts: 0,
}
const LISTED = { status: 'active', metrics: METRICS, dailyBudget: 40 }
const TARGETING = {
  countries: [],
  interests: [],
  customAudiences: [],
  advantageAudience: true,
  publisherPlatforms: [],
  positions: [],
}
const TREE: MetaTree = {
  accountId: 'sample',
  currency: 'USD',
  timeZone: 'UTC',
  campaigns: [{ ...LISTED, id: 'c', name: 'Pet portraits', objective: '', learning: false }],
  adsets: [
    {
      ...LISTED,
      id: 's',
      campaignId: 'c',
      name: 'Dog people',
      effectiveStatus: 'ACTIVE',
      targeting: TARGETING,
    },
  ],
  ads: [{ ...LISTED, id: 'a', adsetId: 's', campaignId: 'c', name: 'Good boy' }],
}

/** A sample shop that exists only in this window. */
function sampleCampaigns() {
  const real = getAdapters().campaigns
  const state = parseCampaignsState({
    pending: { items: [{ id: 'row', adsetId: 's', creativeId: 'film', name: 'New boy' }] },
  })
  const data = buildCampaignsData({ tree: TREE, state, links: [], ownSwitches: new Set() })
  const snapshot = {
    ...real.getSnapshot(),
    status: 'ready' as const,
    data,
    rangeAds: adsOfTree(TREE, []),
    pending: state.pending,
  }
  return {
    ...real,
    getSnapshot: () => snapshot,
    subscribe: () => () => {},
    load: async () => snapshot,
    loadJustPublished: async () => {},
    switchAds: vi.fn<typeof real.switchAds>(async () => ({
      result: { ok: true, message: 'Paused in the sample' },
      moved: [],
      failed: [],
    })),
  }
}

test('a shop held in memory can take the place of the ad account', async () => {
  const asked: string[] = []
  installServer((request) => {
    asked.push(request)
    return request === 'GET /api/connections'
      ? answer({ meta: { status: 'connected', manageUrl: 'https://connect.example' } })
      : refusal(404, 'NOT_FOUND')
  })
  const sample = sampleCampaigns()
  const putBack = setAdapters({ campaigns: sample })
  await renderAt(
    '/campaigns/all/c/s',
    <Routes>
      <Route path="/campaigns/:group/:campaign/:adset" element={<CampaignsPage />} />
    </Routes>,
  )
  await expect.element(page.getByRole('textbox', { name: 'Name' })).toHaveValue('New boy')
  await page.getByRole('switch', { name: /Good boy/ }).click()
  await page.getByRole('dialog').getByRole('button', { name: 'Pause' }).click()
  await expect.element(page.getByText('Paused in the sample')).toBeVisible()
  expect(sample.switchAds).toHaveBeenCalledExactlyOnceWith([{ adId: 'a', on: false }])
  expect(asked.filter((request) => /state|meta\/(campaigns|status)/.test(request))).toEqual([])
  putBack()
})
