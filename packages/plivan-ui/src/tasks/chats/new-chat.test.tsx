import { createMemoryRouter, RouterProvider } from 'react-router'
import { expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { page } from 'vitest/browser'
import { ROUTES } from '../../core/routes.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { sessionOf } from '../../testing/records.ts'
import { installServer, refusal } from '../../testing/stand-in-bridge.ts'
import { TasksRoute } from './tasks-route.tsx'

// Another test in this window may have started a chat, which the page reads as it is imported.
vi.hoisted(() => sessionStorage.clear())

test('the message box takes the focus for the first chat of a company', async () => {
  installServer(() => refusal(404, 'NOT_FOUND'))
  const session = sessionOf('mara', { platform: 'enterprise' })
  usePlivan.setState({ session, boardLoaded: true })
  const router = createMemoryRouter([{ path: '/generate/:id?', element: <TasksRoute /> }], {
    initialEntries: [ROUTES.tasks],
  })
  await render(<RouterProvider router={router} />)
  await expect.element(page.getByRole('link', { name: 'Start a chat' })).toBeVisible()
  await router.navigate(ROUTES.tasksNew)
  await expect.poll(() => document.activeElement?.tagName).toBe('TEXTAREA')
})
