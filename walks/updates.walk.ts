import { spawnSync } from 'node:child_process'
import { mkdir, readdir, writeFile } from 'node:fs/promises'
import { join } from 'node:path'
import { expect, test as base, type Page } from '@playwright/test'
import { createInstallation, type Installation } from './support/installation.ts'
import { cutOff, damage, serveFeed, type ReleaseFeed } from './support/release-feed.ts'

/** Version 1.0.0, unpacked as on an operator's machine, and the feed that lists its updates. */
const test = base.extend<{ installation: Installation; feed: ReleaseFeed }>({
  installation: async ({}, provide) => {
    const installation = await createInstallation()
    installation.unpack(installation.pack('1.0.0'))
    await provide(installation)
    await installation.remove()
  },
  feed: async ({}, provide) => {
    const feed = await serveFeed()
    await provide(feed)
    feed.close()
  },
})

const FEED = 'PLIVAN_UPDATE_FEED_URL'

/** Checks for updates as an operator would, with the first item of the last menu. */
async function checkForUpdates(page: Page) {
  for (const key of ['Alt', 'ArrowLeft', 'ArrowDown', 'Enter']) await page.keyboard.press(key)
}

const box = (page: Page, title: string) => page.locator(`dialog[aria-label="${title}"]`)

/** The message box ignores presses that come right after it opens. */
const BOX_OPENS_MS = 600
/** It also ignores Enter and Space for this long after a letter. */
const TYPING_MS = 2000

async function pressIn(page: Page, title: string) {
  await expect(box(page, title)).toBeVisible()
  await page.waitForTimeout(BOX_OPENS_MS)
  await page.keyboard.press('Enter')
}

test('without a server the window says which setting is missing', async ({ installation }) => {
  await installation.start()
  const { page } = await installation.window()
  await expect(page.getByText('write its address as "serverUrl" into')).toBeVisible()
})

test('a new version installs itself, and is removed when it does not start', async ({
  installation,
  feed,
}) => {
  // This test packs and starts three releases.
  test.slow()
  const settings = { serverUrl: 'https://marketing.shop.example' }
  await installation.configure(settings)
  const { lines } = await installation.start({ [FEED]: feed.url })
  const starts = (version: string) =>
    lines.filter((line) => line.includes(`starting {"version":"${version}"`)).length

  async function download(page: Page, version: string) {
    feed.publish(installation.pack(version))
    await checkForUpdates(page)
    await expect(box(page, `Zorvel Marketing ${version} is available`)).toBeVisible()
    // The second box covers the first one, and may appear while the operator is typing.
    await expect(box(page, `Zorvel Marketing ${version} is ready`)).toBeVisible()
    await page.keyboard.type('for you ', { delay: BOX_OPENS_MS })
    await page.waitForTimeout(TYPING_MS)
  }
  async function restart(page: Page) {
    await installation.forgetWindow()
    // The window may close before it confirms that the key has arrived.
    await page.keyboard.press('Enter').catch(() => {})
  }

  const first = await installation.window()
  await download(first.page, '1.1.0')
  await restart(first.page)
  const second = await installation.window()
  expect(await second.page.evaluate('plivan.app')).toMatchObject({ version: '1.1.0', ...settings })

  await download(second.page, '1.2.0')
  const program = join(installation.updates, '1.2.0/dist/main/main.js')
  await writeFile(program, 'throw new Error("It does not start")')
  await restart(second.page)
  const back = await installation.window()
  expect(starts('1.1.0')).toBe(2)
  expect(lines.join()).toContain('did not start, going back')

  await checkForUpdates(back.page)
  await pressIn(back.page, 'Update check failed')
  expect(await readdir(installation.updates)).toEqual(['1.1.0', 'failed'])
})

test('an incomplete or forged release leaves nothing behind', async ({ installation, feed }) => {
  const release = installation.pack('1.1.0')
  const { lines } = await installation.start({ [FEED]: feed.url })
  const { page } = await installation.window()

  for (const [spoil, reason] of [
    [cutOff, 'broke off'],
    [damage, 'arrived damaged'],
  ] as const) {
    feed.publish(release, spoil)
    await checkForUpdates(page)
    await pressIn(page, 'Zorvel Marketing 1.1.0 is available')
    await expect.poll(() => lines.join()).toContain(reason)
    expect(await readdir(installation.updates)).toEqual([])
  }

  const stranger = await createInstallation()
  feed.publish(stranger.pack('1.1.0'))
  await checkForUpdates(page)
  await pressIn(page, 'Update check failed')
  expect(lines.join()).toContain('not signed by the maker')
  await stranger.remove()
})

test('a full disk refuses a release and stays as it was', async ({ installation, feed }) => {
  await mkdir(installation.updates)
  const disk = ['-t', 'tmpfs', '-o', 'size=4m', 'walk', installation.updates]
  test.skip(spawnSync('mount', disk).status !== 0, 'Needs the right to mount a small disk')
  try {
    feed.publish(installation.pack('1.1.0'))
    const { lines } = await installation.start({ [FEED]: feed.url })
    const { page } = await installation.window()
    await checkForUpdates(page)
    await expect.poll(() => lines.join()).toContain('not enough free space')
    expect(await readdir(installation.updates)).toEqual([])
  } finally {
    spawnSync('umount', ['--lazy', installation.updates])
  }
})
