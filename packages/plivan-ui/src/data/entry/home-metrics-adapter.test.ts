import type { Insights } from '@plivan/contract/records/insights.ts'
import { expect, test, vi } from 'vitest'
import { queryClient } from '../../core/reads/query-client.ts'
import { DAY, HOUR } from '../../lib/times.ts'
import { EMPTY_METRICS, emptyInsights } from '../figures/empty-insights.ts'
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
