import { MemoryRouter } from 'react-router'
import { expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { PageHead } from './page-head.tsx'

test('a narrow page puts the actions below the title instead of squeezing it', async () => {
  const head = (
    <PageHead title="Campaigns" actions={<button className="w-70">New campaign</button>} />
  )
  const screen = await render(<div style={{ width: 800 }}>{head}</div>)
  const top = (name: string) =>
    screen.getByRole('button', { name }).element().getBoundingClientRect().top
  const title = screen.getByRole('heading', { name: 'Campaigns' }).element()
  expect(top('New campaign')).toBe(title.getBoundingClientRect().top)
  await screen.rerender(<div style={{ width: 400 }}>{head}</div>)
  expect(top('New campaign')).toBeGreaterThan(title.getBoundingClientRect().bottom)
})

test('crumbs take the place of the title', async () => {
  const onSelect = vi.fn<() => void>()
  const crumbs = [
    { label: 'Campaigns', to: '/campaigns' },
    { label: 'Spring', onSelect },
    { label: 'Candles' },
  ]
  const screen = await render(<PageHead title="Unseen" crumbs={crumbs} />, {
    wrapper: MemoryRouter,
  })
  await expect.element(screen.getByRole('navigation')).toHaveTextContent('Campaigns/Spring/Candles')
  await expect.element(screen.getByText('Candles')).toHaveAttribute('aria-current', 'page')
  expect(screen.getByText('Unseen').query()).toBeNull()
  await screen.getByRole('button', { name: 'Spring' }).click()
  expect(onSelect).toHaveBeenCalledOnce()
})
