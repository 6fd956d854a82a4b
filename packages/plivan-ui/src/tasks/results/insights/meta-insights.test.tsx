import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { page } from 'vitest/browser'
import { MetaInsights } from './meta-insights.tsx'

test('the cheapest ads get a bar, even if others sold more', async () => {
  const ads = [9, 8, 7, 6, 5, 1].map((cost, at) => ({
    name: `Ad ${at + 1}`,
    metrics: { purchases: 90 - at, cost_per_purchase: cost },
  }))
  await render(<MetaInsights result={{ kind: 'meta_insights', metric: 'purchases', ads }} />)
  const bars = page.getByRole('figure')
  await expect.element(bars.getByText(/^Ad \d$/).first()).toHaveTextContent('Ad 6')
  expect(bars.getByText(/^Ad \d$/).elements()).toHaveLength(5)
})
