import { expect } from '@playwright/test'
import { test } from './support/desk.ts'

test('a sign-in with Google shows its page in a browser window', async ({ page, desk }) => {
  await page.getByRole('button', { name: 'Log in' }).click()
  await page.getByRole('button', { name: 'Continue with Google' }).click()
  await expect(page.getByText('Waiting for your sign-in')).toBeVisible()
  await expect.poll(desk.activeWindow).toContain('Sign in to Zorvel Marketing')
  await desk.closeBrowser()
})
