import { QueryClientProvider } from '@tanstack/react-query'
import { MemoryRouter } from 'react-router'
import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { queryClient } from '../../core/reads/query-client.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { sessionOf } from '../../testing/records.ts'
import { answer, installServer, refusal } from '../../testing/stand-in-bridge.ts'
import { loadCreativesCount } from '../entry/counts.ts'
import { EnterpriseHome } from './enterprise-home.tsx'

const MUG = { slug: 'mug', name: 'Speckle mug', imageUrl: null }

test('a half-filled form for a new product stays open when the first steps disappear', async () => {
  let total = 0
  installServer((request) => {
    if (request === 'GET /api/products') return answer({ products: [MUG] })
    return request.startsWith('GET /api/library')
      ? answer({ items: [], hasNextPage: false, endCursor: null, total })
      : refusal(503, 'UPSTREAM_UNAVAILABLE')
  })
  usePlivan.setState({ session: sessionOf('ada', { platform: 'enterprise' }), boardLoaded: true })
  const screen = await render(
    <QueryClientProvider client={queryClient}>
      <MemoryRouter>
        <EnterpriseHome />
      </MemoryRouter>
    </QueryClientProvider>,
  )
  await screen.getByText('Add a product').click()
  await screen.getByRole('button', { name: 'Add a product', exact: true }).click()
  const name = screen.getByLabelText('Name')
  await name.fill('Half a name')
  total = 1
  await loadCreativesCount({ force: true })
  await expect.element(name).toHaveValue('Half a name')
})
