import { expect, type Page } from '@playwright/test'
import { PAYING, rail, signIn } from './support/accounts.ts'
import { test } from './support/application.ts'
import { dismiss } from './support/dismiss.ts'
import { type Box, painted } from './support/painted.ts'
import { settled } from './support/settled.ts'

// The other walks run with reduced motion.
test.beforeEach(async ({ page, application }) => {
  await application.control('standing', { email: PAYING.email, platform: 'enterprise' })
  await application.control('tickets/pace', { times: 0.01 })
  await page.emulateMedia({ reducedMotion: 'no-preference' })
  await page.setViewportSize({ width: 1440, height: 900 })
  await signIn(page)
})

const AREAS = ['AI create', 'Library', 'Plivan', 'Brands', 'Campaigns', 'Data', 'Settings', 'Home']

async function visit(page: Page, area: string) {
  const item = rail(page).getByRole('link').filter({ hasText: area })
  await item.click()
  await expect(item).toHaveAttribute('aria-current', 'page')
  await expect(page.getByRole('main').getByRole('heading', { level: 1 })).toBeVisible()
}

/** Records every moment in which the page is empty, however short it is on this machine. */
const NOTE_GAPS = `{
  const main = document.querySelector('main')
  globalThis.gaps = []
  const look = () => main.childElementCount > 0 || gaps.push(location.hash)
  new MutationObserver(look).observe(main, { childList: true })
}`

test('each page gives way to the next without a gap', async ({ page }) => {
  const gaps = () => page.evaluate('gaps.splice(0)')
  // A company's Home is preloaded. On a busy machine that may finish too late, so this is retried.
  await expect(async () => {
    await visit(page, 'Library')
    await page.reload()
    await expect(page.getByRole('heading', { name: 'Library' })).toBeVisible()
    await settled(page)
    await page.evaluate(NOTE_GAPS)
    await visit(page, 'Home')
    expect(await gaps()).toEqual([])
  }).toPass({ timeout: 60_000 })

  // The other pages are loaded on the first visit.
  for (const area of AREAS) await visit(page, area)
  await gaps()
  for (const area of AREAS) await visit(page, area)
  expect(await gaps()).toEqual([])
})

async function openAndCloseAssistant(page: Page) {
  const button = page.getByRole('button', { name: 'Assistant', exact: true })
  const assistant = page.getByTestId('assistant-dock')
  await button.click()
  await expect(assistant).toBeVisible()
  await button.click()
  await expect(assistant).toBeHidden()
}

/** The heights at which one of the elements was painted. */
const topsOf = (frames: Box[][], element = 0) => [
  ...new Set(frames.map((boxes) => Math.round(boxes[element]?.top ?? NaN))),
]

/**
 * The largest distance by which the other elements were painted beyond the right edge of the first.
 */
const beyond = (frames: Box[][]) =>
  Math.max(
    ...frames.flatMap(([first, ...rest]) => rest.map(({ right }) => right - (first?.right ?? 0))),
  )

test('what is in view stays in place while something opens and closes', async ({
  page,
  application,
}) => {
  const pick = page.getByRole('article', { name: 'Pause the 2 ads that lose money' })
  // Only the pick's buttons are in view. Their margins are different beside the assistant.
  await pick.getByRole('button', { name: 'Pause both' }).evaluate((one) => one.scrollIntoView())
  expect(topsOf(await painted(pick, () => openAndCloseAssistant(page)))).toHaveLength(1)

  await visit(page, 'Library')
  await expect(page.locator('[aria-busy=false] > [data-tile]').first()).toBeVisible()
  await page.evaluate("document.querySelector('main').scrollTop = 900")
  const library = page.locator('main, main [data-tile]')
  const [[main, ...tiles] = []] = await painted(library, async () => {})
  const inSight = 1 + tiles.findIndex(({ top }) => top >= (main?.top ?? 0))
  const frames = await painted(library, () => openAndCloseAssistant(page))
  expect(topsOf(frames, inSight)).toHaveLength(1)
  expect(beyond(frames)).toBeLessThanOrEqual(0)

  const tile = library.nth(inSight)
  const openAndCloseTile = async () => {
    await tile.getByRole('button').first().click()
    await dismiss(page.getByRole('dialog'))
  }
  expect(topsOf(await painted(tile, openAndCloseTile))).toHaveLength(1)

  const [first, second] = ['The first chat', 'The second chat']
  for (const title of [first, second]) {
    await application.control('tickets/state', { state: 'results', title })
  }
  await visit(page, 'AI create')
  const openChat = async (title: string) => {
    await page.getByRole('link', { name: title }).first().click()
    await expect(page.getByRole('dialog', { name: title })).toBeVisible()
  }
  await openChat(first)
  await page.getByRole('button', { name: 'Library', exact: true }).click()
  const files = page.getByRole('complementary', { name: 'Library beside the chat' })
  expect(topsOf(await painted(files, () => openChat(second)))).toHaveLength(1)
})
