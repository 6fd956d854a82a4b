import { expect, type Locator } from '@playwright/test'
import { settled } from './settled.ts'

/** Puts a layer away by keyboard. */
export async function dismiss(layer: Locator) {
  await expect(layer).toBeVisible()
  await settled(layer.page())
  await layer.page().keyboard.press('Escape')
  await expect(layer).toBeHidden()
}
