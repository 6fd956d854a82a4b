import { expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { create } from 'zustand'
import { host } from './hosts.tsx'

test('a layer loads when it first opens and stays mounted after it closes', async () => {
  const useOpen = create(() => ({ open: false }))
  const Layer = () => <p>{useOpen(({ open }) => (open ? 'Open' : 'Closing'))}</p>
  const load = vi.fn<() => Promise<typeof Layer>>(async () => Layer)
  const Host = host(useOpen, ({ open }) => open, load)

  const screen = await render(<Host />)
  expect(load).not.toHaveBeenCalled()
  useOpen.setState({ open: true })
  await expect.element(screen.getByText('Open')).toBeVisible()
  useOpen.setState({ open: false })
  await expect.element(screen.getByText('Closing')).toBeVisible()
})
