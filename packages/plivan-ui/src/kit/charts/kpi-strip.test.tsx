import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { page } from 'vitest/browser'
import { KpiStrip, KpiStripItem } from './kpi-strip.tsx'

test.each(['¥1,722,544', 'Rp 1,722,544,000', 'kr 0'])(
  'the figure %s is never truncated',
  async (value) => {
    await render(
      <KpiStrip style={{ width: 149 }}>
        <KpiStripItem label="Sales" value={value} />
      </KpiStrip>,
    )
    const shown = page.getByText(value).element()
    const room = shown.parentElement?.getBoundingClientRect().width ?? 0
    expect(room).toBeGreaterThan(100)
    // The fallback font is wider, so this waits until the web font has loaded.
    await expect.poll(() => shown.getBoundingClientRect().width).toBeLessThanOrEqual(room)
  },
)
