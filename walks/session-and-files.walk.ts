import { stat } from 'node:fs/promises'
import { expect, type Page } from '@playwright/test'
import { signIn, startSession } from './support/accounts.ts'
import { test } from './support/application.ts'

/** Uploads a picture of a few megabytes, and fetches it in every possible way. */
const SEND_AND_FETCH = `(async () => {
  const hash = async (bytes) =>
    Array.from(new Uint8Array(await crypto.subtle.digest('SHA-256', bytes))).join()
  const canvas = new OffscreenCanvas(1000, 1000)
  const noise = new ImageData(1000, 1000)
  for (let at = 0; at < noise.data.length; at += 65_536) {
    crypto.getRandomValues(noise.data.subarray(at, at + 65_536))
  }
  canvas.getContext('2d').putImageData(noise, 0, 0)
  const file = new File([await canvas.convertToBlob()], 'Käse.png', { type: 'image/png' })

  const { status, body } = await plivan.upload(file, file.name, file.type)
  const path = '/api/uploads/' + body.id
  const bytes = await plivan.downloadBytes(path)
  const folder = await plivan.folders.create('Pictures')
  await plivan.folders.write(folder, 'small/copy.png', bytes)
  const { path: saved } = await plivan.download(path, file.name)

  const picture = new Image()
  picture.src = body.url
  await picture.decode()
  const sent = await file.arrayBuffer()
  return {
    status,
    name: body.name,
    same: (await hash(bytes)) === (await hash(sent)),
    width: picture.naturalWidth,
    size: file.size,
    files: [saved, folder + '/small/copy.png'],
  }
})()`

interface Fetched {
  size: number
  files: string[]
}

test('a picture comes back unchanged, in whatever way it is fetched', async ({ page }) => {
  await startSession(page)
  const fetched = await page.evaluate<Fetched>(SEND_AND_FETCH)
  expect(fetched).toMatchObject({ status: 200, name: 'Käse.png', same: true, width: 1000 })
  for (const file of fetched.files) expect((await stat(file)).size).toBe(fetched.size)
})

/** Ends the browser as a crash or the task manager would, so that it writes nothing more. */
async function killBrowser(page: Page) {
  const session = await page.context().browser()?.newBrowserCDPSession()
  const found = await session?.send('SystemInfo.getProcessInfo')
  const browser = found?.processInfo.find(({ type }) => type === 'browser')
  if (!browser) throw new Error('The page has no browser')
  process.kill(browser.id, 'SIGKILL')
}

test.describe('with a key store', () => {
  test.use({ keyStore: true })

  test('the user stays signed in after a restart', async ({ page, application }) => {
    await startSession(page)
    const again = await application.restart()
    expect(await again.evaluate('plivan.session.get()')).toMatchObject({
      signedIn: true,
      persistent: true,
    })
  })

  test('text typed two seconds before the window is killed is still there at the next start', async ({
    page,
    application,
  }) => {
    const box = (window: Page) => window.getByRole('textbox', { name: 'What should we make?' })
    await signIn(page)
    await page.getByTestId('nav-tasks').click()
    // Browsers tend to delay the writing of a value that changes with every letter.
    await box(page).pressSequentially('Three videos of the teapot for a long winter', {
      delay: 100,
    })
    await page.waitForTimeout(2000)

    await killBrowser(page)
    const again = await application.restart()
    await again.getByTestId('nav-tasks').click()
    await expect(box(again)).toHaveValue('Three videos of the teapot for a long winter')
  })
})
