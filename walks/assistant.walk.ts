import { expect, type Page } from '@playwright/test'
import { rail, signIn } from './support/accounts.ts'
import { test } from './support/application.ts'

const dock = (page: Page) => page.getByTestId('assistant-dock')
const lastCard = (page: Page) => dock(page).getByTestId('assistant-card').last()

async function openAssistant(page: Page) {
  await page.getByRole('button', { name: 'Assistant', exact: true }).click()
  // Does not check the focus, which may be lost when the work in progress folds away.
  await expect(field(page)).toBeVisible()
}

const field = (page: Page) => dock(page).getByLabel('Ask, or type / for a command')

async function ask(page: Page, message: string) {
  await field(page).fill(message)
  await page.keyboard.press('Enter')
}

test('a budget is lowered from the assistant, and the page beside it follows', async ({ page }) => {
  await signIn(page)
  await rail(page).getByRole('link', { name: 'Campaigns' }).click()
  const row = page.getByRole('main').getByRole('row').filter({ hasText: 'Gift boxes' })
  await expect(row).toContainText('$44')
  await openAssistant(page)
  await expect(field(page)).toBeFocused()

  await ask(page, 'Give Gift boxes $10 more a day')
  await expect(dock(page).getByText('What should it spend a day?')).toBeVisible()
  await ask(page, '54')
  await expect(lastCard(page)).toContainText('$54 a day')
  await ask(page, 'Lower the budget of Gift boxes by 20%')
  await expect(lastCard(page)).toContainText('$44 a day')
  await expect(lastCard(page)).toContainText('$35.20 a day')
  await lastCard(page).getByRole('button', { name: 'Apply' }).dblclick()
  await expect(lastCard(page).getByRole('status')).toContainText('$35.20 a day')
  await expect(row).toContainText('$35.20')
  await expect(dock(page).getByText('Done. Meta needs')).toHaveCount(1)
})

test('a follow-up is about the same video, and goes to the team when there is no answer', async ({
  page,
}) => {
  await signIn(page)
  await openAssistant(page)
  const renders = dock(page).getByTestId('assistant-render')
  const openRenders = () =>
    dock(page).getByRole('button', { name: 'Add a video or picture' }).click()
  await openRenders()
  await expect(renders.first()).toBeVisible()
  const names = await renders.evaluateAll((all) => all.map((one) => one.getAttribute('title')))
  const other = names.find((name) => name !== names[0])
  await renders.first().click()
  await ask(page, `Put ${other} into Gift boxes`)
  await expect(dock(page).getByText(`“${names[0]}” or “${other}”`)).toBeVisible()
  await ask(page, 'Put my newest video into Gift boxes')
  await lastCard(page).getByRole('button', { name: 'Upload' }).click()
  await expect(lastCard(page).getByRole('status')).toContainText('is published into')

  await openRenders()
  await renders.first().click()
  await ask(page, 'busy')
  const again = dock(page).getByRole('button', { name: 'busy', exact: true })
  await again.dblclick()
  await expect(again).toHaveCount(2)

  await ask(page, 'nothing')
  const card = dock(page).getByRole('region', { name: 'Write to our team' })
  await card.getByRole('button', { name: 'Write to them' }).click()
  await card.getByLabel('Your message').fill('Nothing came back. Why?')
  await card.getByRole('button', { name: 'Send' }).click()
  await card.getByRole('button', { name: 'View' }).click()
  const help = page.getByRole('dialog', { name: 'Help' })
  await expect(help.getByText('Nothing came back. Why?').last()).toBeVisible()
  await expect(help.getByText('From the assistant')).toBeVisible()
})

test('a question can become a chat, and a conversation continues after a restart', async ({
  page,
  application,
}) => {
  await signIn(page)
  await openAssistant(page)
  await ask(page, 'How many credits do I have left?')
  await expect(lastCard(page)).toContainText('Left')
  await dock(page).getByRole('button', { name: 'Make it a chat' }).dblclick()
  const made = dock(page).getByText(/Chat \d+ made/)
  await expect(made).toBeVisible()
  const line = (await made.textContent()) ?? ''

  await dock(page).getByRole('button', { name: 'New conversation' }).click()
  await ask(page, 'slow')
  await dock(page).getByRole('button', { name: 'New conversation' }).click()
  await expect(dock(page).getByText('What can I do, Mara?')).toBeVisible()

  const next = await application.restart()
  await signIn(next)
  await openAssistant(next)
  await dock(next).getByRole('button', { name: 'Recent conversations' }).click()
  const recent = next.getByRole('dialog', { name: 'Recent conversations' })
  await recent.getByRole('button', { name: 'How many credits do I have left?' }).click()
  await expect(dock(next).getByText(line)).toBeVisible()
  await expect(field(next)).toBeFocused()
  await expect(dock(next).getByText('That took a while')).toHaveCount(0)
  await dock(next).getByRole('link', { name: 'Open' }).click()
  await expect(
    next.getByRole('main').getByText('How many credits do I have left?').first(),
  ).toBeVisible()
})
