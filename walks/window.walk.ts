import { expect } from '@playwright/test'
import { test } from './support/application.ts'

const ADD_FRAME = `new Promise((resolve) => {
  const frame = document.createElement('iframe')
  frame.srcdoc = '<p>A guest</p>'
  frame.onload = () => resolve(Object.getOwnPropertyNames(frame.contentWindow))
  document.body.append(frame)
})`

test('the page reaches the main process, also after a reload, and a frame in it does not', async ({
  page,
}) => {
  const signedOut = { status: 'signed-out', signedIn: false }
  expect(await page.evaluate('plivan.session.get()')).toMatchObject(signedOut)
  await page.reload()
  expect(await page.evaluate('plivan.session.get()')).toMatchObject(signedOut)

  const names = await page.evaluate(ADD_FRAME)
  expect(names).toContain('document')
  expect(names).not.toContain('plivan')
  expect(names).not.toContain('windowBinding')
})

test('external links open in the system browser, and the window stays on its page', async ({
  page,
  application,
}) => {
  const address = page.url()
  await page.evaluate(`window.open('https://shop.example/opened')`)
  await page.evaluate(`location.href = 'https://shop.example/followed'`)
  await page.evaluate(`location.href = 'file:///etc/passwd'`)
  await expect
    .poll(() => application.opened())
    .toEqual(['https://shop.example/opened', 'https://shop.example/followed'])
  expect(page.url()).toBe(address)
  expect(page.context().pages()).toHaveLength(1)
})

test('the menu’s shortcuts work where the browser leaves them to the window', async ({ page }) => {
  await Promise.all([page.waitForEvent('load'), page.keyboard.press('Control+r')])
})

test('a page is told before a menu shortcut closes its window', async ({ page, application }) => {
  await page.evaluate(
    `addEventListener('beforeunload', () => localStorage.setItem('last', 'word'))`,
  )
  // The window may close before the keys are released.
  await page.keyboard.press('Control+q').catch(() => {})
  await expect.poll(() => page.isClosed()).toBe(true)
  const next = await application.restart()
  expect(await next.evaluate(`localStorage.getItem('last')`)).toBe('word')
})

test('media addresses are served by the page itself, however they enter it', async ({ page }) => {
  const address = 'plivan-media://server/api/uploads/a'
  const sources = await page.evaluate(`(() => {
    const [property, attribute, html] = [new Image(), new Image(), document.createElement('p')]
    property.src = '${address}'
    attribute.setAttribute('src', '${address}')
    html.innerHTML = '<video><source src="${address}"></video>'
    return [property.src, attribute.src, html.querySelector('source').src]
  })()`)
  const served = new URL('/~media/api/uploads/a', page.url()).href
  expect(sources).toEqual([served, served, served])
})
