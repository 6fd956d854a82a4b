import { expect, type Locator } from '@playwright/test'
import { settled } from './settled.ts'

/** Closes a layer with the keyboard. */
export async function dismiss(layer: Locator) {
  const page = layer.page()
  await expect(layer).toBeVisible()
  await settled(page)
  await page.keyboard.press('Escape')
  await expect(layer).toBeHidden()
}
