import { expect, type Page } from '@playwright/test'
import { rail } from './support/accounts.ts'
import { type Application, test } from './support/application.ts'
import { dismiss } from './support/dismiss.ts'
import { mailedCode } from './support/mail.ts'
import { settled } from './support/settled.ts'

const heading = (page: Page, name: string) => page.getByRole('heading', { level: 1, name })
const next = (page: Page) => page.getByRole('button', { name: 'Next' })

/** A newcomer without a plan is shown the plans first. */
async function expectApplication(page: Page) {
  await dismiss(page.getByRole('dialog', { name: 'Choose your plan' }))
  await expect(rail(page)).toBeVisible()
}

/** Creates an account using only the keyboard, and stops at the first question after it. */
async function signUp(page: Page, application: Application, email: string, password?: string) {
  const { keyboard } = page
  await expect(page.getByLabel('Your name')).toBeFocused()
  await keyboard.type('Ola Berg')
  await keyboard.press('Enter')
  await expect(page.getByLabel('Email')).toBeFocused()
  await keyboard.type(email)
  if (password) {
    await expect(page.getByLabel('Make a password')).toBeVisible()
    await keyboard.press('Tab')
    await keyboard.type(password)
  }
  await keyboard.press('Enter')
  await expect(page.getByLabel('Digit 1 of 6')).toBeFocused()
  await keyboard.type(await mailedCode(application, email))
  await expect(heading(page, 'Who is it for?')).toBeVisible()
}

test('a person gets from the first window to the chats by keyboard alone', async ({
  page,
  application,
}) => {
  const { keyboard } = page
  await signUp(page, application, 'ola@mail.example', 'ferns-and-embers')
  await expect(page.getByRole('radio', { name: 'Just me' })).toBeChecked()
  await settled(page)
  await keyboard.press('Enter')

  await expect(heading(page, 'What are your ads for?')).toBeFocused()
  await settled(page)
  await keyboard.press('Enter')
  await keyboard.press('Tab')
  await keyboard.press('Space')
  await keyboard.down('ArrowRight')
  await expect(page.getByRole('radio', { name: 'Beauty and care' })).toBeChecked()
  await keyboard.up('ArrowRight')
  await keyboard.press('Tab')
  await keyboard.type('Soap')
  await keyboard.press('Enter')

  await expect(page.getByLabel('Website')).toBeFocused()
  await keyboard.type('fernandember.example')
  await keyboard.press('Enter')
  await expect(page.getByLabel('Brand name')).toHaveValue('Fernandember')
  await expect(page.getByRole('heading', { name: 'We know Fernandember now' })).toBeVisible()
  await settled(page)
  await keyboard.press('Enter')
  await expectApplication(page)
  expect(new URL(page.url()).hash).toBe('#/generate')

  // The offer of the tour could cover the button that sends the suggestion chosen here, so it
  // disappears.
  const welcome = page.getByRole('dialog', { name: 'Welcome, Ola' })
  await expect(welcome).toBeVisible()
  await page
    .getByRole('button', { name: 'A 15-second video that says “Need a gift today?”' })
    .click()
  await expect(welcome).toBeHidden()
})

test('a new user joins the company that a colleague has just set up', async ({
  page,
  application,
}) => {
  await signUp(page, application, 'ola@nordhavn.example')
  await expect(page.getByRole('radio', { name: 'My company' })).toBeChecked()
  await next(page).click()
  // A company name that a colleague has just taken.
  await page.getByLabel('Company name').fill('Taken')
  await page.getByRole('button', { name: 'Set up' }).click()
  await expect(heading(page, 'Join Taken')).toBeVisible()
  await page.getByRole('button', { name: 'Join Taken' }).click()
  await expect(page.getByText('You joined Taken')).toBeVisible()
  await page.getByRole('button', { name: 'Start' }).click()
  await expect(rail(page).getByText('Brands')).toBeVisible()

  // The offer of the tour must not cover the message box. In a chat it disappears, because it would
  // cover the approval of a plan.
  const welcome = page.getByRole('dialog', { name: 'Welcome, Ola' })
  await expect(welcome).toBeVisible()
  await page.evaluate(`location.hash = '#/generate/new'`)
  await page.setViewportSize({ width: 1120, height: 720 })
  const send = await page.getByRole('button', { name: 'Start the chat' }).boundingBox()
  const card = await welcome.boundingBox()
  expect(send && card && send.y + send.height < card.y).toBe(true)
  await page.evaluate(`location.hash = '#/generate/a-chat'`)
  await expect(welcome).toBeHidden()
})

test('a personal account proves a work address to join a company', async ({
  page,
  application,
}) => {
  await signUp(page, application, 'ola@mail.example', 'ferns-and-embers')
  await page.getByRole('radio', { name: 'My company' }).click()
  await next(page).click()
  const workEmail = page.getByLabel('Work email')
  await expect(workEmail).toBeFocused()
  await workEmail.fill('info@fernandember.example')
  await next(page).click()
  await expect(page.getByRole('alert')).toBeVisible()
  await workEmail.fill('ola@fernandember.example')
  await next(page).click()
  await expect(heading(page, 'Confirm that you work there')).toBeVisible()
  await page.keyboard.type(await mailedCode(application, 'ola@fernandember.example'))
  await page.getByRole('button', { name: 'Join Fern & Ember' }).click()
  await expect(page.getByText('You joined Fern & Ember')).toBeVisible()
})

test('wrong and old codes say how to go on, and a pasted one signs in', async ({
  page,
  application,
}) => {
  const email = 'ola@mail.example'
  await page.getByLabel('Your name').fill('Ola Berg')
  await next(page).click()
  await page.getByLabel('Email').fill(email)
  await page.getByLabel('Make a password').fill('ferns-and-embers')
  await next(page).click()

  const code = await mailedCode(application, email)
  const first = page.getByLabel('Digit 1 of 6')
  await first.pressSequentially(code === '000000' ? '111111' : '000000')
  await expect(page.getByRole('alert')).toContainText('You have 4 more tries')
  await expect(first).toBeFocused()
  await expect(first).toHaveValue('')

  await application.control('time', { minutes: 11 })
  await page.keyboard.type(code)
  await expect(page.getByRole('alert')).toContainText('has expired')
  await page.getByRole('button', { name: 'Send again' }).click()
  await expect(page.getByText('A new code is on its way')).toBeVisible()

  const fresh = await mailedCode(application, email)
  await page.evaluate(
    `(() => {
      const clipboardData = new DataTransfer()
      clipboardData.setData('text', ' ${fresh.slice(0, 3)} ${fresh.slice(3)}')
      const paste = new ClipboardEvent('paste', { clipboardData, bubbles: true, cancelable: true })
      document.activeElement.dispatchEvent(paste)
    })()`,
  )
  await expect(heading(page, 'Who is it for?')).toBeVisible()
})

test('no answer is lost on the way back and forward', async ({ page, application }) => {
  const back = page.getByRole('button', { name: 'Back' })
  await page.getByLabel('Your name').fill('Ola Berg')
  await next(page).click()
  await page.getByLabel('Email').fill('ola@mail.example')
  await page.getByLabel('Make a password').fill('ferns-and-embers')
  await back.click()
  await expect(page.getByLabel('Your name')).toHaveValue('Ola Berg')
  await next(page).click()
  await expect(page.getByLabel('Email')).toHaveValue('ola@mail.example')
  await expect(page.getByLabel('Make a password')).toHaveValue('ferns-and-embers')
  await next(page).click()
  await page.getByLabel('Digit 1 of 6').focus()
  await page.keyboard.type(await mailedCode(application, 'ola@mail.example'))

  await next(page).click()
  await page.getByRole('radio', { name: 'Kitchen and table' }).click()
  await page.getByLabel('What exactly?').fill('Mugs')
  await next(page).click()
  await page.getByLabel('Website').fill('mugs.example')
  await page.goBack()
  await expect(page.getByLabel('What exactly?')).toHaveValue('Mugs')
  await page.goBack()
  await expect(page.getByRole('radio', { name: 'Just me' })).toBeChecked()
  await page.goForward()
  await page.goForward()
  await expect(page.getByLabel('Website')).toHaveValue('mugs.example')
})

test('a website that cannot be read keeps nobody out, and leaves no brand behind', async ({
  page,
  application,
}) => {
  await signUp(page, application, 'ola@mail.example', 'ferns-and-embers')
  await next(page).click()
  await page.getByRole('radio', { name: 'Home and decor' }).click()
  await next(page).click()
  await page.getByLabel('Website').fill('offline.example')
  await page.keyboard.press('Enter')
  await expect(page.getByRole('alert')).toContainText('We could not read offline.example')
  await page.getByRole('button', { name: 'Start making ads' }).click()
  await expectApplication(page)
  const { body } = await page.evaluate<{ body: unknown }>(`plivan.request('/api/brands')`)
  expect(body).toEqual({ brands: [] })
})

test.describe('with a key store', () => {
  test.use({ keyStore: true })

  test('a sign-up that was interrupted halfway continues there after a restart', async ({
    page,
    application,
  }) => {
    await signUp(page, application, 'ola@mail.example', 'ferns-and-embers')
    await next(page).click()
    await page.getByRole('radio', { name: 'Home and decor' }).click()
    await next(page).click()
    await expect(page.getByLabel('Website')).toBeVisible()

    const again = await application.restart()
    await expect(heading(again, 'Where can we see your shop?')).toBeVisible()
    await again.getByRole('button', { name: 'Back' }).click()
    await expect(again.getByRole('radio', { name: 'Home and decor' })).toBeChecked()
  })
})
