import { expect, type Page } from '@playwright/test'
import { signIn } from './support/accounts.ts'
import { test } from './support/application.ts'
import { dismiss } from './support/dismiss.ts'
import { publishAll } from './support/publish-all.ts'

const open = (page: Page, address: string) =>
  page.evaluate(`location.hash = ${JSON.stringify(`#${address}`)}`)

const ads = (page: Page) => page.getByRole('table', { name: 'Ads', exact: true })

/** Sends pictures or videos of the Library to an ad set and publishes them there. */
async function publish(page: Page, count: number, adSet: RegExp) {
  await open(page, '/library')
  await page.getByRole('button', { name: 'Select' }).click()
  const ticks = page.getByRole('main').getByRole('checkbox')
  for (let at = 0; at < count; at += 1) await ticks.nth(at).click()
  await page.getByRole('button', { name: 'Upload to a campaign' }).click()
  await page.getByRole('radio', { name: adSet }).click()
  await page.getByRole('button', { name: new RegExp(`^Add ${count}`) }).click()
  await publishAll(page)
  await expect(page.getByText(`${count} ads published (paused).`)).toBeVisible()
}

test('published ads are turned on, spend, are paused, copied and deleted', async ({
  page,
  application,
}) => {
  await signIn(page)
  await publish(page, 2, /Gift buyers/)

  await application.control('meta/refuse', { next: 'turn-on', reason: 'Meta still looks at it' })
  const published = page.getByRole('region', { name: 'Just published' })
  await published.getByRole('button', { name: 'Turn on all' }).click()
  const question = page.getByRole('dialog')
  await expect(question).toContainText('Audience: 30 to 65, United States and Canada.')
  await question.getByRole('button', { name: 'Turn on 2' }).click()
  await expect(page.getByText(/could not be turned on · Meta still looks at it/)).toBeVisible()
  await expect(published.getByRole('switch', { checked: true })).toHaveCount(1)

  // Only the last of many quick presses counts.
  const off = published.getByRole('switch', { checked: false })
  const name = (await off.getAttribute('aria-label')) ?? ''
  const second = published.getByRole('switch', { name })
  for (let press = 0; press < 5; press += 1) await second.click()
  await expect(page.getByText('Meta applies it within minutes').first()).toBeVisible()
  await expect(published.getByText('All 2 are on.')).toBeVisible()

  await application.control('time', { hours: 3 })
  await page.reload()
  const row = ads(page)
    .getByRole('row')
    .filter({ has: page.getByRole('switch', { name }) })
  await expect(row).not.toContainText('$0.00')
  await row.getByRole('switch').click()
  await page.getByRole('dialog').getByRole('button', { name: 'Pause' }).click()
  await expect(row.getByRole('switch', { checked: false })).toBeVisible()
  await expect(published.getByRole('switch', { name, checked: false })).toBeVisible()
  await expect(published.getByRole('button', { name: 'Turn on all' })).toBeHidden()

  await row.getByRole('button', { name: /^More for/ }).click()
  await page.getByRole('menuitem', { name: 'Copy to another ad set' }).click()
  await page.getByRole('dialog').getByRole('combobox').click()
  await page.keyboard.type('home lovers')
  await page.keyboard.press('Enter')
  await page.getByRole('button', { name: 'Copy ad' }).click()
  const copy = ads(page).getByRole('row', { name: /- Copy/ })
  await expect(copy.getByRole('img', { includeHidden: true }).first()).toBeAttached()

  await copy.getByRole('checkbox').click()
  await ads(page)
    .getByRole('row')
    .filter({ has: page.getByRole('switch', { checked: true }) })
    .first()
    .getByRole('checkbox')
    .click()
  const remove = page.getByRole('toolbar').getByRole('button', { name: 'Delete' })
  await remove.click()
  await page.getByRole('alertdialog').getByRole('button', { name: 'Delete 2 ads' }).click()
  await expect(page.getByText('Still running, pause it first')).toBeVisible()
  await remove.click()
  await page.getByRole('alertdialog').getByRole('button', { name: 'Delete ad' }).click()
  await expect(copy).toHaveCount(0)

  await open(page, '/campaigns/activity')
  await expect(page.getByRole('main').getByText('You paused')).toBeVisible()
})

test('a campaign waits for its approval, its budget changes and changes back, and it joins a group', async ({
  page,
  application,
}) => {
  await application.control('tickets/pace', { times: 0.01 })
  await signIn(page)
  await page.evaluate(
    `plivan.request('/api/approvals', { method: 'PATCH', body: { campaignNeedsApproval: true } })`,
  )
  await open(page, '/campaigns/new')
  const dialog = page.getByRole('dialog', { name: /^New (campaign|group|ad set)$/ })
  async function choose(product: string) {
    await dialog.getByRole('combobox').click()
    await page.keyboard.type(product)
    await page.keyboard.press('Enter')
  }
  await choose('hearth')
  await dialog.getByRole('textbox', { name: 'Budget' }).fill('12.50')
  await expect(dialog).toContainText('$88 a week')
  await page.keyboard.press('Enter')
  await page.getByRole('button', { name: 'Approve and go on' }).click()
  const budget = page.getByRole('button', { name: /^Daily budget of Hearth candle/ })
  await expect(budget).toHaveText('$12.50')

  await page.getByRole('button', { name: 'New campaign' }).click()
  await choose('hearth')
  await expect(dialog).toContainText('There is a campaign called “Hearth candle” already.')
  await dismiss(dialog)

  await budget.click()
  await page.keyboard.type('20')
  await page.keyboard.press('Enter')
  await expect(budget).toHaveText('$20')
  await page.getByRole('button', { name: 'Undo' }).click()
  await expect(budget).toHaveText('$12.50')

  await page.getByRole('button', { name: 'New group' }).click()
  await dialog.getByRole('textbox', { name: 'Name' }).fill('Candles')
  await dialog.getByRole('checkbox', { name: 'Pick Hearth candle' }).click()
  await dialog.getByRole('button', { name: 'Create group' }).click()
  const trail = page.getByRole('navigation', { name: 'Breadcrumb' })
  await expect(trail).toContainText('Candles')
  await page.getByRole('link', { name: 'Hearth candle' }).click()
  await page.getByRole('button', { name: 'New ad set' }).click()
  await dialog.getByRole('textbox', { name: 'Name' }).fill('Gift hunters')
  await page.keyboard.press('Enter')
  await expect(trail).toContainText('Gift hunters')
})

test('a budget that ad sets share is approved with one press', async ({ page }) => {
  await signIn(page)
  await page.evaluate(
    `plivan.request('/api/approvals', { method: 'PATCH', body: { budgetNeedsApproval: true } })`,
  )
  await open(page, '/campaigns')
  const budget = page.getByRole('button', { name: /^Daily budget of Candles for evenings/ })
  await budget.click()
  await page.keyboard.type('77')
  await page.keyboard.press('Enter')
  await page.getByRole('button', { name: 'Approve and go on' }).click()
  await expect(budget).toHaveText('$77')
  await expect(page.getByRole('button', { name: 'Approve and go on' })).toBeHidden()
})
