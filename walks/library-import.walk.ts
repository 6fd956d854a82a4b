import { readFileSync } from 'node:fs'
import { expect, type Page } from '@playwright/test'
import { signIn } from './support/accounts.ts'
import { test } from './support/application.ts'

const FILM = 'packages/plivan-service/media/videos/amber-and-cedar-october.mp4'

const credits = (page: Page) => page.getByTestId('credits-button')

test('imported files reach the Library while another page is open, where a video starts the next ad', async ({
  page,
  application,
}) => {
  await signIn(page)
  await page.getByTestId('nav-library').click()
  await page.getByRole('button', { name: 'Import' }).click()
  const window = page.getByRole('dialog', { name: 'Import your own' })
  await window.getByRole('button', { name: 'Choose a product' }).click()
  await page.getByRole('button', { name: /^Speckle mug/ }).dblclick()
  await expect(window.getByText('For Speckle mug')).toBeVisible()

  const route = 'POST /api/uploads/:id/library'
  await application.control('fault', { route, kind: 'slow', ms: 4000, times: 1 })
  await window.locator('input[type=file]').setInputFiles([
    { name: 'First_cup.mp4', mimeType: 'video/mp4', buffer: readFileSync(FILM) },
    { name: 'prices.pdf', mimeType: 'application/pdf', buffer: Buffer.from('x') },
    { name: 'letter.png', mimeType: 'image/png', buffer: Buffer.from('Dear shop') },
    { name: 'nothing.png', mimeType: 'image/png', buffer: Buffer.alloc(0) },
  ])
  await expect(window.getByRole('alert')).toHaveText([/Use JPG/, /Use JPG/, 'This file is empty'])
  await window.getByRole('button', { name: 'Close' }).first().click()
  await page.getByTestId('nav-home').click()
  await page.getByTestId('nav-library').click()
  const cup = page.locator('[data-slot=media-tile]').filter({ hasText: 'First cup' })
  await expect(cup).toContainText('Speckle mug')

  await cup.hover()
  await page.getByRole('button', { name: 'More for First cup' }).click()
  await expect(page.getByRole('menuitem', { name: 'Copy link' })).toBeVisible()
  // Only a video that was made here can be followed.
  await expect(page.getByRole('menuitem', { name: 'Recreate' })).toBeHidden()
  await page.keyboard.press('Escape')
  await page.getByPlaceholder('Search', { exact: true }).fill('Grows on you')
  await page.locator('[data-slot=media-tile]').filter({ hasText: 'Grows on you' }).hover()
  await page.getByRole('button', { name: 'More for Grows on you' }).click()
  await page.getByRole('menuitem', { name: 'Recreate' }).click()
  const again = page.getByRole('dialog', { name: 'For another product' })
  await again.getByRole('button', { name: 'Stone teapot' }).click()
  await again.getByRole('button', { name: 'More', exact: true }).click()
  // A film of nine seconds costs 135 credits.
  await again.getByRole('button', { name: '270 credits Make 2 videos' }).dblclick()
  await expect(again).toBeHidden()
  await expect(credits(page)).toHaveText(/4,190/)
})

test('a file of the chat is dragged into the message box', async ({ page, application }) => {
  await signIn(page)
  await application.control('tickets/state', { title: 'Cups', state: 'results' })
  await page.getByTestId('nav-tasks').click()
  await page.getByRole('link', { name: 'Cups' }).first().click()
  const chat = page.getByRole('dialog', { name: 'Cups' })
  await chat.getByRole('button', { name: 'Library', exact: true }).click()
  const library = page.getByRole('complementary', { name: 'Library beside the chat' })
  const tile = library.getByRole('button', { name: /^Open / }).first()
  const name = (await tile.getAttribute('title'))?.replace('Open ', '') ?? ''
  await tile.dragTo(chat.locator('[data-slot=followup-composer]'))
  await expect(chat.getByRole('button', { name: `Remove ${name}` })).toBeVisible()

  await library.getByRole('radio', { name: 'Whole Library' }).click()
  await library.getByRole('button', { name: /^Archived/ }).click()
  await expect(library.getByText('2 files of archived chats in your Library')).toBeVisible()
  await expect(library.getByRole('button', { name: /^Open / })).toHaveCount(2)
})
