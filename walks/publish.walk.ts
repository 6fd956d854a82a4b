import { expect, type Page } from '@playwright/test'
import { signIn } from './support/accounts.ts'
import { test } from './support/application.ts'
import { signInByCode } from './support/mail.ts'

const open = (page: Page, address: string) =>
  page.evaluate(`location.hash = ${JSON.stringify(`#${address}`)}`)

/** Ticks creatives of the Library and sends them to an ad set. */
async function sendTo(page: Page, adSet: string, names: string[]) {
  await open(page, '/library?status=ready')
  await page.getByRole('button', { name: 'Select' }).click()
  for (const name of names) {
    await page
      .getByRole('checkbox', { name: `Pick ${name}`, exact: true })
      .first()
      .click()
  }
  await page.getByRole('toolbar').getByRole('button', { name: 'Upload to a campaign' }).click()
  await page.getByRole('radio', { name: adSet }).click()
  await page.keyboard.press('Enter')
  await expect(page.getByRole('heading', { name: 'Ready to publish' })).toBeVisible()
  await expect(page.getByPlaceholder('Writing…')).toHaveCount(0)
}

/** The cards of the ads that are not published yet. */
const cards = (page: Page) => page.locator('[data-row]')
const published = (page: Page) => page.getByRole('region', { name: 'Just published' })
const publishAll = (page: Page) => page.getByRole('button', { name: 'Publish all' })

/** How many ads with this name there are at Meta. */
const adsNamed = (page: Page, name: string) =>
  page.evaluate<number>(`
    plivan.request('/api/meta/campaigns?range=today&attribution=click_7d')
      .then(({ body }) => body.ads.filter((ad) => ad.name === ${JSON.stringify(name)}).length)`)

test('creatives go from the Library to an ad set and become ads, each of them once', async ({
  page,
}) => {
  await signIn(page)
  await sendTo(page, 'Gift buyers', ['Clean.'])
  await sendTo(page, 'Gift buyers', ['Clean.', 'Clean, mostly', 'Breathe in, breathe out'])
  await expect(
    page.getByText(
      '2 creatives are on the publish list of Gift buyers · 1 was already on it, not added again',
    ),
  ).toBeVisible()
  await expect(cards(page)).toHaveCount(3)

  const first = cards(page).first()
  const field = (name: string) => first.getByRole('textbox', { name, exact: true })
  await field('Link').fill('https://fernandember.shop/mugs')
  await first.getByRole('button', { name: /^Use fernandember\.example/ }).click()
  await expect(field('Link')).toHaveValue(/^https:\/\/fernandember\.example/)

  await field('Name').fill('The loud one')
  await field('Text').fill('A miracle for your table')
  await publishAll(page).dblclick()
  await expect(published(page).getByRole('status')).toHaveText(
    '2 ads published (paused). Turn them on below, or all at once. 1 could not be published.',
  )
  await expect(cards(page)).toHaveCount(1)
  const refused = published(page).getByRole('row', { name: /The loud one/ })
  await expect(refused).toContainText('Meta allows no ad that says “miracle”')

  await field('Text').fill('A quiet one for your table')
  await refused.getByRole('button', { name: 'Try again' }).dblclick()
  await expect(cards(page)).toHaveCount(0)
  await expect(published(page).getByRole('status')).toContainText('3 ads published')
  expect(await adsNamed(page, 'The loud one')).toBe(1)
})

const setApproval = (page: Page, publishNeedsApproval: boolean) =>
  page.evaluate(`plivan.request('/api/approvals', {
    method: 'PATCH', body: ${JSON.stringify({ publishNeedsApproval })} })`)

test('an owner approves what a member may not publish, and a closed window loses nothing', async ({
  page,
  application,
}) => {
  await signIn(page)
  await setApproval(page, true)
  await signInByCode(page, application, 'nils@mail.example')
  await sendTo(page, 'Tea people', ['Clean.', 'Clean, mostly'])
  const name = await cards(page).first().getByRole('textbox', { name: 'Name' }).inputValue()
  await publishAll(page).click()
  // Waits for the notice, which covers all ads. The list below names the first ad while the next is
  // still being sent.
  const notice = page.getByRole('status').filter({ hasText: 'needs an approval from one of' })
  await expect(notice).toBeVisible()
  await expect(page.getByRole('button', { name: 'Approve and publish' })).toBeHidden()
  await expect(cards(page)).toHaveCount(2)
  const address = await page.evaluate<string>('location.hash')

  await signIn(page)
  await open(page, address.slice(1))
  await publishAll(page).click()
  await page.getByRole('button', { name: 'Approve and publish' }).click()
  await expect(cards(page)).toHaveCount(0)
  expect(await adsNamed(page, name)).toBe(1)

  await setApproval(page, false)
  await sendTo(page, 'Tea people', ['Soap trio, just as it is', 'Breathe in, breathe out'])
  const names = await cards(page)
    .getByRole('textbox', { name: 'Name' })
    .evaluateAll((fields) => fields.map((field) => Reflect.get(field, 'value')))
  const slow = { route: 'POST /api/meta/ads', kind: 'slow', ms: 3000, times: 1 }
  await application.control('fault', slow)
  await publishAll(page).click()
  await expect(page.getByText('Publishing 2')).toBeVisible()
  const again = await application.restart()
  await signIn(again)
  await open(again, address.slice(1))
  await expect(again.getByRole('heading', { name: 'Just published' })).toBeVisible()
  await expect(again.getByText('Being published')).toBeHidden({ timeout: 40_000 })
  for (const made of names) {
    const waiting = cards(again).filter({ has: again.locator(`[value="${made}"]`) })
    // An ad that was found at Meta leaves the list a moment later.
    await expect.poll(async () => (await adsNamed(again, made)) + (await waiting.count())).toBe(1)
  }
})
