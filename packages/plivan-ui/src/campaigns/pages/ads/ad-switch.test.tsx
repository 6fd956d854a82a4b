import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { usePlivan } from '../../../core/store/plivan-store.ts'
import { sessionOf } from '../../../testing/records.ts'
import { answer } from '../../../testing/stand-in-bridge.ts'
import { installMeta } from '../../../testing/stand-in-meta.ts'
import { renderAt } from '../../../testing/stand-in-shop.tsx'
import { HeldNotices } from '../../../work/answers/held-notices.tsx'
import { useCampaigns } from '../../entry/campaigns.ts'
import { reloadTrees } from '../../entry/meta-tree.ts'
import { loadCampaigns } from '../../state/campaigns-now.ts'
import { AdSwitch } from './ad-switch.tsx'

function OneSwitch({ of = 'live' }) {
  const { data } = useCampaigns()
  const ad = data?.ads.find(({ id }) => id === of)
  return data && ad && <AdSwitch ad={ad} data={data} busy={false} />
}

test('the question to pause an ad does not change when a colleague pauses it first', async () => {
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

test.each(['here', 'elsewhere'])(
  'a switch held for approval goes through once it is approved %s',
  async (where) => {
    const meta = installMeta()
    let isApproved = false
    meta.trick = (request) => {
      if (request === 'GET /api/team') {
        const email = 'ada@fern.example'
        return answer({ members: [{ id: 'ada', name: 'Ada', email, isOwner: true }] })
      }
      if (request === 'POST /api/approvals/approve') {
        isApproved = true
        return answer(null)
      }
      if (request !== 'POST /api/meta/status' || isApproved) return undefined
      const details = { rule: 'publish', changeHash: 'on' }
      return answer({ error: { code: 'CONFLICT', message: '', details } }, 409)
    }
    usePlivan.setState({ session: sessionOf('ada') })
    await loadCampaigns()
    await renderAt(
      '/campaigns',
      <>
        <HeldNotices />
        <OneSwitch of="off" />
      </>,
    )
    const turnOn = async () => {
      await page.getByRole('switch').click()
      await page.getByRole('button', { name: 'Turn on' }).click()
    }
    await turnOn()
    const notice = page.getByRole('status').filter({ hasText: 'Turning on “The off”' })
    const approve = notice.getByRole('button', { name: 'Approve and go on' })
    await expect.element(approve).toBeVisible()
    if (where === 'here') await approve.click()
    else {
      isApproved = true
      await turnOn()
    }
    await expect.element(page.getByRole('switch')).toBeChecked()
    await expect.element(notice).not.toBeInTheDocument()
  },
)
