import { expect } from '@playwright/test'
import type { Application } from './application.ts'

/** The code of the newest mail to somebody. */
export async function mailedCode(application: Application, to: string) {
  const mail = await application.control('mail', { to })
  expect(mail).toEqual(expect.objectContaining({ code: expect.stringMatching(/^\d{6}$/) }))
  return String(Object(mail).code)
}
