import { expect, type Page } from '@playwright/test'
import { logIn, PAYING, signIn, workPanel } from './support/accounts.ts'
import { test } from './support/application.ts'

async function openEditor(page: Page, title: string) {
  await signIn(page)
  await page.getByTestId('nav-library').click()
  const tile = page.locator('[data-slot=media-tile]').filter({ hasText: title }).first()
  await tile.hover()
  await tile.getByRole('button', { name: /^More for/ }).click()
  await page.getByRole('menuitem', { name: 'Open editor' }).click()
  // Behind the editor, the work in progress cannot be reached and covers nothing.
  await page.removeLocatorHandler(workPanel(page))
  const look = page.getByRole('button', { name: 'Put “Big word” on the video' })
  await page.getByRole('button', { name: 'Add', exact: true }).click()
  await expect(look).toBeEnabled()
  // A double click adds the look only once.
  await look.dblclick()
  await expect(page.getByRole('button', { name: /^Big word, / })).toHaveCount(1)
}

test('a video gets a text, a cut and another shape, and is saved beside the old one', async ({
  page,
}) => {
  await openEditor(page, 'Speckle mug')
  await page.getByRole('textbox', { name: 'Offer' }).fill('Half price')
  await expect(page.getByRole('status').getByText('Changes not saved yet')).toBeVisible()

  const frame = page.getByRole('img', { name: 'Big word, selected' })
  const place = async () => (await frame.boundingBox()) ?? { x: 0, y: 0, width: 0, height: 0 }
  const before = await place()
  await page.mouse.move(before.x + before.width / 2, before.y + before.height / 2)
  await page.mouse.down()
  await page.mouse.move(before.x + before.width / 2, before.y + before.height / 2 + 90, {
    steps: 4,
  })
  await page.mouse.up()
  const dragged = await place()
  expect(dragged.y - before.y).toBeGreaterThan(60)
  await page.keyboard.press('Control+z')
  await expect.poll(async () => (await place()).y).toBeCloseTo(before.y, 0)
  await page.keyboard.press('Control+Shift+z')
  await expect.poll(async () => (await place()).y).toBeCloseTo(dragged.y, 0)

  await page.getByRole('button', { name: /, part 1 of 1,/ }).click()
  const tools = page.getByRole('toolbar', { name: 'Editing' })
  await tools.getByRole('button', { name: 'Split' }).click()
  const parts = page.getByRole('button', { name: /, part \d of 2,/ })
  await expect(parts).toHaveCount(2)
  await parts.first().click()
  // The part that was moved keeps the focus, so that the next key moves it further.
  await page.keyboard.press('Alt+ArrowRight')
  await expect(parts.last()).toBeFocused()
  await tools.getByRole('button', { name: 'Delete' }).click()
  await expect(page.getByRole('button', { name: /, part 1 of 1,/ })).toBeVisible()

  await page.getByRole('button', { name: 'Crop', exact: true }).click()
  await page.getByRole('radio', { name: /9:16/ }).focus()
  await page.keyboard.press('ArrowDown', { delay: 200 })
  await expect(page.getByRole('radio', { name: /4:5/ })).toBeChecked()
  await page.keyboard.press('Enter')
  await expect(page.getByRole('button', { name: 'Done' })).toBeHidden()

  const address = page.url()
  await page.getByRole('button', { name: 'Save as new video' }).click()
  await page.getByRole('textbox', { name: 'Name' }).fill('Mug at half price')
  await page.getByRole('button', { name: 'Save video' }).click()
  await expect(tools).toBeHidden()
  await expect(
    page.locator('[data-slot=media-tile]').filter({ hasText: 'Mug at half price' }),
  ).toBeInViewport()

  // The old video opens unchanged, without the edits that were saved as a new one.
  await expect(page.getByRole('dialog')).toHaveCount(0)
  await page.goto(address)
  await expect(page.getByRole('button', { name: /, part 1 of 1, 8\.8 seconds/ })).toBeVisible()
  await expect(page.getByRole('heading', { name: 'Nothing selected' })).toBeVisible()
})

test('nobody leaves the editor with unsaved changes without being asked', async ({ page }) => {
  await openEditor(page, 'Speckle mug')
  const tools = page.getByRole('toolbar', { name: 'Editing' })
  const question = page.getByRole('alertdialog', { name: 'Leave without saving?' })

  await page.evaluate('history.back()')
  await question.getByRole('button', { name: 'Keep editing' }).click()
  await expect(question).toBeHidden()
  await expect(tools).toBeVisible()

  // Placeholder words must not be published.
  await page.getByRole('button', { name: 'Save as new video' }).click()
  await expect(page.getByText('“Your offer” waits for your own words')).toBeVisible()
  await page.getByRole('textbox', { name: 'Offer' }).fill('Half price')
  // Cancelling the dialog leads back to the editor, with all changes.
  await page.getByRole('button', { name: 'Save as new video' }).click()
  const saving = page.getByRole('dialog', { name: 'Save as a new video' })
  await saving.getByRole('button', { name: 'Cancel' }).click()
  await expect(saving).toBeHidden()

  await page.getByRole('button', { name: 'Close the editor' }).click()
  await question.getByRole('button', { name: 'Leave' }).click()
  await expect(tools).toBeHidden()
  // An editor that was left does not ask again.
  await page.getByTestId('nav-home').click()
  await page.goBack()
  await expect(page.getByRole('heading', { name: 'Library' })).toBeVisible()
  await expect(tools).toBeHidden()
})

test('a save that is under way during a reload makes only one video', async ({
  page,
  application,
}) => {
  await openEditor(page, 'Speckle mug')
  await page.getByRole('textbox', { name: 'Offer' }).fill('Half price')
  await page.getByRole('button', { name: 'Crop', exact: true }).click()
  await page.getByRole('radio', { name: /9:16/ }).focus()
  await page.keyboard.press('ArrowDown', { delay: 200 })
  await page.keyboard.press('Enter')
  const route = 'POST /api/library/assets/:id/text-versions'
  await application.control('fault', { route, kind: 'hang', times: 1 })
  const save = page.getByRole('button', { name: 'Save as new video' })
  await save.click()
  await page.getByRole('textbox', { name: 'Name' }).fill('Mug at half price')
  await page.getByRole('button', { name: 'Save video' }).click()
  const made = page.locator('[data-slot=media-tile]').filter({ hasText: 'Mug at half price' })
  await expect(made).toHaveCount(1)

  await page.reload()
  await expect(made).toBeInViewport()
  await expect(save).toBeHidden()
  await expect(made).toHaveCount(1)
})

test('the same text is still there after a new sign-in or a reload', async ({
  page,
  application,
}) => {
  await openEditor(page, 'Speckle mug')
  await page.getByRole('textbox', { name: 'Offer' }).fill('Half price')
  await application.control('session/end', { email: PAYING.email })
  await logIn(page)
  const unsaved = page.getByRole('status').getByText('Changes not saved yet')
  await expect(unsaved).toBeVisible()
  await page.reload()
  await expect(unsaved).toBeVisible()
  await page.getByRole('button', { name: /^Big word, / }).click()
  await expect(page.getByRole('textbox', { name: 'Offer' })).toHaveValue('Half price')

  await page.getByRole('button', { name: 'Undo' }).click()
  await expect(page.getByRole('heading', { name: 'Nothing selected' })).toBeVisible()
})
