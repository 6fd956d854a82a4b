import { expect, type Page } from '@playwright/test'
import { logIn, signIn, signInAndWatch } from './support/accounts.ts'
import { test } from './support/application.ts'

const box = (page: Page) => page.getByRole('textbox', { name: 'What should we make?' })
const list = (page: Page) => page.getByRole('complementary', { name: 'Chats' })
const openChats = (page: Page) => page.getByTestId('nav-tasks').click()

const picture = (name: string) => ({
  name,
  mimeType: 'image/png',
  buffer: Buffer.from(
    'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==',
    'base64',
  ),
})

test('a sentence on Home and Enter open a chat that is already being planned', async ({
  page,
  application,
}) => {
  // Folding the work in progress away would take the focus from the message box.
  await signInAndWatch(page)
  await application.control('tickets/pace', { times: 0.01 })
  await box(page).fill('Two short videos of the Speckle mug. Make them warm.')
  await box(page).press('Enter')
  const title = 'Two short videos of the Speckle mug.'
  await expect(page.getByRole('dialog', { name: title })).toBeVisible()
  const row = list(page).getByRole('link', { name: title })
  await expect(row).toHaveAttribute('aria-current', 'page')
  await expect(row.locator('[data-slot=spinner]')).toBeVisible()
  // No event follows the question, so the page has to retry the failed requests without one.
  for (const route of ['GET /api/tickets', 'GET /api/tickets/:id']) {
    await application.control('fault', { route, kind: 'refuse', times: 1 })
  }
  await application.control('tickets/hurry')
  await expect(row).toContainText('Answer')
  await expect(page.getByRole('dialog', { name: title }).getByRole('radio').first()).toBeVisible()

  await list(page).getByRole('link', { name: 'New' }).click()
  await expect(box(page)).toHaveValue('')
  await expect(box(page)).toBeFocused()
})

test('nothing is sent while a file is uploading, and a refused message stays in the box', async ({
  page,
  application,
}) => {
  await signIn(page)
  await openChats(page)
  await application.control('fault', { route: '/api/uploads', kind: 'slow', ms: 3000, times: 3 })
  const [chooser] = await Promise.all([
    page.waitForEvent('filechooser'),
    page.getByRole('button', { name: 'Choose files' }).click(),
  ])
  await chooser.setFiles(['mug.png', 'shelf.png', 'seal.png'].map(picture))
  await box(page).fill('A video for gifts')
  await expect(page.getByText('Uploading…')).toHaveCount(3)
  await box(page).press('Enter')
  await expect(page.getByRole('button', { name: 'Start the chat' })).toBeDisabled()

  await expect(page.getByText('Uploading…')).toHaveCount(0)
  await expect(page.getByText('Product to feature')).toBeVisible()
  await expect(page.getByRole('combobox', { name: /^What is it\?/ })).toHaveCount(2)
  await application.control('fault', { route: 'POST /api/tickets', kind: 'refuse', times: 1 })
  await box(page).press('Enter')
  await expect(page.getByText(/The chat was not started/)).toBeVisible()
  await expect(box(page)).toHaveValue('A video for gifts')

  await box(page).press('Enter')
  const chat = page.getByRole('dialog', { name: 'A video for gifts' })
  await expect(chat.getByRole('list', { name: 'Attachments' }).getByRole('listitem')).toHaveCount(3)
  await expect(chat.getByText('Your product')).toBeVisible()
})

test('an archived chat can be restored, with Undo and from the archive', async ({ page }) => {
  await signIn(page)
  await openChats(page)
  const chat = list(page).getByRole('link', { name: /Soap, for the top/ })
  const archive = page.getByRole('button', { name: /^Archive Soap/ })
  // Retried, because the message box takes the focus once the page has loaded.
  await expect(async () => {
    await chat.focus()
    await page.keyboard.press('Tab')
    await expect(archive).toBeFocused({ timeout: 1000 })
  }).toPass()
  await page.keyboard.press('Enter')
  await expect(chat).toBeHidden()
  await expect(list(page).locator('[data-row-link]:focus')).toBeVisible()
  await page.getByRole('button', { name: 'Undo' }).click()
  await expect(chat).toBeVisible()

  await archive.press('Enter')
  await expect(chat).toBeHidden()
  await list(page)
    .getByRole('button', { name: /^Archived/ })
    .click()
  await page.getByRole('button', { name: /^Restore Soap/ }).press('Enter')
  await expect(chat).toBeHidden()
  await list(page)
    .getByRole('button', { name: /^Archived/ })
    .click()
  await expect(chat).toBeVisible()

  // A chat that waits for a review is archived only after a confirmation.
  await page.getByRole('button', { name: /^Archive Teapot/ }).press('Enter')
  await page.getByRole('button', { name: 'Keep it here' }).click()
  await expect(list(page).getByRole('link', { name: /Teapot and tapers/ })).toBeVisible()
})

test('a tap opens the chat, not the button that is still hidden there', async ({ page }) => {
  await signIn(page)
  await openChats(page)
  const archive = page.getByRole('button', { name: /^Archive Soap/ })
  const { x = 0, y = 0 } = (await archive.boundingBox()) ?? {}
  const finger = await page.context().newCDPSession(page)
  await finger.send('Emulation.setTouchEmulationEnabled', { enabled: true })
  const touchPoints = [{ x: x + 9, y: y + 9 }]
  await finger.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints })
  await finger.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
  await expect(page.getByRole('dialog', { name: /^Soap/ })).toBeVisible()
  await expect(archive).toBeAttached()
})

test('the chats of a colleague are shown until the page is left', async ({ page }) => {
  await signIn(page)
  await openChats(page)
  await list(page)
    .getByRole('link', { name: /Teapot and tapers/ })
    .click()
  const teapot = page.getByRole('dialog', { name: /Teapot and tapers/ })
  await expect(teapot).toBeVisible()
  await page.getByRole('combobox', { name: 'Whose chats' }).click()
  await page.getByRole('option', { name: 'Nils Berg' }).click()
  // Its jobs are not on the colleague's board.
  await expect(teapot).toBeHidden()
  await list(page)
    .getByRole('link', { name: /Mugs for the office kitchen/ })
    .click()
  await expect(page.getByRole('dialog', { name: /Mugs for the office/ })).toBeVisible()
  // The rail counts the waiting chats of the person whose board is shown, and the colleague has
  // fewer.
  const waiting = page.getByTestId('nav-count-tasks')
  const theirs = (await waiting.textContent()) ?? ''
  await page.getByTestId('nav-home').click()
  await expect(waiting).not.toHaveText(theirs)
  await openChats(page)
  await expect(page.getByRole('combobox', { name: 'Whose chats' })).toHaveText('My chats')
  await expect(list(page).getByRole('link', { name: /Teapot and tapers/ })).toBeVisible()
})

test('a reload closes the open chat, and a sign-out empties the box', async ({
  page,
  application,
}) => {
  // Slows the work down, because news would open the work in progress over the account menu.
  await application.control('tickets/pace', { times: 0.01 })
  await signIn(page)
  await openChats(page)
  await list(page)
    .getByRole('link', { name: /Hearth candle, autumn/ })
    .click()
  const chat = page.getByRole('dialog', { name: /Hearth candle, autumn/ })
  await expect(chat).toBeVisible()
  await page.reload()
  await expect(box(page)).toBeVisible()
  await expect(chat).toBeHidden()
  await list(page)
    .getByRole('link', { name: /Hearth candle, autumn/ })
    .click()
  await expect(chat).toBeVisible()
  await chat.getByRole('button', { name: 'Close chat' }).click()

  await box(page).fill('Something private')
  await page.getByRole('button', { name: /^Account/ }).click()
  await page.getByRole('menuitem', { name: 'Sign out' }).click()
  await logIn(page)
  await openChats(page)
  await expect(box(page)).toHaveValue('')
})
