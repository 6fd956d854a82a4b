import { expect, type Page } from '@playwright/test'
import { PAYING, signIn } from './support/accounts.ts'
import { type Application, test } from './support/application.ts'

async function openAsCompany(page: Page, application: Application) {
  await application.control('standing', { email: PAYING.email, platform: 'enterprise' })
  await signIn(page)
  await expect(card(page, 'To do', PAUSE)).toBeVisible()
}

const PAUSE = 'Pause the 2 ads that lose money'
const TURN_ON = 'Turn 2 ads back on'

const column = (page: Page, name: string) => page.getByRole('region', { name, exact: true })
const card = (page: Page, where: string, title: string) =>
  column(page, where).getByRole('article', { name: title })
const press = (page: Page, title: string, button: string) =>
  page.getByRole('article', { name: title }).getByRole('button', { name: button }).click()

const open = (page: Page, address: string) =>
  page.evaluate(`location.hash = ${JSON.stringify(`#${address}`)}`)

test('a press pauses the ads that lose money, and an undo turns them on again', async ({
  page,
  application,
}) => {
  await openAsCompany(page, application)
  await expect(column(page, 'To do').getByRole('article')).toHaveCount(3)
  await page.getByRole('button', { name: 'Hide', exact: true }).click()
  await page.getByRole('button', { name: 'See suggestions' }).click()
  await expect(card(page, 'To do', PAUSE)).toBeInViewport({ ratio: 1 })
  await card(page, 'To do', PAUSE).getByRole('button', { name: 'Pause both' }).dblclick()
  await expect(card(page, 'Done', PAUSE)).toBeVisible()

  await open(page, '/campaigns/activity')
  await expect(page.getByText('Put the phone away').first()).toBeVisible()
  await open(page, '/')
  await card(page, 'Done', PAUSE).getByRole('button', { name: 'Undo' }).click()
  await expect(card(page, 'To do', PAUSE)).toBeVisible()
  await expect(page.getByText('1 undone')).toBeVisible()

  // A suggestion that is postponed just before the page closes does not return early.
  await press(page, TURN_ON, 'Tomorrow')
  await open(page, '/campaigns')
  await open(page, '/')
  await expect(page.getByText('1 is back tomorrow')).toBeVisible()
  await expect(page.getByText(TURN_ON)).toHaveCount(0)
})

test('within its limits the application pauses losers, and asks before it spends more', async ({
  page,
  application,
}) => {
  await openAsCompany(page, application)
  await page.getByRole('button', { name: 'Autonomy · suggest only' }).click()
  const ads = page.getByTestId('home-autonomy-campaigns')
  await ads.getByRole('radio', { name: 'Act with limits' }).click()
  await expect(ads).toContainText('Existing creatives, up to $10 a day')
  await page.getByRole('button', { name: 'Save' }).click()

  await expect(card(page, 'Done', PAUSE)).toBeVisible()
  await expect(page.getByText('Within your limit · Meta applies it within minutes')).toBeVisible()
  await press(page, TURN_ON, 'Details')
  const dialog = page.getByRole('dialog', { name: TURN_ON })
  await expect(dialog).toContainText('Runs on $30 a day, above the $10 a day of your limit')
  await dialog.getByRole('button', { name: 'Not now' }).click()

  // A change that was undone is not made automatically again.
  await press(page, PAUSE, 'Undo')
  await expect(card(page, 'To do', PAUSE)).toBeVisible()
  await page.reload()
  await expect(card(page, 'To do', PAUSE)).toBeVisible()
  await expect(page.getByText('0 today, 1 undone')).toBeVisible()
})

test('a change that Meta interrupts halfway waits, and one click completes it', async ({
  page,
  application,
}) => {
  await openAsCompany(page, application)
  await application.control('meta/refuse', { next: 'pause', after: 1, reason: 'Meta is busy' })
  await press(page, PAUSE, 'Pause both')
  await expect(page.getByText('Changed Quiet things for loud weeks: 1 of 2')).toBeVisible()
  await expect(card(page, 'Doing', PAUSE)).toContainText('1 of 2 left')
  await press(page, PAUSE, 'Do the last one')
  await expect(card(page, 'Done', PAUSE)).toBeVisible()
})

test('Home says that sales fell, and Data why, whatever it showed before', async ({
  page,
  application,
}) => {
  await openAsCompany(page, application)
  await open(page, '/data')
  await page.getByTitle('Which campaigns the numbers cover').click()
  await page.getByRole('menuitemradio', { name: 'Gift boxes' }).click()
  await open(page, '/')
  await page.getByRole('radio', { name: 'Yesterday' }).click()
  const row = page.getByRole('listitem').filter({ hasText: 'Sales fell' })
  const [, share = '', before = '', now = ''] =
    /fell (\d+%) · (\S+) → (\S+) vs/.exec((await row.textContent()) ?? '') ?? []
  await row.getByRole('link', { name: 'See why' }).click()
  const answer = page.getByText(`Your ads brought in ${now}`)
  await expect(answer).toContainText(`${share} less than the ${before} on`)
  await expect(answer).toContainText('The main reason:')
})

test('while Meta refuses access, Home says so, and a new login brings the numbers back', async ({
  page,
  application,
}) => {
  await openAsCompany(page, application)
  await application.control('meta/end-access', { email: PAYING.email })
  await page.reload()
  await expect(page.getByRole('alert')).toContainText('Your Meta connection expired')
  await expect(page.getByRole('button', { name: 'Reconnect' })).toBeVisible()
  await expect(page.getByText('Connect Meta')).toHaveCount(0)

  await application.control('connections', { email: PAYING.email, meta: true })
  await page.evaluate("dispatchEvent(new Event('focus'))")
  await expect(card(page, 'To do', PAUSE)).toBeVisible()
  await expect(page.getByRole('button', { name: 'Reconnect' })).toHaveCount(0)
})

test('a company that has just begun is led to its first video', async ({ page, application }) => {
  await signIn(page, { ...PAYING, email: 'lena@pineandsalt.example' })
  const start = page.getByRole('region', { name: 'Start here' })
  await expect(start).toContainText('0 of 4 done')
  await start.getByRole('button', { name: 'Add a product', exact: true }).click()
  const dialog = page.getByRole('dialog')
  await dialog.getByLabel('Name').fill('Sea salt')
  await dialog.getByRole('combobox', { name: 'Industry' }).click()
  await page.getByRole('option').first().click()
  await dialog.getByRole('button', { name: 'Add product' }).click()
  await expect(dialog).toBeHidden()
  await expect(start).toContainText('1 of 4 done')
  await application.control('tickets/state', {
    email: 'lena@pineandsalt.example',
    state: 'done',
    request: 'A video of the sea salt',
  })
  await expect(page.getByRole('heading', { name: 'Your ads' })).toBeVisible()
  await expect(start).toBeHidden()
})
