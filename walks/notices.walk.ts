import { expect, type Page } from '@playwright/test'
import { test } from './support/screen.ts'

/** Where the newest notice stands: they pile up from the lower right corner. */
const NOTICE = [1350, 950] as const

const notify = (page: Page, title: string, route: string) =>
  page.evaluate(
    `plivan.notifications.show(${JSON.stringify({ title, body: '', route, tag: 't' })})`,
  )

const minimise = async (page: Page) => {
  const session = await page.context().newCDPSession(page)
  const { windowId } = await session.send('Browser.getWindowForTarget')
  await session.send('Browser.setWindowBounds', { windowId, bounds: { windowState: 'minimized' } })
}

test('a click on a notice brings the person to its place, from a minimised window too', async ({
  page,
  screen,
}) => {
  await page.evaluate('plivan.notifications.onOpen((route) => (globalThis.opened = route))')
  const opened = () => page.evaluate('globalThis.opened')

  await notify(page, 'Older', '/tasks/older')
  await notify(page, 'Newer', '/tasks/newer')
  await minimise(page)
  await expect.poll(() => page.evaluate('document.visibilityState')).toBe('hidden')
  await expect(async () => {
    screen.click(...NOTICE)
    expect(await opened()).toBe('/tasks/newer')
  }).toPass()
  expect(await page.evaluate('document.visibilityState')).toBe('visible')
  expect(screen.activeWindow()).toBe('Zorvel Marketing')
})
