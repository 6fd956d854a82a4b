import { MemoryRouter, useNavigate } from 'react-router'
import { expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { create } from 'zustand'
import { host } from './hosts.tsx'

test('a layer loads when it first opens and stays mounted after it closes', async () => {
  const useOpen = create(() => ({ open: false }))
  const Layer = () => <p>{useOpen(({ open }) => (open ? 'Open' : 'Closing'))}</p>
  const load = vi.fn<() => Promise<typeof Layer>>(async () => Layer)
  const Host = host(useOpen, ({ open }) => open, load)

  const screen = await render(<Host />, { wrapper: MemoryRouter })
  expect(load).not.toHaveBeenCalled()
  useOpen.setState({ open: true })
  await expect.element(screen.getByText('Open')).toBeVisible()
  useOpen.setState({ open: false })
  await expect.element(screen.getByText('Closing')).toBeVisible()
})

test('a dialog closes when the operator goes back, but not when another page opens', async () => {
  const useOpen = create(() => ({ open: true }))
  const Host = host(
    useOpen,
    ({ open }) => open,
    async () => () => null,
    () => useOpen.setState({ open: false }),
  )
  const Ways = () => {
    const navigate = useNavigate()
    return (
      <>
        <button type="button" onClick={() => void navigate('/campaigns')}>
          On
        </button>
        <button type="button" onClick={() => void navigate(-1)}>
          Back
        </button>
      </>
    )
  }
  const screen = await render(
    <MemoryRouter initialEntries={['/library']}>
      <Host />
      <Ways />
    </MemoryRouter>,
  )
  await screen.getByRole('button', { name: 'On' }).click()
  expect(useOpen.getState().open).toBe(true)
  await screen.getByRole('button', { name: 'Back' }).click()
  expect(useOpen.getState().open).toBe(false)
})
