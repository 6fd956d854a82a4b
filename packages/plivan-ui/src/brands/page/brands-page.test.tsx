import { MemoryRouter } from 'react-router'
import { beforeEach, expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { page } from 'vitest/browser'
import { brandOf } from '../../testing/records.ts'
import { answer, installServer } from '../../testing/stand-in-bridge.ts'
import { useBrandsStore } from '../entry/brands-store.ts'
import { brandPicture } from './brand-picture.ts'
import { BrandsPage } from './brands-page.tsx'

const FERN = brandOf('fern', { name: 'Fern', analysisStatus: 'ready' })
const EMBER = brandOf('ember', {
  name: 'Ember',
  analysisStatus: 'failed',
  analysisError: 'ember.example does not answer.',
})

/** The request bodies of all changes. */
let sent: unknown[]

beforeEach(async () => {
  sent = []
  installServer((request, body) => {
    if (request === 'GET /api/brands') return answer({ brands: [FERN, EMBER] })
    sent.push(body)
    return answer({ ...FERN, ...Object(body) })
  })
  await render(<BrandsPage />, { wrapper: MemoryRouter })
})

const website = page.getByRole('textbox', { name: 'Website' })
const save = page.getByRole('button', { name: 'Save' })

test('an edit names mistakes before it is sent, and sends only what has changed', async () => {
  await page.getByRole('button', { name: 'Fern', exact: true }).click()
  await website.fill('no address')
  await save.click()
  await expect.element(page.getByText('That does not look like a web address.')).toBeVisible()
  await website.fill('HTTP://fern.example')
  await page.getByRole('textbox', { name: 'Name' }).fill(' ')
  await save.click()
  await expect.element(page.getByText('Give the brand a name.')).toBeVisible()
  expect(sent).toEqual([])

  await page.getByRole('textbox', { name: 'Name' }).fill('Fern & Co ')
  await save.click()
  await expect.element(page.getByRole('button', { name: 'Fern & Co', exact: true })).toBeVisible()
  expect(sent).toEqual([{ name: 'Fern & Co' }])
})

test('an edit keeps what has changed while its dialog was open', async () => {
  await page.getByRole('button', { name: 'Fern', exact: true }).click()
  await useBrandsStore.getState().update('fern', { name: 'Fern & Co' })
  await website.fill('fern-and-co.example')
  await save.click()
  await expect.poll(() => sent.at(-1)).toEqual({ link: 'https://fern-and-co.example' })
})

test('a website that could not be read says why, and can be read again', async () => {
  await expect.element(page.getByTitle('ember.example does not answer.')).toBeVisible()
  await page.getByRole('button', { name: 'Try again' }).click()
  await expect.poll(() => sent.length).toBe(1)
})

test.each([
  [[], 'shot'],
  [['shot.png'], 'hero'],
  [['shot.png', 'hero.png'], undefined],
])('when %j cannot be loaded, the picture is the %s', (failed, source) => {
  const brand = { shotUrl: 'shot.png', heroUrl: 'hero.png' }
  expect(brandPicture(brand, new Set(failed))?.source).toBe(source)
})
