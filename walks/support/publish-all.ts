import { expect, type Page } from '@playwright/test'

/** Publishes the list of an ad set once the texts of its ads are written. */
export async function publishAll(page: Page) {
  await expect(page.locator('[data-row]').first()).toBeVisible()
  await expect(page.getByPlaceholder('Writing…')).toHaveCount(0)
  await page.getByRole('button', { name: 'Publish all' }).click()
}
