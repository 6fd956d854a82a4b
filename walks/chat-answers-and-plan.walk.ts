import { expect, type Page } from '@playwright/test'
import { signIn } from './support/accounts.ts'
import { type Application, test } from './support/application.ts'
import { settled } from './support/settled.ts'

const TITLE = 'The chat to open'

/** Creates a chat in the given state and opens it from the list. */
async function openChat(page: Page, application: Application, chat: object) {
  await application.control('tickets/state', { title: TITLE, ...chat })
  await page.getByTestId('nav-tasks').click()
  await page.getByRole('link', { name: TITLE }).first().click()
  const opened = page.getByRole('dialog', { name: TITLE })
  await expect(opened).toBeVisible()
  return opened
}

const row = (page: Page) =>
  page.getByRole('complementary', { name: 'Chats' }).getByRole('link', { name: TITLE })
const credits = (page: Page) => page.getByTestId('credits-button')
const approve = (page: Page) => page.getByRole('button', { name: 'Approve and run' })

/** Closes the offer of credits once it accepts key presses. */
async function leaveCredits(page: Page, needed: string) {
  const offer = page.getByRole('dialog', { name: /credits/i })
  await expect(offer).toContainText(needed)
  await expect(offer.getByRole('button', { name: 'Close' })).toBeFocused()
  await page.keyboard.press('Escape')
  await expect(offer).toBeHidden()
}

test('two answers by keyboard lead to a plan, which two presses approve once', async ({
  page,
  application,
}) => {
  await signIn(page)
  const asking = { state: 'question', request: 'A video, warm and quiet' }
  const chat = await openChat(page, application, asking)
  await expect(chat.getByText('Which product is this for?')).toBeVisible()
  await settled(page)
  await page.keyboard.press('2')
  const second = chat.getByRole('radio').nth(1)
  await expect(second).toBeChecked()
  const product = await second.getAttribute('data-option')
  expect(product).not.toBeNull()
  await page.keyboard.press('Enter')

  await expect(chat.getByText('Which idea fits this video?')).toBeVisible()
  await chat.getByLabel('Or describe your own').fill('Slow and close, only hands')
  await chat.getByRole('button', { name: 'Continue' }).click()
  await expect(chat.getByText('Your 2 answers')).toBeVisible()
  await expect(chat.getByText('Slow and close, only hands').first()).toBeVisible()

  await expect(chat.getByText('225 credits · 4,235 left after')).toBeVisible()
  await approve(page).dblclick()
  await expect(chat.getByText(/key frames|opening/i).last()).toBeVisible()
  await expect(credits(page)).toContainText('4,235')
})

test('a refused form returns to its last step with its file', async ({ page, application }) => {
  await signIn(page)
  const asking = { state: 'question', request: 'Three videos of the Hearth candle' }
  const chat = await openChat(page, application, asking)
  const goOn = chat.getByRole('button', { name: 'Continue' })
  await chat.getByRole('radio').first().click()
  await goOn.click()
  await chat.getByLabel('Who should stop scrolling?').fill('People who work at home')
  await goOn.click()
  await chat.locator('[data-slot=upload-zone] input').setInputFiles({
    name: 'label.png',
    mimeType: 'image/png',
    buffer: Buffer.from('\x89PNG', 'latin1'),
  })
  await expect(chat.getByText('label.png')).toBeVisible()

  const route = 'POST /api/tickets/:id/answer'
  await application.control('fault', { route, kind: 'refuse', times: 1 })
  await goOn.click()
  await expect(page.getByText(/This was not sent/)).toBeVisible()
  await expect(chat.getByText('3 of 3')).toBeVisible()
  await expect(chat.getByText('label.png')).toBeVisible()
  await goOn.click()
  await expect(chat.getByText('Your 3 answers')).toHaveCount(1)
  await expect(chat.getByText('label.png')).toHaveCount(1)
})

test('a plan that the credits do not cover waits until there are enough', async ({
  page,
  application,
}) => {
  await signIn(page)
  await application.control('billing/credits', { balance: 200 })
  await openChat(page, application, { state: 'plan', request: 'A video of the Hearth candle' })
  await expect(page.getByText('25 short').first()).toBeVisible()
  await approve(page).click()
  await leaveCredits(page, '225')
  await expect(row(page)).toContainText('Approve plan')
  await expect(credits(page)).toContainText('200')
  await application.control('billing/credits', { balance: 300 })
  await approve(page).click()
  await expect(credits(page)).toContainText('75')
})

test('a finished chat plans a second round, whose state has the same name in the row and the chat', async ({
  page,
  application,
}) => {
  await signIn(page)
  const chat = await openChat(page, application, {
    state: 'done',
    request: 'Two videos of the Stone teapot',
  })
  const box = chat.getByRole('textbox', { name: 'Message' })
  await box.fill('One more video of the Hearth candle')
  await box.press('Enter')
  await expect(box).toHaveValue('')
  await expect(chat.getByText('Round 2')).toBeVisible()
  while (!(await approve(page).isVisible())) {
    const skip = chat.getByRole('button', { name: 'Skip' })
    await expect(skip.or(approve(page))).toBeVisible()
    if (await skip.isVisible()) await skip.click()
  }
  await expect(row(page)).toContainText('Approve plan')
  await expect(chat.getByText('Approve plan', { exact: true })).toBeVisible()
  await expect(chat.getByText(/^Here is plan 2/)).toBeInViewport()
  const route = 'POST /api/tickets/:id/execute'
  await application.control('fault', { route, kind: 'refuse', times: 1 })
  await approve(page).click()
  await expect(row(page)).toContainText('Ready to run')
  await expect(chat.getByText('Ready to run', { exact: true })).toBeVisible()
})

test('if stopping a chat fails, its question can still be answered', async ({
  page,
  application,
}) => {
  await signIn(page)
  const chat = await openChat(page, application, {
    state: 'question',
    request: 'A video, warm and quiet',
  })
  await settled(page)
  await page.keyboard.press('2')
  const route = 'POST /api/tickets/:id/abort'
  await application.control('fault', { route, kind: 'refuse', times: 1 })
  await chat.getByRole('button', { name: 'Stop' }).click()
  await expect(chat.getByRole('radio').nth(1)).toBeChecked()
  await expect(chat.getByRole('button', { name: 'Continue' })).toBeEnabled()
  await chat.getByRole('button', { name: 'Stop' }).click()
  await expect(chat.getByText('You stopped the planning.')).toBeVisible()
})

test('a plan can be approved with the keyboard, but not by the key press that opens its chat', async ({
  page,
  application,
}) => {
  await signIn(page)
  await application.control('tickets/state', {
    title: TITLE,
    state: 'plan',
    request: 'A video of the Hearth candle',
  })
  await page.getByTestId('nav-tasks').click()
  await row(page).focus()
  // A script in the page presses the key again, because the walk may be too slow.
  const pressedAgain = page.evaluate(`new Promise((resolve) =>
    addEventListener('focusin', ({ target }) => {
      if (!target.matches('[data-approval-bar]')) return
      const press = { key: 'Enter', bubbles: true, cancelable: true }
      resolve(!target.dispatchEvent(new KeyboardEvent('keydown', press)))
    }))`)
  await page.keyboard.press('Enter')
  // The bar catches the key, but does not act on it yet.
  expect(await pressedAgain).toBe(true)
  await expect(page.locator('[data-approval-bar]')).toBeFocused()
  await settled(page)
  await expect(approve(page)).toBeEnabled()
  await expect(credits(page)).toContainText('4,460')

  await page.keyboard.press('Tab')
  await page.keyboard.press('Tab')
  await expect(approve(page)).toBeFocused()
  await page.keyboard.press('Enter')
  await expect(credits(page)).toContainText('4,235')
  // The button has gone, and the chat keeps the focus.
  await expect(page.getByRole('dialog', { name: TITLE })).toBeFocused()
  await page.keyboard.press('Escape')
  await expect(row(page)).toBeFocused()
})

test('a chat ignores its shortcuts once something beside or above it was clicked', async ({
  page,
  application,
}) => {
  await signIn(page)
  const request = 'A video of the Hearth candle'
  const chat = await openChat(page, application, { state: 'plan', request })
  await expect(approve(page)).toBeVisible()
  await settled(page)
  await page.getByRole('heading', { name: 'Generate' }).click()
  await page.keyboard.press('Enter')
  await page.setViewportSize({ width: 720, height: 450 })
  await chat.getByRole('button', { name: 'Library' }).click()
  const library = page.getByRole('complementary', { name: 'Library beside the chat' })
  await library.getByText('No files from this chat').click()
  await page.keyboard.type('a')
  await library.getByRole('button', { name: 'Close' }).click()
  await expect(chat.getByRole('textbox', { name: 'Message' })).toHaveValue('')
  await expect(approve(page)).toBeEnabled()
})
