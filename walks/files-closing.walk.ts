import { readdir } from 'node:fs/promises'
import { expect } from '@playwright/test'
import { startSession } from './support/accounts.ts'
import { test } from './support/application.ts'

const SIZE = 3_000_000

test('a window closed in the middle of a download leaves no half file', async ({
  page,
  application,
}) => {
  await startSession(page)
  const hang = { route: 'GET /api/uploads/:id', kind: 'hang', afterBytes: SIZE / 2 }
  await application.control('fault', hang)
  await page.evaluate(`plivan
    .upload(new File([new Uint8Array(${SIZE})], 'ad.mp4'), 'ad.mp4', 'video/mp4')
    .then(({ body }) => void plivan.download('/api/uploads/' + body.id, 'ad.mp4'))`)
  const files = () => readdir(application.saveDir).catch(() => [])
  await expect.poll(files).toHaveLength(1)
  await application.restart()
  expect(await files()).toEqual([])
})
