import { expect, type Page } from '@playwright/test'
import { test } from './support/desk.ts'

/** The position of the newest notice: they stack up from the lower right corner. */
const NOTICE = [1350, 950] as const

const notify = (page: Page, title: string, route: string) =>
  page.evaluate(
    `plivan.notifications.show(${JSON.stringify({ title, body: '', route, tag: 't' })})`,
  )

/** Reads and changes the state of the window. */
async function frameOf(page: Page) {
  const session = await page.context().newCDPSession(page)
  const { windowId } = await session.send('Browser.getWindowForTarget')
  return {
    state: async () =>
      (await session.send('Browser.getWindowBounds', { windowId })).bounds.windowState,
    /** Presses the first item of the menu "Window". */
    minimise: async () => {
      const keys = ['Alt', 'ArrowLeft', 'ArrowLeft', 'ArrowDown', 'Enter']
      for (const key of keys) await page.keyboard.press(key)
    },
  }
}

test('a click on a notice opens its page, from a minimised window too', async ({ page, desk }) => {
  await page.evaluate('plivan.notifications.onOpen((route) => (globalThis.opened = route))')
  await notify(page, 'Older', '/tasks/older')
  await notify(page, 'Newer', '/tasks/newer')
  const { state, minimise } = await frameOf(page)
  await page.keyboard.press('F11')
  await expect.poll(state).toBe('fullscreen')
  await minimise()
  await expect.poll(state).toBe('minimized')

  // The older notice may still be disappearing.
  await expect(async () => {
    desk.click(...NOTICE)
    expect(await page.evaluate('globalThis.opened')).toBe('/tasks/newer')
  }).toPass()
  await expect.poll(state).toBe('normal')
  await expect.poll(desk.activeWindow).toContain('Zorvel Marketing')
})

test('a sign-out removes the notices, so that the next user does not open them', async ({
  page,
  desk,
}) => {
  await notify(page, 'Before', '/tasks/before')
  await page.evaluate('plivan.auth.signOut()')
  await expect(page.getByRole('button', { name: 'Log in' })).toBeVisible()
  desk.click(...NOTICE)
  await notify(page, 'After', '/tasks/after')
  await page.evaluate('plivan.notifications.onOpen((route) => (globalThis.opened ??= route))')
  await expect(async () => {
    desk.click(...NOTICE)
    expect(await page.evaluate('globalThis.opened')).toBe('/tasks/after')
  }).toPass()
})
