import type { PlivanResponse } from '@plivan/contract/bridge.ts'
import { ReachEstimateRequestSchema } from '@plivan/contract/records/meta-write.ts'
import { beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { libraryItemOf } from '../../testing/library-items.ts'
import { installAds } from '../../testing/stand-in-ads.ts'
import { answer, refusal } from '../../testing/stand-in-bridge.ts'
import { renderAt } from '../../testing/stand-in-shop.tsx'
import { weekOfAds } from '../../testing/week-of-ads.ts'
import { type MissionCard, useMissions } from '../entry/missions.ts'
import { MissionHost } from './mission-host.tsx'

const AUDIENCES = ['Regulars', 'Visitors', 'Readers'].map((name, at) => ({
  id: name,
  name,
  kind: 'website',
  sizeUpper: 2000 * (at + 1),
  usable: true,
}))

let shop: ReturnType<typeof installAds>
/** Answers that take precedence over the server's usual ones, by request. */
let answers: Record<string, (body: unknown) => PlivanResponse | undefined>
const onDone = vi.fn<(card: MissionCard) => void>()

beforeEach(async () => {
  onDone.mockClear()
  shop = installAds([{ id: 's', budget: 20, ads: [] }])
  answers = {
    'GET /api/library/assets': () =>
      answer({
        items: [libraryItemOf('film', { name: 'October' })],
        hasNextPage: false,
        endCursor: null,
      }),
    'GET /api/meta/audiences': () => answer({ audiences: AUDIENCES, truncated: false }),
    'GET /api/team': () =>
      answer({ members: [{ id: 'ada', name: 'Ada', email: 'ada@fern.example', isOwner: true }] }),
  }
  shop.trick = (request, body) => answers[request.replace(/\?.*/, '')]?.(body)
  await renderAt('/', <MissionHost />)
})

const press = (name: string) => page.getByRole('button', { name, exact: true }).click()
const radio = (name: string) => page.getByRole('radio', { name })

test('three quick choices request a single estimate, for the last one', async () => {
  const asked: unknown[] = []
  answers['POST /api/meta/reach-estimate'] = (body) => {
    const { audienceId, dailyBudget } = ReachEstimateRequestSchema.parse(body)
    asked.push(audienceId)
    const people = { usersLowerBound: 300, usersUpperBound: 900, estimateReady: true }
    return answer({ currency: 'USD', dailyBudget, ...people })
  }
  useMissions.getState().open('ads', { onDone })
  await press('Choose the people')
  await expect.element(page.getByText('300–900 people a day for $20.')).toBeVisible()
  asked.length = 0
  // This option is already chosen. Once it accepts a click, the others do too.
  await radio('Everyone').click()
  for (const { name } of AUDIENCES) {
    radio(name)
      .element()
      .dispatchEvent(new MouseEvent('click', { bubbles: true }))
  }
  await expect.poll(() => asked).toEqual(['Readers'])
  await expect.element(page.getByRole('status')).toHaveAttribute('aria-busy', 'false')
  expect(asked).toEqual(['Readers'])
})

test('approving a campaign that was held back also creates it', async () => {
  let isApproved = false
  let made = 0
  answers['POST /api/approvals/approve'] = () => {
    isApproved = true
    return answer(null)
  }
  answers['POST /api/meta/campaigns'] = () => {
    const hold = { rule: 'campaign', changeHash: 'one', approverRole: 'owner' }
    if (!isApproved) {
      return answer({ error: { code: 'CONFLICT', message: 'Ask Ada', details: hold } }, 409)
    }
    made += 1
    const [first] = shop.account.campaigns
    const [firstSet] = shop.account.adsets
    if (first) shop.account.campaigns.push({ ...first, id: 'new', name: 'October' })
    if (firstSet) shop.account.adsets.push({ ...firstSet, id: 'new-set', campaignId: 'new' })
    return answer({ ok: true, campaignId: 'new', adsetId: 'new-set' })
  }
  useMissions.getState().open('ads', { onDone })
  await press('Choose the people')
  await radio('Visitors').click()
  await press('Choose the budget')
  await press('$40')
  await press('Make the campaign')
  await press('Approve and make it')
  await expect.element(page.getByRole('heading', { name: 'Your campaign is ready' })).toBeVisible()
  await expect.element(page.getByText('Nothing runs yet', { exact: false })).toBeVisible()
  await expect.element(page.getByText('$40 a day', { exact: true })).toBeVisible()

  // Neither the steps nor a back button lead to a second campaign.
  await expect.element(page.getByRole('button', { name: 'People' })).not.toBeInTheDocument()
  await expect.element(page.getByRole('button', { name: 'Back' })).not.toBeInTheDocument()
  await press('Done')
  expect([made, onDone.mock.calls.length]).toEqual([1, 1])
  expect(onDone.mock.calls[0]?.[0]).toMatchObject({ campaign: { id: 'new', budget: 40 } })
})

test('the week’s figures stay visible while the explanation fails and is requested again', async () => {
  answers['GET /api/meta/insights'] = () => answer(weekOfAds({ '2026-10-01': 105 }))
  let isBusy = true
  answers['POST /api/meta/ask'] = () =>
    isBusy ? refusal(503, 'UPSTREAM_UNAVAILABLE', 'Too many questions') : answer({ text: '- Rain' })

  useMissions.getState().open('numbers', {})
  await press('Ask why')
  await expect.element(page.getByText('Too many questions')).toBeVisible()
  await expect.element(page.getByText('$105', { exact: true }).first()).toBeVisible()
  // The button retries immediately, but the question is also retried automatically.
  await expect.element(page.getByRole('button', { name: 'Try again' })).toBeVisible()
  isBusy = false
  await expect.element(page.getByText('Rain')).toBeVisible()
})

test('a task in the operator’s own words is reported once', async () => {
  useMissions.getState().open('own', { title: 'Find photos', onDone })
  await press('Add the steps')
  await press('Write it down')
  await expect.element(page.getByRole('heading', { name: 'It waits for you' })).toBeVisible()
  await press('Done')
  await expect.element(page.getByRole('dialog')).not.toBeInTheDocument()
  expect(onDone).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ taskId: 't1' }))
  expect(shop.asked).toEqual(['file t1'])
})
