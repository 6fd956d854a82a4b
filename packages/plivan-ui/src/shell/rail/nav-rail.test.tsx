import { MemoryRouter } from 'react-router'
import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { loadCreativesCount, loadProductsCount } from '../../home/entry/counts.ts'
import { sessionOf } from '../../testing/records.ts'
import { answer, installServer } from '../../testing/stand-in-bridge.ts'
import { NavRail } from './nav-rail.tsx'

test.each([
  ['enterprise', 0],
  ['ads', 1],
] as const)(
  'while a new account is led on, the "%s" rail has %i rings',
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

    await Promise.all([loadProductsCount(), loadCreativesCount()])
    await expect.poll(() => ring.elements()).toHaveLength(rings)
  },
)
