import { rm, stat, truncate, writeFile } from 'node:fs/promises'
import { dirname, join } from 'node:path'
import { expect, type Page } from '@playwright/test'
import { signIn } from './support/accounts.ts'
import { test } from './support/application.ts'
import { watchMemory } from './support/memory.ts'

const MB = 1024 * 1024
/** Far less than the size of the files, and more than late garbage collection may add. */
const FLAT_MB = 150

/** Chooses a file as the file picker would: the page gets the file, but none of its bytes. */
async function pick(page: Page, path: string) {
  await page.evaluate(`document.body.append(
    Object.assign(document.createElement('input'), { type: 'file', id: 'picked' }),
  )`)
  const session = await page.context().newCDPSession(page)
  const { root } = await session.send('DOM.getDocument')
  const input = { nodeId: root.nodeId, selector: '#picked' }
  const { nodeId } = await session.send('DOM.querySelector', input)
  await session.send('DOM.setFileInputFiles', { files: [path], nodeId })
}

test('large files are transferred without filling the memory', async ({ page, application }) => {
  test.skip(process.platform !== 'linux', 'Reads the memory of processes as Linux tells it')
  // A gigabyte passes through all programs.
  test.slow()
  await signIn(page)
  const growth = await watchMemory(page)

  const film = join(dirname(application.saveDir), 'film.mp4')
  await writeFile(film, 'film')
  await truncate(film, 300 * MB)
  await pick(page, film)
  const upload = () =>
    page.evaluate<string>(`plivan
      .upload(document.querySelector('#picked').files[0], 'film.mp4', 'video/mp4')
      .then(({ body }) => body.id)`)
  let id = ''
  const uploading = await growth(async () => {
    id = await upload()
  })
  expect(Math.max(uploading.main, uploading.page)).toBeLessThan(FLAT_MB)
  await rm(film)
  await expect(upload()).rejects.toThrow('could not be read')

  await application.control('uploads/grow', { id, bytes: 700 * MB })
  const downloading = await growth(() =>
    page.evaluate(`plivan.download('/api/uploads/${id}', 'film.mp4')`),
  )
  expect(Math.max(downloading.main, downloading.page)).toBeLessThan(FLAT_MB)
  expect((await stat(join(application.saveDir, 'film.mp4'))).size).toBe(700 * MB)
})
