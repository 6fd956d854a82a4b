import { type Insights, META_ALL_ACCOUNTS } from '@plivan/contract/records/insights.ts'
import { expect, test, vi } from 'vitest'
import { queryClient } from '../../core/reads/query-client.ts'
import { DAY, HOUR } from '../../lib/times.ts'
import { EMPTY_METRICS, emptyInsights } from '../figures/empty-insights.ts'
import { useAdAccounts } from '../reads/ad-accounts.ts'
import { insightsOf } from '../reads/insights.ts'
import { createRealHomeMetricsAdapter } from './home-metrics-adapter.ts'
import { useMockClock } from './page-clock.ts'

test('an alert about lower sales disappears once its figures are outdated', () => {
  const read = new Date('2026-03-10T09:00:00Z')
  vi.useFakeTimers({ toFake: ['Date'], now: read })
  for (const range of ['today', 'yesterday']) {
    const query = { range, attribution: 'click_7d', compare: 'week' } as const
    const totals = { ...EMPTY_METRICS, purchaseValue: 100 }
    const previous = { ...EMPTY_METRICS, purchaseValue: 1000 }
    const insights: Insights = { ...emptyInsights(query, read), totals, previous }
    queryClient.setQueryData(insightsOf(query).queryKey, insights)
  }
  const adapter = createRealHomeMetricsAdapter()
  const alarmAt = (time: number, range: 'today' | '7') => {
    adapter.setRange(range)
    useMockClock.setState({ now: new Date(time) })
    const { attention } = adapter.getSnapshot()
    return attention.find(({ id }) => id === 'sales-drop')?.title
  }
  const at = read.getTime()
  expect(alarmAt(at, 'today')).toBe('Today so far')
  expect(alarmAt(at + 9 * HOUR, 'today')).toBeUndefined()
  expect(alarmAt(at + 9 * HOUR, '7')).toBe('Monday')
  expect(alarmAt(at + DAY, '7')).toBeUndefined()
})

test('Home names the ad account that was chosen in Data', () => {
  const adapter = createRealHomeMetricsAdapter()
  const line = () => adapter.getSnapshot().analytics.vsLine
  const accounts = ['US', 'Europe'].map((name) => ({
    account: name,
    accountId: name,
    name,
    primary: false,
  }))
  useAdAccounts.setState({ accounts, choice: META_ALL_ACCOUNTS })
  expect(line()).not.toContain('Europe')
  useAdAccounts.setState({ choice: 'Europe' })
  expect(line()).toMatch(/^Europe · /)
})
