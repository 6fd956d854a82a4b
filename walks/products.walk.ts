import { readFileSync } from 'node:fs'
import { expect } from '@playwright/test'
import { signIn } from './support/accounts.ts'
import { test } from './support/application.ts'

const PHOTO = 'packages/plivan-service/media/pictures/another-cup.webp'

test('a new product is read from its page and added to the message', async ({ page }) => {
  await signIn(page)
  await page.getByTestId('nav-tasks').click()
  await page.getByRole('button', { name: 'Product', exact: true }).click()
  await page.getByRole('menuitem', { name: 'One of your products' }).click()
  await page.getByRole('button', { name: /New product/ }).click()

  const dialog = page.getByRole('dialog', { name: 'Add a product' })
  const address = dialog.getByLabel('Address of the product’s page')
  await address.fill('offline.example/cups/blue-cup')
  await page.keyboard.press('Enter')
  await expect(dialog.getByText('offline.example does not answer.')).toBeVisible()
  await address.fill('fern.example/cups/blue-cup')
  await page.keyboard.press('Enter')
  await expect(dialog.getByLabel('Name')).toHaveValue('Blue cup')

  const photo = { name: 'cup.webp', mimeType: 'image/webp', buffer: readFileSync(PHOTO) }
  await dialog.locator('input[type=file]').setInputFiles(photo)
  await dialog.getByRole('combobox', { name: 'Industry' }).click()
  await page.getByRole('option', { name: 'Kitchen' }).click()
  await dialog.getByRole('button', { name: 'Add product' }).click()
  await expect(dialog).toBeHidden()
  await expect(page.getByRole('button', { name: 'Remove Blue cup' })).toBeVisible()
})
