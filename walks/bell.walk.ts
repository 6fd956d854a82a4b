import { expect, type Page } from '@playwright/test'
import { test } from './support/application.ts'

const PAYING = { email: 'paying@mail.example', password: 'fern-and-ember' }

test('a notice clicked while the window is minimised brings it back at its chat', async ({
  page,
  application,
}) => {
  await signIn(page)
  const browser = await page.context().newCDPSession(page)
  const { windowId } = await browser.send('Browser.getWindowForTarget')
  const bounds = async () => (await browser.send('Browser.getWindowBounds', { windowId })).bounds
  await browser.send('Browser.setWindowBounds', { windowId, bounds: { windowState: 'minimized' } })

  const notices = await watchNotices(page)
  const chat = Object(await application.control('tickets/state', { state: 'question' }))
  await expect.poll(notices.titles).toHaveLength(1)
  expect(await bounds()).toMatchObject({ windowState: 'minimized' })

  await notices.click()
  await expect.poll(() => new URL(page.url()).hash).toBe(`#/generate/${chat.id}`)
  expect(await bounds()).toMatchObject({ windowState: 'normal' })
})

test.describe('with a key store', () => {
  test.use({ keyStore: true })

  test('a restart repeats no notice', async ({ page, application }) => {
    const ask = (title: string) =>
      application.control('tickets/state', { state: 'question', title })
    await signIn(page)
    const notices = await watchNotices(page)
    await ask('Before')
    await expect.poll(notices.titles).toEqual([expect.stringContaining('Before')])

    const again = await application.restart()
    await expect(again.getByTestId('notifications-dot')).toBeVisible()
    const noticesAgain = await watchNotices(again)
    await ask('After')
    await expect.poll(noticesAgain.titles).toEqual([expect.stringContaining('After')])
  })
})

async function signIn(page: Page) {
  await page.evaluate(`plivan.auth.email.login(${JSON.stringify(PAYING)})`)
  await page.reload()
  await expect(page.getByTestId('notifications-dot')).toBeVisible()
}

/**
 * The notices that the window makes while nobody looks at it. On the desktop itself no test can
 * reach them.
 */
async function watchNotices(page: Page) {
  // An attached test makes the page believe that it always has the focus.
  await page.evaluate('document.hasFocus = () => false')
  const browser = await page.context().newCDPSession(page)
  const layer = new Promise<string>((resolve) => {
    browser.on('Runtime.executionContextCreated', ({ context }) => {
      if (context.name === 'layer') resolve(context.uniqueId)
    })
  })
  await browser.send('Runtime.enable')
  const uniqueContextId = await layer

  async function onNotices(run: string) {
    const expression = 'Notification.prototype'
    const { result } = await browser.send('Runtime.evaluate', { expression, uniqueContextId })
    const { objects } = await browser.send('Runtime.queryObjects', {
      prototypeObjectId: result.objectId ?? '',
    })
    const { result: answer } = await browser.send('Runtime.callFunctionOn', {
      functionDeclaration: `function () { return ${run} }`,
      objectId: objects.objectId,
      returnByValue: true,
    })
    return answer.value
  }

  return {
    titles: () => onNotices('this.map((notice) => notice.title)'),
    click: () => onNotices(`this.map((notice) => notice.dispatchEvent(new Event('click')))`),
  }
}
