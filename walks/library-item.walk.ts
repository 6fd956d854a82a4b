import { readdir } from 'node:fs/promises'
import { join } from 'node:path'
import { expect, type Page } from '@playwright/test'
import { signIn } from './support/accounts.ts'
import { test } from './support/application.ts'
import { settled } from './support/settled.ts'

async function openLibrary(page: Page) {
  await signIn(page)
  await page.getByTestId('nav-library').click()
  await expect(tile(page, '').first()).toBeVisible()
}

const tile = (page: Page, name: string) =>
  page.locator('[data-slot=media-tile]').filter({ hasText: name })

const search = (page: Page, words: string) =>
  page.getByPlaceholder('Search', { exact: true }).fill(words)

const open = (page: Page, name: string) =>
  page.getByRole('button', { name: `Preview ${name} in full size` })

/** Reads a property of the video in the full-size view. */
const video = (page: Page, field: 'currentTime' | 'paused' | 'muted') =>
  page.evaluate(`document.querySelector('[data-slot=view-stage] video')?.${field}`)

test('a video plays by keyboard, the arrows open the next one, and Escape returns to its tile', async ({
  page,
  application,
}) => {
  // Slows the work down: news would open the work in progress, and folding it away takes the focus.
  await application.control('tickets/pace', { times: 0.01 })
  await openLibrary(page)
  await search(page, 'lamp')
  const opener = open(page, 'Stay up a little')
  await opener.click()
  const view = page.getByRole('dialog')
  await expect(view.getByText('Ready with text')).toBeVisible()
  await expect(view.getByText('Made from “The sun clocks off”')).toBeVisible()

  await page.keyboard.press('Space')
  await expect.poll(() => video(page, 'currentTime')).toBeGreaterThan(0.5)
  await page.keyboard.press('m')
  await expect.poll(() => video(page, 'muted')).toBe(true)
  await page.keyboard.press('Space')
  await expect.poll(() => video(page, 'paused')).toBe(true)

  await page.keyboard.press('ArrowRight')
  await expect(page.getByRole('dialog', { name: 'The sun clocks off' })).toBeVisible()
  await page.keyboard.press('Escape')
  await expect(view).toBeHidden()
  await expect(opener).toBeFocused()
})

test('an older version is used again, and a new name reaches the tile and the chat', async ({
  page,
}) => {
  await openLibrary(page)
  await search(page, 'The sun clocks off')
  await open(page, 'The sun clocks off').click()
  const view = page.getByRole('dialog')
  const version = (number: number) =>
    view.getByRole('button', { name: `Version ${number}`, exact: true })
  await version(1).click()
  await view.getByRole('button', { name: 'Use version 1' }).click()
  await expect(page.getByText('Version 1 is in use now')).toBeVisible()
  await expect(version(1)).toBeFocused()
  await expect(view.getByRole('listitem').filter({ hasText: 'In use' })).toContainText('Version 1')

  await view.getByRole('button', { name: 'The sun clocks off' }).click()
  await expect(view.locator('input:focus')).toBeVisible()
  await page.keyboard.type('A lamp at five')
  await page.keyboard.press('Enter')
  await expect(page.getByRole('dialog', { name: 'A lamp at five' })).toBeVisible()
  await page.keyboard.press('Escape')
  await search(page, 'A lamp at five')
  await expect(tile(page, 'A lamp at five')).toBeVisible()

  await page.getByTestId('nav-tasks').click()
  await page.getByRole('link', { name: /Lamp for the long evenings/ }).click()
  await expect(page.getByText('A lamp at five').first()).toBeVisible()
})

test('all but one file are saved, and the one left out is named', async ({ page, application }) => {
  await openLibrary(page)
  const route = 'GET /api/library/assets/:id/file'
  await application.control('fault', { route, kind: 'refuse', code: 'NOT_FOUND', times: 1 })
  await search(page, 'lamp')
  // The list may still show everything, but the download already follows the search.
  await page.getByRole('button', { name: 'Download all' }).click()
  const window = page.getByRole('dialog')
  const found = Number.parseInt(await window.getByText(/^\d+ files, all/).innerText(), 10)
  await window.getByLabel('Name of the new folder').fill('Lamps')
  await window.getByRole('radio', { name: 'No folders' }).click()
  await window.getByRole('button', { name: 'Save files' }).click()
  await expect(window.getByText('1 file left out')).toBeVisible()
  await expect(window.getByText('Gone from the server')).toBeVisible()
  const saved = await readdir(join(application.saveDir, 'Lamps'))
  expect(saved).toHaveLength(found - 1)
  expect(saved.join()).not.toContain('Soap')
  await window.getByRole('button', { name: 'Close', exact: true }).first().click()

  await search(page, '')
  await expect(tile(page, 'Soap')).not.toHaveCount(0)
  await application.control('fault', { route, kind: 'slow', ms: 4000 })
  await page.getByRole('button', { name: 'Download all' }).click()
  await window.getByRole('button', { name: 'Save files' }).click()
  await expect(window.getByRole('progressbar')).not.toHaveAttribute('aria-valuenow', '0')
  await page.keyboard.press('Escape')
  await expect(window.getByText(/^Stopped after [1-9]/)).toBeVisible()
})

test('waiting videos are reviewed one after another by keyboard', async ({ page, application }) => {
  // Slows the work down: the changed video must not return before the last one is reviewed.
  await application.control('tickets/pace', { times: 0.01 })
  await openLibrary(page)
  await page.getByRole('button', { name: 'Review Put the phone away' }).click()
  const window = page.getByRole('dialog')
  const left = window.getByText(/more after this/)
  await expect(left).toContainText('3')
  await settled(page)
  // The second press comes too soon to count for the next video.
  await page.keyboard.press('a')
  await page.keyboard.press('a')
  await expect(left).toContainText('2')
  await settled(page)
  await expect(left).toContainText('2')

  await page.keyboard.press('c')
  await page.keyboard.type('A warmer')
  await page.keyboard.press('Escape')
  await page.keyboard.press('c')
  await page.keyboard.type(' light')
  await expect(window.getByRole('button', { name: /^Approve/ }).first()).toBeDisabled()
  await page.keyboard.press('Enter')
  await expect(left).toContainText('1')
  await settled(page)
  await page.keyboard.press('a')
  await expect(left).toBeHidden()
  await settled(page)
  await page.keyboard.press('a')
  await expect(window).toBeHidden()
})

test('a note stays with its video when a colleague decides that one meanwhile', async ({
  page,
}) => {
  await openLibrary(page)
  await page.evaluate("location.hash = '#/library/review'")
  const window = page.getByRole('dialog', { name: 'Put the phone away' })
  await expect(window).toBeVisible()
  const note = window.getByRole('textbox', { name: 'What to change' })
  await note.pressSequentially('More')
  // The same member decides on another computer.
  await page.evaluate(`(async () => {
    const { body } = await plivan.request('/api/tickets')
    for (const { id, variants } of body.tickets) {
      const video = variants.find(({ name, step, status }) =>
        name === 'Put the phone away' && step === 'video' && status === 'pending')
      if (video) await plivan.request('/api/tickets/' + id + '/variants/approve', {
        method: 'POST', body: { variantIds: [video.id], step: 'video' } })
    }
  })()`)
  await expect(window.getByText('Decided already')).toBeVisible()
  // Outside the field, "a" would approve what is shown.
  await page.keyboard.type(' air at the table')
  await expect(note).toHaveValue('More air at the table')
  await window.getByRole('button', { name: 'Next video' }).click()
  await expect(page.getByRole('dialog', { name: 'Sunday, served' })).toBeVisible()
})

test('a waiting video is approved on its way to the editor', async ({ page }) => {
  await openLibrary(page)
  await search(page, 'Stay up a little')
  await open(page, 'Stay up a little').click()
  await expect(page.getByRole('dialog', { name: 'Stay up a little' })).toBeVisible()
  // Opens the review as a notice would, whatever is open.
  await page.evaluate("location.hash = '#/library/review'")
  await expect(page.getByRole('dialog', { name: 'Put the phone away' })).toBeVisible()
  await expect(page.getByRole('dialog')).toHaveCount(1)
  await page.getByRole('button', { name: 'Approve and add text' }).click()
  await expect(page.getByRole('button', { name: 'Save as new video' })).toBeVisible()
})
