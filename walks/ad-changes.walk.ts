import { expect, type Page } from '@playwright/test'
import { PAYING, signIn } from './support/accounts.ts'
import { test } from './support/application.ts'
import { publishAll } from './support/publish-all.ts'

test.beforeEach(({ application }) =>
  application.control('standing', { email: PAYING.email, platform: 'enterprise' }),
)

const open = (page: Page, address: string) =>
  page.evaluate(`location.hash = ${JSON.stringify(`#${address}`)}`)

interface Account {
  campaigns: { id: string; dailyBudget: number | null }[]
  adsets: { id: string; dailyBudget: number | null }[]
  ads: {
    id: string
    name: string
    status: string
    campaignId: string
    adsetId: string
    metrics: { purchases: number }
  }[]
}

/** The account's data from Meta, independent of what the pages show. */
const accountNow = (page: Page): Promise<Account> =>
  page.evaluate(
    `plivan.request('/api/meta/campaigns?range=today&attribution=click_7d').then(({ body }) => body)`,
  )

/** Simulates a colleague's change on another computer. */
const changeElsewhere = (page: Page, path: string, body: object) =>
  page.evaluate(
    `plivan.request('/api/meta/${path}', { method: 'POST', body: ${JSON.stringify(body)} })`,
  )

const card = (page: Page, title: string | RegExp) => page.getByRole('article', { name: title })

test('a budget that a colleague has changed meanwhile stays, and the page says why', async ({
  page,
  application,
}) => {
  await application.control('meta/campaign', { with: 'fading-winner' })
  await signIn(page)
  const lower = card(page, /Lower “.*” to \$999 a day/)
  await lower.getByRole('button', { name: 'Lower to $999' }).click()
  const dialog = page.getByRole('dialog')
  await expect(dialog).toContainText('$1,200 a day')

  const { campaigns, adsets } = await accountNow(page)
  const holder = [...campaigns, ...adsets].find(({ dailyBudget }) => dailyBudget === 1200)
  if (!holder) throw new Error('Nothing has this budget')
  await changeElsewhere(page, 'budget', { id: holder.id, dailyBudget: 300 })
  await dialog.getByRole('button', { name: 'Lower to $999' }).click()
  await expect(page.getByText('Somebody has changed this since')).toBeVisible()
  await expect(dialog).toBeHidden()
  await expect(lower).toHaveCount(0)
  const now = await accountNow(page)
  expect([...now.campaigns, ...now.adsets]).toContainEqual(
    expect.objectContaining({ id: holder.id, dailyBudget: 300 }),
  )
})

test('an ad paused by hand stays paused on Autopilot, which changes the others', async ({
  page,
}) => {
  await signIn(page)
  await card(page, 'Turn 2 ads back on').getByRole('button', { name: 'Details' }).click()
  const names = page.getByRole('dialog').getByRole('rowheader')
  const [mine = '', other = ''] = await names.allInnerTexts()
  await page.getByRole('dialog').getByRole('button', { name: 'Not now' }).click()
  const stands = async (name: string) =>
    (await accountNow(page)).ads.find((ad) => ad.name === name)?.status

  // Turning an ad on again and then pausing it counts as the operator's decision.
  const ad = (await accountNow(page)).ads.find(({ name }) => name === mine)
  await open(page, `/campaigns/all/${ad?.campaignId}/${ad?.adsetId}`)
  const ads = page.getByRole('table', { name: 'Ads', exact: true })
  for (const press of ['Turn on', 'Pause']) {
    await ads.getByRole('row', { name: mine }).getByRole('switch').click()
    await page.getByRole('dialog').getByRole('button', { name: press }).click()
    await expect.poll(() => stands(mine)).toBe(press === 'Pause' ? 'paused' : 'active')
    await expect(ads.getByRole('switch', { disabled: true })).toHaveCount(0)
  }

  // Pausing an ad in Meta's own tool is a decision too, even about the ad that sells best.
  const [seller] = (await accountNow(page)).ads
    .filter(({ status }) => status === 'active')
    .toSorted((a, b) => b.metrics.purchases - a.metrics.purchases)
  await changeElsewhere(page, 'status', { id: seller?.id, status: 'paused' })

  await open(page, '/')
  await page.getByRole('button', { name: /^Autonomy/ }).click()
  await page
    .getByTestId('home-autonomy-campaigns')
    .getByRole('radio', { name: 'Autopilot' })
    .click()
  await page.getByRole('button', { name: 'Save' }).click()
  const done = page.getByRole('region', { name: 'Done', exact: true })
  await expect(done.getByRole('article', { name: 'Pause the 2 ads that lose money' })).toBeVisible()
  await expect(done.getByRole('article', { name: `Turn “${other}” back on` })).toBeVisible()
  expect(await stands(mine)).toBe('paused')
  expect(await stands(other)).toBe('active')
  expect(await stands(seller?.name ?? '')).toBe('paused')
})

test('an ad that is paused just before the window closes is also paused at Meta', async ({
  page,
  application,
}) => {
  await signIn(page)
  await open(page, '/library')
  await page.getByRole('button', { name: 'Select' }).click()
  await page.getByRole('main').getByRole('checkbox').first().click()
  await page.getByRole('button', { name: 'Upload to a campaign' }).click()
  await page.getByRole('button', { name: 'Use it as it is' }).click()
  await page.getByRole('radio', { name: /Gift buyers/ }).click()
  await page.getByRole('button', { name: /^Add 1/ }).click()
  await publishAll(page)
  const published = page.getByRole('region', { name: 'Just published' })
  const live = published.getByRole('switch')
  await live.click()
  await expect(page.getByText('Meta applies it within minutes').first()).toBeVisible()
  const before = await accountNow(page)
  await live.click()
  const next = await application.restart()
  await signIn(next)
  const after = await accountNow(next)
  const changed = after.ads.filter(
    ({ id, status }) => before.ads.find((ad) => ad.id === id)?.status !== status,
  )
  expect(changed.map(({ status }) => status)).toEqual(['paused'])
})
