import { expect, type Page } from '@playwright/test'

/**
 * Waits as long as a person needs to see what has just appeared, which takes no press before. A click
 * of the walk does so by itself, a key does not.
 */
export async function settled(page: Page) {
  await expect(page.locator('[data-fresh]')).toHaveCount(0)
  // What is drawn listens to the keyboard a few tasks later.
  await page.evaluate('new Promise((resolve) => requestIdleCallback(() => resolve()))')
}
