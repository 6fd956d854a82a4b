import { readdir, stat, writeFile } from 'node:fs/promises'
import { join } from 'node:path'
import { expect, type Page } from '@playwright/test'
import { startSession } from './support/accounts.ts'
import { test } from './support/desk.ts'

const SIZE = 3_000_000

const upload = async (page: Page) => {
  await startSession(page)
  return page.evaluate<string>(`plivan
    .upload(new File([new Uint8Array(${SIZE})], 'ad.mp4'), 'ad.mp4', 'video/mp4')
    .then(({ body }) => body.id)`)
}

test('a download is saved where the person chooses, and a broken one harms nothing', async ({
  page,
  desk,
  application,
}) => {
  const id = await upload(page)
  const download = () => page.evaluate(`plivan.download('/api/uploads/${id}', 'ad.mp4')`)
  const file = join(desk.downloads, 'ad.mp4')

  const saving = download()
  await desk.press('Save file', 'alt+o')
  expect(await saving).toEqual({ canceled: false, path: file })
  expect((await stat(file)).size).toBe(SIZE)

  const cancelling = download()
  await desk.press('Save file', 'Escape')
  expect(await cancelling).toEqual({ canceled: true, path: null })

  const cut = { route: 'GET /api/uploads/:id', kind: 'cut', afterBytes: SIZE / 2 }
  await application.control('fault', cut)
  const breaking = expect(download()).rejects.toThrow('broke off')
  await desk.press('Save file', 'alt+o')
  // The dialog that asks whether to replace the file has no title.
  await desk.press('', 'alt+r')
  await breaking
  await expect.poll(() => readdir(desk.downloads)).toEqual(['ad.mp4'])
  expect((await stat(file)).size).toBe(SIZE)
})

test('a new folder is made where the person chose', async ({ page, desk }) => {
  await writeFile(join(desk.downloads, 'Export'), 'taken')
  const choosing = page.evaluate('plivan.folders.choose()')
  await desk.press('Choose a folder', 'alt+o')
  expect(await choosing).toBe(desk.downloads)
  const folder = await page.evaluate(`plivan.folders.create('Export', '${desk.downloads}')`)
  expect(folder).toBe(join(desk.downloads, 'Export (2)'))
})

test('printing uses the system’s own dialog, which can save a PDF', async ({ page, desk }) => {
  await page.evaluate('void setTimeout(() => print())')
  await desk.press('Print', 'Escape')
  await expect.poll(() => desk.activeWindow()).toBe('Zorvel Marketing\n')
})
