import { expect, type Locator } from '@playwright/test'

/**
 * Puts a layer away by keyboard. It listens a few tasks after it has been drawn: too soon for a
 * person to notice, but not for a walk.
 */
export async function dismiss(layer: Locator) {
  await expect(layer).toBeVisible()
  const page = layer.page()
  await page.evaluate('new Promise((resolve) => requestIdleCallback(() => resolve()))')
  await page.keyboard.press('Escape')
  await expect(layer).toBeHidden()
}
