import { expect, type Locator } from '@playwright/test'
import { settled } from './settled.ts'

/** Puts a layer away by keyboard. A list that is just closing above it may take the first press. */
export async function dismiss(layer: Locator) {
  const page = layer.page()
  await expect(layer).toBeVisible()
  await settled(page)
  await expect(async () => {
    if (await layer.isVisible()) await page.keyboard.press('Escape')
    await expect(layer).toBeHidden({ timeout: 1000 })
  }).toPass({ timeout: 20_000 })
}
