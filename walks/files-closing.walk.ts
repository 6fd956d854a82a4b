import { readdir } from 'node:fs/promises'
import { expect, type Page } from '@playwright/test'
import { startSession } from './support/accounts.ts'
import { type Application, test } from './support/application.ts'

const SIZE = 3_000_000

/** Starts a download that stops in the middle of the file. `leaving` cancels it in the page. */
async function startDownload(page: Page, application: Application) {
  await startSession(page)
  const hang = { route: 'GET /api/uploads/:id', kind: 'hang', afterBytes: SIZE / 2 }
  await application.control('fault', hang)
  await page.evaluate(`
    globalThis.leaving = new AbortController()
    plivan
      .upload(new File([new Uint8Array(${SIZE})], 'ad.mp4'), 'ad.mp4', 'video/mp4')
      .then(({ body }) => {
        void plivan.download('/api/uploads/' + body.id, 'ad.mp4', undefined, leaving.signal)
      })`)
  const files = () => readdir(application.saveDir).catch(() => [])
  await expect.poll(files).toHaveLength(1)
  return files
}

test('a window that closes during a download leaves no partial file', async ({
  page,
  application,
}) => {
  const files = await startDownload(page, application)
  await application.restart()
  expect(await files()).toEqual([])
})

test('a cancelled download leaves no partial file', async ({ page, application }) => {
  const files = await startDownload(page, application)
  await page.evaluate('leaving.abort()')
  await expect.poll(files).toEqual([])
})
