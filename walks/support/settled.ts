import type { Page } from '@playwright/test'

/**
 * What is drawn listens to the keyboard a few tasks later: too soon for a person to notice, but not
 * for a walk.
 */
export const settled = (page: Page) =>
  page.evaluate('new Promise((resolve) => requestIdleCallback(() => resolve()))')
