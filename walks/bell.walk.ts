import { expect, type Page } from '@playwright/test'
import { startSession } from './support/accounts.ts'
import { test } from './support/application.ts'

test('clicking a notice restores the minimised window and opens the chat', async ({
  page,
  application,
}) => {
  await startSession(page)
  await openUnseen(page)
  const browser = await page.context().newCDPSession(page)
  const { windowId } = await browser.send('Browser.getWindowForTarget')
  const bounds = async () => (await browser.send('Browser.getWindowBounds', { windowId })).bounds
  await browser.send('Browser.setWindowBounds', { windowId, bounds: { windowState: 'minimized' } })

  const notices = await watchNotices(page)
  const [chat] = await chatsOf(page)
  await application.control('tickets/state', { state: 'question', ticket: chat?.id })
  await expect.poll(notices.titles).toContain(chat?.line)
  expect(await bounds()).toMatchObject({ windowState: 'minimized' })

  await notices.click(chat?.line)
  await expect.poll(() => new URL(page.url()).hash).toBe(`#/generate/${chat?.id}`)
  expect(await bounds()).toMatchObject({ windowState: 'normal' })
})

test.describe('with a key store', () => {
  test.use({ keyStore: true })

  test('a restart does not repeat notices', async ({ page, application }) => {
    await startSession(page)
    await openUnseen(page)
    const notices = await watchNotices(page)
    const [before, after] = await chatsOf(page)
    const ask = (ticket?: string) =>
      application.control('tickets/state', { state: 'question', ticket })
    await ask(before?.id)
    await expect.poll(notices.titles).toContain(before?.line)

    const again = await application.restart()
    await openUnseen(again)
    const noticesAgain = await watchNotices(again)
    await ask(after?.id)
    await expect.poll(noticesAgain.titles).toContain(after?.line)
    expect(await noticesAgain.titles()).not.toContain(before?.line)
  })
})

/** While a test is attached, the page believes that it always has the focus. */
async function openUnseen(page: Page) {
  await page.addInitScript('document.hasFocus = () => false')
  await page.reload()
  await expect(page.getByTestId('notifications-dot')).toBeVisible()
}

/** The operator's chats, each with the line that a notice shows for it. */
const chatsOf = (page: Page) =>
  page.evaluate<{ id: string; line: string }[]>(`(async () => {
    const { body } = await plivan.request('/api/tickets')
    return body.tickets
      .filter(({ parentRemoteId }) => !parentRemoteId)
      .map(({ id, number, title }) => ({ id, line: '#' + number + ' · ' + title }))
  })()`)

/**
 * Collects the notices that the window has created, because no test can read them from the desktop.
 */
async function watchNotices(page: Page) {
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
    click: (title = '') =>
      onNotices(
        `this.find(({ title }) => title === ${JSON.stringify(title)}).dispatchEvent(new Event('click'))`,
      ),
  }
}
