import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { page } from 'vitest/browser'
import { useAdsViewStore } from '../entry/view-state.ts'
import { buildRealAdsDashboard } from '../figures/dashboard.ts'
import { emptyInsights } from '../figures/empty-insights.ts'
import { metaQueryOf } from '../figures/filters.ts'
import type { BoardNumbers } from './board-chart-view.tsx'
import { Board } from './board.tsx'
import { boardItems } from './catalogue.ts'

const filters = useAdsViewStore.getInitialState()
const insights = emptyInsights(metaQueryOf(filters), new Date())
const CONTEXT = { ...insights, ...filters, creatives: [], flows: [] }
const numbersWith = (meta: BoardNumbers['meta']): BoardNumbers => ({
  meta,
  dashboard: buildRealAdsDashboard(insights, filters, new Date()),
  onToggleCampaign: () => {},
})

test.each<[BoardNumbers['meta'], string]>([
  ['pending', ''],
  ['error', 'The numbers did not load'],
  ['off', 'Connect Meta to see this'],
  ['on', 'No campaign ran in this period.'],
])('while Meta is "%s", the chart of the reach says "%s"', async (meta, words) => {
  const items = boardItems({ widgets: ['Reach by campaign'], note: '', saved: [] }, CONTEXT)
  await render(
    <Board items={items} numbers={numbersWith(meta)} onRemove={() => {}} onAdd={() => {}} />,
  )
  const card = page.getByRole('listitem')
  await expect
    .element(card)
    .toHaveTextContent(new RegExp(`^Reach by campaignLast 30 days${words}$`))
})
