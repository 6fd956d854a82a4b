import './kit-page.css'
import axe from 'axe-core'
import { afterEach, expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { page } from 'vitest/browser'
import { applyTheme } from '../src/lib/theme.ts'
import { GROUPS } from './groups.tsx'
import { KitPage } from './kit-page.tsx'

afterEach(() => applyTheme('dark'))

// Checking thousands of elements is slow on a busy machine.
test.each(['dark', 'light'] as const)(
  'the whole kit passes the accessibility check in the %s theme',
  { timeout: 60_000 },
  async (appearance) => {
    applyTheme(appearance)
    // Contrast is only measured for what is visible.
    await page.viewport(1500, 8000)
    await render(<KitPage groups={GROUPS} />)
    await Promise.all(
      document
        .getAnimations()
        .filter((animation) => animation.effect?.getTiming().iterations !== Infinity)
        .map((animation) => animation.finished),
    )
    const { violations } = await axe.run('main', {
      // The badges on a tile's button are not part of its name.
      rules: { 'label-content-name-mismatch': { enabled: false } },
    })
    expect(violations.map(({ id, nodes }) => [id, nodes.map(({ html }) => html)])).toEqual([])
  },
)
