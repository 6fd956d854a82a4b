import { join } from 'node:path'
import { expect, type Page } from '@playwright/test'
import { createBuilder } from 'vite'
import { PAYING, startSession } from './support/accounts.ts'
import { test } from './support/application.ts'
import { openCollector } from './support/collector.ts'

/** Builds the page as the maker does, with keys and with the walk's own services. */
async function buildPage(folder: string, service: string) {
  Object.assign(process.env, {
    ZORVEL_PANEL_KEY: 'phc_walk',
    ZORVEL_PANEL_API_HOST: service,
    REPLAY_PROJECT_KEY: 'walk',
    REPLAY_INGEST_POINT: `${service}/ingest`,
  })
  const builder = await createBuilder({
    logLevel: 'error',
    environments: { client: { build: { outDir: folder } } },
  })
  const { client } = builder.environments
  if (client) await builder.build(client)
}

/** Serves the page from `folder` in the same window, which keeps its address and its bridge. */
const showPage = (page: Page, folder: string) =>
  page.route(/localhost\/(?:assets\/.*|[\w-]+\.js)?$/, async (route) => {
    const { pathname } = new URL(route.request().url())
    await route.fulfill({ path: join(folder, pathname === '/' ? 'index.html' : pathname) })
  })

/** Replaces the page with one that reports to `service`. */
async function measure(page: Page, folder: string, service: string) {
  // The build can take a while on a busy machine.
  test.slow()
  await buildPage(folder, service)
  // The browser cannot tell where the walk's page comes from, and would block its requests to this
  // machine.
  await page.context().grantPermissions(['local-network-access'])
  await showPage(page, folder)
}

test('analytics name kinds of pages, never a record, a token or typed words', async ({
  page,
  application,
}, testInfo) => {
  const collector = await openCollector()
  const { received } = collector
  const sent = (to = '') =>
    received.map(({ path, text }) => (path.includes(to) ? text : '')).join('\n')
  const expectSent = (text: string, to?: string) => expect.poll(() => sent(to)).toContain(text)
  await measure(page, testInfo.outputPath('page'), collector.url)

  await page.evaluate(`location.hash = '#/reset-password?t=secret-token&e=${PAYING.email}'`)
  await page.reload()
  await expectSent('"route":"/reset-password"')

  await startSession(page)
  const chat = Object(await application.control('tickets/state', { state: 'done' }))
  await page.reload()
  await expectSent('"projectKey":"walk"')
  await page.evaluate(`location.hash = '#/generate/${chat.id}'`)
  await page.getByTestId('notifications-button').click()
  await expect(page.getByTestId('notifications-item').first()).toBeVisible()
  await page.getByTestId('command-search').fill('typed in private')
  await page.keyboard.press('Escape')
  await page.getByTestId('account-menu').click()
  await page.getByRole('menuitem', { name: 'Sign out' }).click()

  const here = 'app://marketing-plivan#/generate/:id'
  await expectSent(`"$current_url":"${here}"`)
  await expectSent(here, '/web/i')
  await expectSent('"event":"signed_out"')
  const secrets = [
    'secret-token',
    chat.id,
    'typed in private',
    'zorvel-marketing.localhost',
    PAYING.email,
  ]
  expect(secrets.filter((secret) => sent().includes(secret))).toEqual([])
  collector.close()
})

for (const answers of ['silence', 'nonsense'] as const) {
  test(`the application works normally if analytics services answer with ${answers}`, async ({
    page,
  }, testInfo) => {
    const collector = await openCollector(answers)
    const failures: string[] = []
    page.on('pageerror', ({ message }) => failures.push(message))
    await startSession(page)
    await measure(page, testInfo.outputPath('page'), collector.url)
    await page.reload()
    await expect
      .poll(() => collector.received.map(({ path }) => path))
      .toEqual(expect.arrayContaining(['/e/', '/ingest/v1/web/start']))

    await page.getByTestId('nav-library').click()
    await expect(page.getByRole('heading', { name: 'Library' })).toBeVisible()
    expect(failures).toEqual([])
    collector.close()
  })
}
