import { MemoryRouter } from 'react-router'
import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { page } from 'vitest/browser'
import { useProductsStore } from '../../brands/entry/products-store.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { loadCreativesCount } from '../../home/entry/counts.ts'
import { sessionOf } from '../../testing/records.ts'
import { answer, installServer } from '../../testing/stand-in-bridge.ts'
import { NavRail } from './nav-rail.tsx'

test.each([
  ['enterprise', 0],
  ['ads', 1],
] as const)(
  'while Home shows the first steps, the rail of the platform "%s" has %i setup rings',
  async (platform, rings) => {
    installServer((request) => {
      if (request === 'GET /api/connections') return answer({ meta: { status: 'disconnected' } })
      if (request === 'GET /api/products') return answer({ products: [] })
      return answer({ items: [], hasNextPage: false, endCursor: null, total: 0 })
    })
    usePlivan.setState({ session: sessionOf('ada', { platform }), boardLoaded: true })
    const screen = await render(<NavRail />, { wrapper: MemoryRouter })
    const ring = screen.getByTestId('nav-setup')
    await expect.element(ring).toBeVisible()

    await Promise.all([useProductsStore.getState().load(), loadCreativesCount()])
    await expect.poll(() => ring.elements()).toHaveLength(rings)
  },
)

test('in a very low window the areas scroll while the settings stay in sight', async () => {
  installServer(() => answer({ meta: { status: 'disconnected' } }))
  usePlivan.setState({ session: sessionOf('ada', { platform: 'enterprise' }) })
  await page.viewport(900, 320)
  const screen = await render(
    <MemoryRouter>
      <div className="fixed inset-0 grid">
        <NavRail />
      </div>
    </MemoryRouter>,
  )
  await expect.element(screen.getByTestId('nav-retargeting')).not.toBeInViewport()
  await expect.element(screen.getByTestId('nav-settings')).toBeInViewport({ ratio: 1 })
  await expect.element(screen.getByTestId('account-menu')).toBeInViewport({ ratio: 1 })
})

test('the list of connections closes on another page and stays closed on the way back', async () => {
  installServer(() => answer({ meta: { status: 'disconnected' } }))
  usePlivan.setState({ session: sessionOf('ada') })
  const screen = await render(<NavRail />, { wrapper: MemoryRouter })
  // Navigates without a pointer event, which would already close the list.
  async function goTo(area: string) {
    const item = screen.getByTestId(`nav-${area}`)
    item.element().dispatchEvent(new MouseEvent('click', { bubbles: true, cancelable: true }))
    await expect.element(item).toHaveAttribute('aria-current', 'page')
  }

  await screen.getByTestId('nav-setup').click()
  const list = screen.getByTestId('setup-pop')
  await expect.element(list).toBeVisible()
  await goTo('library')
  await expect.element(list).not.toBeInTheDocument()
  await goTo('home')
  expect(list.query()).toBeNull()
})
