import { expect } from '@playwright/test'
import { signIn } from './support/accounts.ts'
import { test } from './support/application.ts'

test.use({ films: true })
// Rendering a film takes about as long as playing it, and several times that on a busy machine.
test.slow()

test('a text that could not be drawn is drawn on request, and plays with its video', async ({
  page,
  application,
}) => {
  // Finishes the films that were queued at the start, which would otherwise be rendered first.
  await application.control('library/text', { status: 'ready' })
  await signIn(page)
  await page.getByTestId('nav-library').click()
  // The page renders only the tiles near its visible part.
  const tile = page.getByRole('button', { name: 'Preview Phone away, with the price in full size' })
  await page
    .getByRole('button', { name: /^Preview / })
    .first()
    .hover()
  await expect(async () => {
    await page.mouse.wheel(0, 300)
    await expect(tile).toBeVisible({ timeout: 500 })
  }).toPass()
  await tile.click()
  const view = page.getByRole('dialog')
  await view.getByRole('button', { name: 'Try again' }).click()
  await expect(view.getByRole('button', { name: 'Try again' })).toBeHidden()

  await expect(view.getByText('Ready with text')).toBeVisible({ timeout: 300_000 })
  await expect(view.getByText('1080 × 1920', { exact: true })).toBeVisible()

  await page.keyboard.press('Space')
  const times = () =>
    page.evaluate<number[]>(
      `Array.from(document.querySelectorAll('[role=dialog] video'), (video) => video.currentTime)`,
    )
  await expect.poll(async () => Math.min(...(await times()))).toBeGreaterThan(1)
  const [drawn = 0, original = 0] = await times()
  expect(Math.abs(drawn - original)).toBeLessThan(0.5)
})
