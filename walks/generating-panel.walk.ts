import { expect, type Page } from '@playwright/test'
import { z } from 'zod'
import { signInAndWatch, workPanel } from './support/accounts.ts'
import { type Application, test } from './support/application.ts'
import { settled } from './support/settled.ts'

/** Creates a chat in the given state. The demo service invents its history up to that point. */
const file = (application: Application, state: string, title: string, more: object = {}) =>
  application.control('tickets/state', { state, title, ...more })

const FiledSchema = z.object({ id: z.string() })

const rowOf = (page: Page, title: string) =>
  workPanel(page).getByTestId('generating-row').filter({ hasText: title })
const pill = (page: Page) => page.getByTestId('generating-pill')
const fold = (page: Page) => workPanel(page).getByRole('button', { name: 'Fold away' }).click()

/** A panel that opened automatically shows only one row. */
const showAll = async (page: Page) => {
  await workPanel(page)
    .getByRole('button', { name: /^Show all/ })
    .click()
  await settled(page)
}

test.beforeEach(async ({ page, application }) => {
  // Slows all work down, so that nothing changes unexpectedly during the walk.
  await application.control('tickets/pace', { times: 0.001 })
  await signInAndWatch(page)
})

test('the panel opens for what needs the operator, and folds at its chat', async ({
  page,
  application,
}) => {
  await fold(page)
  await expect(workPanel(page)).toBeHidden()
  await expect(pill(page)).toBeFocused()
  const before = await pill(page).textContent()
  await file(application, 'frames', 'Frames to see')
  // The panel does not open while the pointer is where it would appear.
  await expect(pill(page)).not.toHaveText(before ?? '')
  await expect(workPanel(page)).toBeHidden()
  await page.mouse.move(10, 400)
  await expect(rowOf(page, 'Frames to see')).toContainText('Key frames to approve')
  await expect(rowOf(page, 'Frames to see')).toBeInViewport({ ratio: 1 })
  const heightOf = async () => (await workPanel(page).boundingBox())?.height ?? 0
  expect(await heightOf()).toBeLessThan(150)
  await showAll(page)
  await expect.poll(heightOf).toBeGreaterThan(400)

  await fold(page)
  // News about a chat that is already waiting does not open the panel again.
  await application.control('tickets/burst', { count: 50 })
  await page.waitForTimeout(1000)
  await expect(workPanel(page)).toBeHidden()

  await page.keyboard.press('Enter')
  await expect(workPanel(page).getByRole('button', { name: 'Fold away' })).toBeFocused()
  // This chat is part of the demo shop.
  await rowOf(page, 'Speckle mug').getByRole('link', { name: 'See frames' }).click()
  const chat = page.getByRole('dialog', { name: 'Speckle mug' })
  await expect(chat).toBeVisible()
  await expect(workPanel(page)).toBeHidden()

  await page.mouse.move(10, 400)
  await file(application, 'frames', 'More frames')
  await expect(workPanel(page)).toBeVisible()
  await chat.getByRole('button', { name: 'Close chat' }).click()
  await expect(chat).toBeHidden()
})

test('three answers given in the row show in the chat', async ({ page, application }) => {
  const step = (id: string, labels: string[]) => ({
    id,
    type: 'options',
    text: `Which ${id}?`,
    options: labels.map((label) => ({ id: label, label })),
    allowFreeText: false,
    multiSelect: false,
    required: false,
  })
  const questions = [
    step('light', ['Candles', 'Daylight']),
    step('sound', ['Music', 'Silence']),
    step('ending', ['The price', 'The logo']),
  ]
  await file(application, 'question', 'Three things to know', { question: { questions } })
  const row = rowOf(page, 'Three things to know')
  await expect(row).toContainText('Question 1 of 3')
  await row.getByRole('button', { name: 'Answer' }).click()
  await settled(page)
  // The second press of a double click must not answer the next question.
  await row.getByRole('button', { name: 'Daylight' }).dblclick()
  await expect(row).toContainText('Question 2 of 3')
  await settled(page)
  await row.getByRole('button', { name: 'Silence' }).focus()
  await page.keyboard.press('Enter')
  await expect(row.getByRole('group', { name: 'Which ending?' })).toBeFocused()
  await settled(page)
  await page.keyboard.press('Tab')
  await page.keyboard.press('Enter')
  await expect(row.getByRole('group')).toBeHidden()

  await page.getByTestId('nav-tasks').click()
  await page.getByRole('link', { name: 'Three things to know' }).last().click()
  const chat = page.getByRole('dialog', { name: 'Three things to know' })
  for (const answer of ['Daylight', 'Silence', 'The price']) {
    await expect(chat.getByText(answer, { exact: true }).first()).toBeVisible()
  }
})

test('pill, bell and panel agree on failures that are tried again or dismissed', async ({
  page,
  application,
}) => {
  const rows = workPanel(page).locator('[data-status=failed]')
  const news = page.getByTestId('notifications-menu').locator('[data-kind=failure]')
  await showAll(page)
  const before = await rows.count()
  const more = async (count: number) => {
    await expect(rows).toHaveCount(before + count)
    await expect(page.getByTestId('generating-pill-failed')).toHaveText(`${before + count} failed`)
    await page.getByTestId('notifications-button').click()
    await expect(news).toHaveCount(before + count)
    await page.keyboard.press('Escape')
  }
  const request = 'Two videos for the Hearth candle and the Speckle mug'
  await file(application, 'service-error', 'Broken in the middle')
  await file(application, 'not-finished', 'Broken in both jobs', { request })
  await more(2)

  await rowOf(page, 'Broken in both jobs').getByRole('button', { name: 'Dismiss' }).dblclick()
  await expect(rowOf(page, 'Broken in both jobs')).toBeHidden()
  await more(1)

  const route = 'POST /api/tickets/:id/execute'
  await application.control('fault', { route, kind: 'refuse', times: 1 })
  const again = rowOf(page, 'Broken in the middle').getByRole('button', { name: 'Try again' })
  await again.click()
  await expect(page.locator('[data-sonner-toast][data-type=error]')).toBeVisible()
  await again.click()
  await expect(rowOf(page, 'Broken in the middle')).toHaveAttribute(
    'data-status',
    /frames|planning/,
  )
  await more(0)
  await expect(page).toHaveURL(/library/)
})

test('the row under the pointer keeps its place while others appear and grow', async ({
  page,
  application,
}) => {
  const ids: unknown[] = []
  for (let made = 1; made <= 20; made += 1) {
    ids.push(FiledSchema.parse(await file(application, 'running', `Run ${made}.`)).id)
  }
  await showAll(page)
  const row = rowOf(page, 'Run 15.')
  await row.hover()
  const place = async () => Math.round((await row.boundingBox())?.y ?? 0)
  const before = await place()
  await file(application, 'plan', 'Has just come')
  await file(application, 'question', 'Run 18.', { ticket: ids[17] })
  await expect(rowOf(page, 'Has just come')).toBeAttached()
  await expect(rowOf(page, 'Run 18.').getByRole('group')).toBeAttached()
  expect(await place()).toBe(before)

  await page.mouse.move(10, 400)
  const first = workPanel(page).getByTestId('generating-row').first()
  await expect(first).toContainText(/Has just come|Run 18/)
})
