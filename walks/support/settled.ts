import { expect, type Page } from '@playwright/test'

/**
 * Waits until what has just appeared accepts presses, which it does only after a person has had
 * time to see it. A click in a walk waits for that by itself, a key does not.
 */
export async function settled(page: Page) {
  await expect(page.locator('[data-fresh]')).toHaveCount(0)
  // An element handles keys only a few tasks after it was drawn.
  await page.evaluate('new Promise((resolve) => requestIdleCallback(() => resolve()))')
}
