import { expect, type Page } from '@playwright/test'
import { rail } from './accounts.ts'
import type { Application } from './application.ts'

/** The code in the newest mail to this address. */
export async function mailedCode(application: Application, to: string) {
  const mail = await application.control('mail', { to })
  expect(mail).toEqual(expect.objectContaining({ code: expect.stringMatching(/^\d{6}$/) }))
  return String(Object(mail).code)
}

/** Signs in a member who has no password. */
export async function signInByCode(page: Page, application: Application, email: string) {
  await page.evaluate(`plivan.auth.email.start({ email: '${email}' })`)
  const code = await mailedCode(application, email)
  await page.evaluate(`plivan.auth.email.complete({ code: '${code}' })`)
  await page.reload()
  await expect(rail(page)).toBeVisible()
}
