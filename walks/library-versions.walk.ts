import { expect, type Page } from '@playwright/test'
import { signIn } from './support/accounts.ts'
import { type Application, test } from './support/application.ts'

const tile = (page: Page) => page.locator('[data-slot=media-tile]')
const view = (page: Page) => page.getByRole('dialog')
const go = (page: Page, address: string) =>
  page.evaluate(`location.hash = ${JSON.stringify(`#${address}`)}`)

async function find(page: Page, words: string) {
  await go(page, '/library')
  await page.getByPlaceholder('Search', { exact: true }).fill(words)
}

const open = (page: Page, name: string) =>
  page.getByRole('button', { name: `Preview ${name} in full size` })

async function useFirstVersion(page: Page) {
  await view(page).getByRole('button', { name: 'Use version 1' }).click()
  await expect(page.getByText('Version 1 is in use now')).toBeVisible()
}

/** Declines or skips everything in a chat that waits for a review. */
async function judge(page: Page, id: string, verdict: 'decline' | 'skip') {
  await page.evaluate(`(async () => {
    const path = '/api/tickets/${id}'
    const { variants } = (await plivan.request(path)).body.ticket
    const variantIds = variants.filter(({ status }) => status === 'pending').map(({ id }) => id)
    await plivan.request(path + '/variants/${verdict}', {
      method: 'POST', body: { variantIds, message: 'A warmer light' } })
  })()`)
}

/** Prepares a video whose second version waits for a review. Returns the id of its chat. */
async function putSecondVersion(page: Page, application: Application): Promise<string> {
  await signIn(page)
  const order = { state: 'results', request: 'A video of the Potted fern' }
  const { id } = Object(await application.control('tickets/state', order))
  await judge(page, id, 'decline')
  await application.control('tickets/hurry', { ticket: id })
  return id
}

const usedOf = (page: Page, id: string) => () =>
  page.evaluate(`plivan.request('/api/library/assets?ticket=remote-${id}')
    .then(({ body }) => body.items[0].version)`)

test('the version that a tile shows is the one that gets approved', async ({
  page,
  application,
}) => {
  const id = await putSecondVersion(page, application)
  await find(page, 'Grows on you')
  await expect(tile(page)).toHaveCount(2)
  await open(page, 'Grows on you').last().click()
  await view(page).getByRole('button', { name: 'Previous' }).click()
  await useFirstVersion(page)
  await page.keyboard.press('Escape')
  const waiting = tile(page).filter({ hasText: 'To review' })
  await waiting.getByRole('button', { name: /^Approve/ }).click()
  await expect(waiting).toHaveCount(0)
  await expect.poll(usedOf(page, id)).toBe(1)
})

test('a chat shows and approves the version in use, also when it is opened anew', async ({
  page,
  application,
}) => {
  const id = await putSecondVersion(page, application)
  await go(page, `/generate/${id}`)
  const waiting = page.getByRole('list', { name: 'To review' })
  await waiting.getByRole('button', { name: 'Look at Grows on you in full' }).click()
  await useFirstVersion(page)
  await page.reload()
  await page.getByRole('link', { name: 'A video of the Potted fern' }).first().click()
  await expect(waiting.getByText('v1', { exact: true })).toBeVisible()
  await waiting.getByRole('button', { name: 'Approve Grows on you' }).click()
  await expect(waiting).toHaveCount(0)
  await expect.poll(usedOf(page, id)).toBe(1)
})

test('a video can be changed after its newer version was skipped', async ({
  page,
  application,
}) => {
  await signIn(page)
  const order = { state: 'done', request: 'A video of the Potted fern' }
  const { id } = Object(await application.control('tickets/state', order))
  await page.evaluate(`(async () => {
    const send = (path, body) =>
      plivan.request('/api/tickets/${id}' + path, { method: 'POST', body })
    const { delivered } = (await send('/round/read', { text: 'Slower', delivered: true })).body
    await send('/delivered/change', { ...delivered, message: 'Slower' })
  })()`)
  await application.control('tickets/hurry', { ticket: id })
  await judge(page, id, 'skip')
  await application.control('tickets/hurry', { ticket: id })
  await find(page, 'Grows on you')
  await tile(page).first().getByRole('button', { name: 'New version' }).click()
  await expect(page.getByText('Grows on you, version 1').last()).toBeVisible()
  await page.getByPlaceholder('Say what the next version should do better').fill('Make it warmer')
  await page.keyboard.press('Enter')
  await expect(page.getByRole('button', { name: 'Approve and run' })).toBeVisible()
})

test('an ad shows the version that is in use when it is published', async ({ page }) => {
  await signIn(page)
  await find(page, 'The sun clocks off')
  await open(page, 'The sun clocks off').click()
  await view(page).getByRole('button', { name: 'Upload to a campaign' }).click()
  await page.getByRole('button', { name: 'Use it as it is' }).click()
  await page.getByRole('radio', { name: 'Gift buyers' }).click()
  await page.keyboard.press('Enter')
  const card = page.locator('[data-row]')
  await expect(card).toHaveCount(1)
  const list = page.url().split('#')[1] ?? ''
  await find(page, 'The sun clocks off')
  await open(page, 'The sun clocks off').click()
  await useFirstVersion(page)
  await page.keyboard.press('Escape')
  await go(page, list)
  await expect(card.locator('img').first()).toHaveAttribute('src', /dusk-lamp-clocks-on/)
  await page.getByRole('button', { name: 'Publish all' }).click()
  await expect(page.getByText('1 ad published (paused).')).toBeVisible()
  const ad = page.getByRole('table', { name: 'Ads', exact: true }).getByRole('row').last()
  await expect(ad.locator('img')).toHaveAttribute('src', /dusk-lamp-clocks-on/)
})
