import { expect, type Locator, type Page } from '@playwright/test'
import { signIn } from './support/accounts.ts'
import { type Application, test } from './support/application.ts'
import { settled } from './support/settled.ts'

const TITLE = 'The chat to review'

/** Creates a chat in the given state and opens it from the list. */
async function openChat(page: Page, application: Application, chat: object) {
  await signIn(page)
  await application.control('tickets/state', { title: TITLE, ...chat })
  await page.getByTestId('nav-tasks').click()
  return reopen(page)
}

/** The chat's row in the list. The work in progress may name the chat too. */
const row = (page: Page) => page.getByRole('link', { name: TITLE }).first()

async function reopen(page: Page) {
  await row(page).click()
  const chat = page.getByRole('dialog', { name: TITLE })
  await expect(chat).toBeVisible()
  return chat
}

const approve = (chat: Locator) => chat.getByRole('button', { name: /^Approve (?!all)/ })
const group = (chat: Locator, name: string) => chat.getByRole('region', { name, exact: true })
const credits = (page: Page) => page.getByTestId('credits-button')

async function say(chat: Locator, words: string) {
  await chat.getByLabel('Message').fill(words)
  await chat.getByLabel('Message').press('Enter')
}

test('key frames lead to videos, which play and are approved', async ({ page, application }) => {
  const request = 'Two videos of the Hearth candle'
  const chat = await openChat(page, application, { state: 'frames', request })
  await expect(group(chat, 'To review').getByRole('listitem')).toHaveCount(2)
  await chat.getByRole('button', { name: 'Make all 2' }).dblclick()
  await expect(chat.getByText('Make all 2 videos')).toHaveCount(1)

  await expect(approve(chat)).toHaveCount(2)
  await chat
    .getByRole('button', { name: /^Look at/ })
    .first()
    .click()
  const full = page.getByRole('dialog', { name: /Lights off/ })
  await expect
    .poll(() =>
      page.evaluate(`document.querySelector('[data-slot=view-stage] video')?.currentTime`),
    )
    .toBeGreaterThan(0)
  await page.keyboard.press('Space')
  await expect(full.getByRole('button', { name: 'Play' })).toBeVisible()
  await settled(page)
  await page.keyboard.press('a')
  await expect(full.getByText('Video · v1 · approved')).toBeVisible()
  await page.keyboard.press('ArrowRight')
  await expect(page.getByText('2 of 2')).toBeVisible()
  await settled(page)
  await page.keyboard.press('a')
  await page.keyboard.press('Escape')
  await expect(group(chat, 'Ready').getByRole('listitem')).toHaveCount(2)
  await expect(chat.getByText('2 videos made')).toBeVisible()
})

test('held approvals can be taken back, and closing the chat sends them', async ({
  page,
  application,
}) => {
  const request = 'Three videos of the Hearth candle'
  let chat = await openChat(page, application, { state: 'results', request })
  await expect(approve(chat)).toHaveCount(3)
  for (let held = 0; held < 3; held += 1) await approve(chat).first().dblclick()
  await chat.getByRole('button', { name: 'Undo' }).nth(1).click()
  // One message of the operator in the chat means that both approvals went to the server in one
  // call.
  await expect(chat.getByText('Approve 2', { exact: true })).toBeVisible()
  await expect(approve(chat)).toHaveCount(1)

  await approve(chat).click()
  await chat.getByRole('button', { name: 'Close' }).click()
  await expect(row(page)).toContainText('3 videos made')
  chat = await reopen(page)
  await expect(group(chat, 'Ready').getByRole('listitem')).toHaveCount(3)
})

test('two pins and a note make version 2, and version 1 links to it', async ({
  page,
  application,
}) => {
  const request = 'Two pictures of the Hearth candle'
  const chat = await openChat(page, application, { state: 'results', request })
  const first = group(chat, 'To review').getByRole('listitem').first()
  const picture = first.getByRole('button', { name: /^Point at/ })
  await picture.click({ position: { x: 60, y: 60 } })
  await say(chat, 'Warmer light')
  await picture.click({ position: { x: 120, y: 90 } })
  await say(chat, 'Closer')
  await expect(first.getByRole('img', { name: /^Note/ })).toHaveCount(2)
  await expect(chat.getByRole('button', { name: 'Make version 2 from 2 notes' })).toBeVisible()

  await first.getByRole('button', { name: /^Approve/ }).click()
  await expect(chat.getByText(/are not sent yet/)).toBeVisible()
  await say(chat, 'Brighter')
  await expect(chat.getByText(/Brighter\s*1\. Warmer light\s*2\. Closer/)).toHaveCount(1)

  const below = chat.getByRole('button', { name: 'Version 2 is below' })
  await expect(below).toHaveCount(1)
  await expect(chat.getByText('Picture · v2', { exact: true })).toBeVisible()
  // Retried, because the work in progress may open, and folding it away takes the focus.
  await expect(async () => {
    await below.click()
    await expect(chat.locator('[data-version="2"]')).toBeFocused({ timeout: 1000 })
  }).toPass()
})

test('a message about one result still refers to it after a reload', async ({
  page,
  application,
}) => {
  const request = 'Two videos of the Hearth candle and the Speckle mug'
  let chat = await openChat(page, application, { state: 'results', request })
  await chat
    .getByRole('button', { name: /^Ask for a change of/ })
    .last()
    .click()
  await chat.getByLabel('Message').fill('Slower')
  await page.reload()
  chat = await reopen(page)
  await expect(chat.getByLabel('Message')).toHaveValue('Slower')
  await chat.getByLabel('Message').press('Enter')
  await expect(chat.getByText('Video · v2')).toHaveCount(1)
  await expect(chat.getByText('Video · v1')).toHaveCount(1)
})

test('a change of a finished picture continues its version numbers, also from notes', async ({
  page,
  application,
}) => {
  const request = 'A picture of the Hearth candle'
  const chat = await openChat(page, application, { state: 'done', request })
  await chat.getByRole('button', { name: /^Ask for a change of/ }).click()
  await say(chat, 'Warmer light')
  await expect(chat.getByText(/^What changes in version 2 of/)).toBeVisible()
  await chat.getByRole('button', { name: /Approve and run/ }).click()

  await chat.getByRole('button', { name: /^Point at/ }).click()
  await say(chat, 'Brighter here')
  await chat.getByRole('button', { name: 'Make version 3 from 1 note' }).click()
  await expect(chat.getByText('Make version 3 from my notes')).toBeVisible()
  await expect(chat.getByText('Done in version 3')).toBeVisible()
  await expect(chat.getByText('Picture · v3', { exact: true })).toBeVisible()
})

test('a message during a review is either answered or changes the remaining results', async ({
  page,
  application,
}) => {
  const request = 'Two videos of the Hearth candle'
  const chat = await openChat(page, application, { state: 'results', request })
  await say(chat, 'Why do they begin in the dark?')
  await expect(chat.getByText('Each one tries another first line')).toHaveCount(1)
  await expect(approve(chat)).toHaveCount(2)

  await approve(chat).first().click()
  await say(chat, 'Shorter')
  await expect(chat.getByLabel('Message')).toHaveValue('')
  await expect(chat.getByText(/Shorter/)).toBeVisible()
  await expect(chat.getByText('Video · v2', { exact: true })).toHaveCount(1)
  await expect(chat.getByText('Video · v1 · approved')).toHaveCount(1)
})

test('a change of a finished video is offered, and paid for only at the agreed price', async ({
  page,
  application,
}) => {
  const request = 'A video of the Hearth candle'
  const chat = await openChat(page, application, { state: 'done', request })
  await say(chat, 'Make it slower')
  const offer = chat.getByRole('group', { name: 'Make version 2 of this video?' })
  await expect(offer).toContainText('150 credits')
  const before = await credits(page).textContent()

  await application.control('fault', {
    route: 'POST /api/tickets/:id/delivered/change',
    kind: 'refuse',
    code: 'CONFLICT',
    details: { cause: 'price_moved', credits: 150, needed: 150 },
    times: 1,
  })
  await offer.getByRole('button', { name: 'Make it' }).click()
  await expect(offer).toContainText('Nothing was spent')
  await expect(credits(page)).toHaveText(before ?? '')
  await offer.getByRole('button', { name: 'Make it' }).dblclick()
  await expect(credits(page)).toContainText('4,310')
  await expect(chat.getByText('Video · v2', { exact: true })).toBeVisible()
  await expect(chat.getByRole('button', { name: 'Version 2 is below' })).toBeVisible()
})
