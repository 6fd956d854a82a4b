import { ScriptsRequestSchema } from '@plivan/contract/records/creative.ts'
import type { Product } from '@plivan/contract/records/product.ts'
import axe from 'axe-core'
import { MemoryRouter } from 'react-router'
import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { page, userEvent } from 'vitest/browser'
import { creditsAdapter } from '../account/entry/credits.ts'
import { usePlivan } from '../core/store/plivan-store.ts'
import { useUiStore } from '../frame/ui-store.ts'
import { sessionOf } from '../testing/records.ts'
import { answer, installServer, refusal } from '../testing/stand-in-bridge.ts'
import { PlivanPage } from './plivan-page.tsx'

const MUG = { slug: 'mug', name: 'Mug', imageUrl: null, industry: 'kitchen' }
const PAN = { ...MUG, slug: 'pan', name: 'Pan' }

function scriptsFor(body: unknown) {
  const { formats } = ScriptsRequestSchema.parse(body)
  return formats.map((format, at) => ({
    format,
    angle: '',
    hook: `Opening ${at + 1}`,
    body: 'Body',
    callToAction: 'Buy',
  }))
}

/** Shows the page of a shop, and gives the names of all requests. */
async function open({
  products = [MUG, PAN],
  balance = 5000,
}: {
  products?: Product[]
  balance?: number
}) {
  const asked: string[] = []
  installServer((request, body) => {
    asked.push(request)
    if (request === 'GET /api/products') return answer({ products })
    if (request === 'GET /api/credits') return answer({ source: 'zorvel', balance })
    if (request.startsWith('GET /api/credits/ledger')) return answer({ rows: [] })
    if (request.startsWith('GET /api/state')) return answer({ entries: [] })
    if (request === 'POST /api/creative/scripts') {
      return answer({ product: 'mug', scripts: scriptsFor(body) })
    }
    return refusal(500, 'INTERNAL', 'Off today')
  })
  const plan = { plan: 'plivan', subscription: { status: 'active', graceUntil: null } }
  usePlivan.setState({ session: sessionOf('ada', plan), sessionStatus: 'signed-in' })
  await creditsAdapter.get().refresh()
  const { container } = await render(
    <MemoryRouter initialEntries={['/plivan']}>
      <PlivanPage />
    </MemoryRouter>,
  )
  return { asked, container }
}

const button = (name: string | RegExp) => page.getByRole('button', { name })

const violationsOf = async (container: Element) =>
  (await axe.run(container)).violations.map(({ id, nodes }) => [id, nodes.map(({ html }) => html)])

test('scripts open and close with the keyboard, and everybody can use the page', async () => {
  const { container } = await open({})
  await button('Write the scripts first').click()
  await expect.element(page.getByRole('region', { name: 'Scripts' })).toHaveFocus()
  const first = button(/Gift reaction .* of 15 s/)
  await expect.element(first).toBeVisible()
  first.element().focus()
  await userEvent.keyboard('{Enter}')
  await expect.element(page.getByLabelText('Middle')).toHaveValue('Body')
  expect(await violationsOf(container)).toEqual([])
  await userEvent.keyboard('{Tab}{Escape}')
  await expect.element(page.getByLabelText('Middle')).not.toBeInTheDocument()
  await expect.element(first).toHaveFocus()
  await page.getByRole('button', { name: 'Pictures', exact: true }).click()
  await expect.element(button('Make 4 pictures')).toBeVisible()
  expect(await violationsOf(container)).toEqual([])
})

test('an impatient press for the free scripts buys nothing, and the scripts come into sight', async () => {
  const { asked } = await open({})
  await button('Write the scripts first').dblClick({ delay: 60 })
  await expect.element(button('Make 4 videos')).toBeVisible()
  await expect.element(page.getByRole('region', { name: 'Scripts' })).toBeInViewport()
  expect(asked).not.toContain('POST /api/tickets')
})

test('too few credits lead to buying some, and nothing is sent', async () => {
  const { asked } = await open({ balance: 100 })
  await page.getByRole('button', { name: 'Pictures', exact: true }).click()
  await button('Make 4 pictures').click()
  await expect.poll(() => useUiStore.getState().creditsBuyOpen).toBe(true)
  expect(asked).not.toContain('POST /api/tickets')
})

test('a refusal is told beside the button, which tries again', async () => {
  const { asked } = await open({})
  await page.getByRole('button', { name: 'Pictures', exact: true }).click()
  await button('Make 4 pictures').click()
  await expect.element(page.getByRole('alert')).toHaveTextContent('Off today')
  await button('Try again').click()
  await expect.poll(() => asked.filter((name) => name === 'POST /api/tickets').length).toBe(2)
})

test('a shop without products begins by adding one', async () => {
  await open({ products: [] })
  await button('Add your first product').click()
  await expect.element(page.getByRole('dialog', { name: 'Add a product' })).toBeVisible()
})
