import { META_RANGES } from '@plivan/contract/records/insights.ts'
import { expect, test } from 'vitest'
import '../calendar/entry/calendar.ts'
import { campaigns } from '../campaigns/entry/campaigns.ts'
import { getAdapters } from '../core/adapters/registry.ts'
import { api } from '../core/api/api.ts'
import { retargeting } from '../flows/entry/retargeting.ts'
import { installDemoService } from '../testing/demo-service.ts'
import { adsData } from './entry/ads-data.ts'
import { ALL_CAMPAIGNS } from './figures/filters.ts'

const amount = (text = '') => Number(text.replace(/[^\d.]/g, ''))
const sum = (amounts: number[]) => amounts.reduce((total, one) => total + one, 0)

test('the numbers of the demo shop add up, also against Campaigns', async () => {
  await installDemoService()
  const spendOf = async (range: '30' | 'today') => {
    adsData().setRange(range)
    const { dashboard, status } = await adsData().load()
    expect(status).toBe('ready')
    const rows = new Map(dashboard.campaigns.map(({ id, cells }) => [id, amount(cells.spend)]))
    // Each amount is rounded to whole units.
    const difference = amount(dashboard.keyMetrics[1]?.value) - sum([...rows.values()])
    expect(Math.abs(difference)).toBeLessThan(rows.size)
    return rows
  }
  const [month, today] = [await spendOf('30'), await spendOf('today')]
  const { data } = await campaigns().load()
  expect(data?.campaigns.length).toBeGreaterThan(3)
  for (const { id, totals } of data?.campaigns ?? []) {
    expect(Math.abs((month.get(id) ?? 0) + (today.get(id) ?? 0) - totals.spend)).toBeLessThan(1.5)
  }

  const candles = () =>
    adsData()
      .getSnapshot()
      .dashboard.campaigns.find(({ name }) => name === 'Candles for evenings')
  expect(candles()).toMatchObject({ status: 'active', route: expect.stringMatching(/^.campaigns/) })
  await api.meta.setStatus({ id: candles()?.id ?? '', status: 'paused' })
  await campaigns().reload()
  // The status is new, although the figures have not been read again.
  expect(candles()?.status).toBe('paused')
})

test('a deleted ad leaves the numbers at once', async () => {
  await installDemoService()
  const spend = async () => amount((await adsData().load()).dashboard.keyMetrics[1]?.value)
  const [before, { data }] = [await spend(), await campaigns().load()]
  const ad = data?.ads.find(({ isOn, totals }) => !isOn && totals.spend > 2)
  await campaigns().deleteAds([ad?.id ?? ''])
  expect(await spend()).toBeLessThan(before)
})

test('Campaigns, Calendar and flows ask only for days that every server knows', async () => {
  const asked: string[] = []
  await installDemoService('account-company', (request) => asked.push(request))
  const [{ status }, calendarNow, flowsNow] = await Promise.all([
    campaigns().load().then(campaigns().getSnapshot),
    getAdapters().calendar.load(),
    retargeting().load(),
  ])
  expect([status, calendarNow.status, flowsNow.results?.status]).toEqual([
    'ready',
    'ready',
    'ready',
  ])
  expect(calendarNow.campaigns.length).toBeGreaterThan(3)
  expect(flowsNow.results?.total.recovered).toBeGreaterThan(0)
  const ranges = asked.flatMap((request) => /[?&]range=([^&]+)/.exec(request)?.[1] ?? [])
  expect(META_RANGES).toEqual(expect.arrayContaining(ranges))
  expect(ranges.length).toBeGreaterThan(2)
})

test('a saved answer stays as it was shown, and a follow-up refers to the one before', async () => {
  await installDemoService()
  const data = adsData()
  const first = await data.ask('How did Gift boxes do?')
  const next = first && (await data.ask('And what did it cost?', { prior: first }))
  expect(next?.text).toMatch(/^\*\*Gift boxes\*\* cost .* The chart counts all campaigns/)
  expect(next?.text).toContain(next?.chart?.chart.kind === 'stat' ? next.chart.chart.value : '?')
  const again = first && (await data.ask('And what did it cost?', { prior: first }))
  expect(again).toEqual({ ...next, fromCache: true })

  const gifts = data.getSnapshot().dashboard.campaigns.find(({ name }) => name === 'Gift boxes')
  data.setRange('7')
  // The second press must not add the answer twice.
  if (next) await Promise.all([data.saveAnswer(next), data.saveAnswer(next)])
  expect(data.getSnapshot().board.items).toMatchObject([
    {
      title: 'And what did it cost?',
      chart: { ...next?.chart?.chart, sub: expect.stringMatching(/^Spend · last 30 days · \d/) },
      bullets: [next?.text],
    },
  ])
  await Promise.all([data.removeFromBoard(0), data.removeFromBoard(0)])
  expect(data.getSnapshot().board.items).toEqual([])

  data.setCampaign(gifts?.id ?? '')
  const ofGifts = await data.ask('What did we spend?', {})
  if (ofGifts) await data.saveAnswer(ofGifts)
  data.setCampaign(ALL_CAMPAIGNS)
  const [saved] = data.getSnapshot().board.items
  expect(saved?.chart).toMatchObject({ sub: expect.stringContaining('last 7 days · Gift boxes') })
})
