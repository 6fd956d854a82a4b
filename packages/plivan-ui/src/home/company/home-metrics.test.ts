import { expect, test } from 'vitest'
import { getAdapters } from '../../core/adapters/registry.ts'
import { installDemoService } from '../../testing/demo-service.ts'
import './home-metrics.ts'

const amount = (text = '') => Number(text.replace(/[^\d.]/g, ''))

test('all parts of Home show the same sales, and a warning when the ad account nears its cap', async () => {
  const { control } = await installDemoService()
  const before = await getAdapters().homeMetrics.load()
  const { kpis, breakdown, chart, creatives, funnel } = before.analytics
  expect(kpis.map(({ value }) => amount(value)).every((value) => value > 0)).toBe(true)
  expect(breakdown.total.sales).toBe(amount(kpis[0]?.value))
  const days = chart.cur.reduce((sum, [, value]) => sum + (value ?? 0), 0)
  expect(Math.round(days)).toBe(breakdown.total.sales)
  expect(creatives[0]?.width).toBe(100)
  expect(funnel.at(-1)?.value).toBe(breakdown.total.orders)
  expect(before.attention.filter(({ ico }) => ico === 'meta')).toEqual([])

  await control('meta/spend-cap', { cap: 1 })
  const { attention } = await getAdapters().homeMetrics.reload()
  expect(attention[0]).toMatchObject({ tone: 'red', title: 'Meta ad account' })
})
