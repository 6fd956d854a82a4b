import { beforeEach, expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { PageErrorBoundary } from './page-error-boundary.tsx'

let failure: Error | undefined

function Page() {
  if (failure) throw failure
  return <p>The page</p>
}

// Silences React, which logs every error that a boundary catches.
beforeEach(() => void vi.spyOn(console, 'error').mockImplementation(() => {}))

test('after a crash, a retry or a move to another page shows content again', async () => {
  failure = new Error('Oh no')
  const at = (path: string) => (
    <PageErrorBoundary resetKey={path}>
      <Page />
    </PageErrorBoundary>
  )
  const screen = await render(at('/data'))
  const page = screen.getByText('The page')
  await expect.element(screen.getByRole('alert')).toBeVisible()
  failure = undefined
  await screen.getByRole('button', { name: 'Try again' }).click()
  await expect.element(page).toBeVisible()

  failure = new Error('Again')
  await screen.rerender(at('/library'))
  await expect.element(screen.getByRole('alert')).toBeVisible()
  failure = undefined
  await screen.rerender(at('/campaigns'))
  await expect.element(page).toBeVisible()
})

test('a page whose script is missing offers to reload the window', async () => {
  failure = new TypeError('Failed to fetch dynamically imported module: /assets/data.js')
  const reload = vi.fn<() => void>()
  const screen = await render(
    <PageErrorBoundary resetKey="/data" reload={reload}>
      <Page />
    </PageErrorBoundary>,
  )
  await screen.getByRole('button', { name: 'Reload' }).click()
  expect(reload).toHaveBeenCalledOnce()
})
