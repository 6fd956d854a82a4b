import { expect, type Page } from '@playwright/test'

/**
 * Waits until new elements accept presses, which they ignore until a person has had time to see
 * them. Clicks in a walk wait for this automatically, key presses do not.
 */
export async function settled(page: Page) {
  await expect(page.locator('[data-fresh]')).toHaveCount(0)
  // An element handles keys only a few tasks after it was drawn.
  await page.evaluate('new Promise((resolve) => requestIdleCallback(() => resolve()))')
}
