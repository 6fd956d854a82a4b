import { createMemoryRouter, RouterProvider } from 'react-router'
import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { page } from 'vitest/browser'
import { ROUTES } from '../../core/routes.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { Toaster } from '../../kit/layers/toaster.tsx'
import { showChatLibrary } from '../../library/entry/chat-library.ts'
import { cardOf, sessionOf, snapshotOf } from '../../testing/records.ts'
import { answer, installServer, refusal } from '../../testing/stand-in-bridge.ts'
import { useComposeStore } from '../entry/compose-store.ts'
import { TasksRoute } from './tasks-route.tsx'

const NILS = { id: 'nils', name: 'Nils Berg', email: 'nils@a.example', isOwner: false }

test('an open chat of a colleague is shown beside the list of their chats', async () => {
  let members = [NILS]
  const chats = { own: 'mara', theirs: 'nils' }
  const listOf = (userId: string) =>
    Object.entries(chats)
      .filter(([, createdByUserId]) => createdByUserId === userId)
      .map(([id, createdByUserId]) => cardOf(id, { createdByUserId }))
  installServer((request) => {
    if (request === 'GET /api/team') return answer({ members, manageUrl: null })
    if (!request.startsWith('GET /api/tickets?') && request !== 'GET /api/tickets') {
      return refusal(404, 'NOT_FOUND')
    }
    const isArchive = request.includes('archived=')
    const tickets = isArchive ? [] : listOf(request.includes('member=nils') ? 'nils' : 'mara')
    return answer({ tickets, cursor: 1 })
  })
  const snapshots = Object.fromEntries(
    Object.entries(chats).map(([id, createdByUserId]) => [
      id,
      { ...snapshotOf(id), ticket: cardOf(id, { createdByUserId }) },
    ]),
  )
  usePlivan.setState({ session: sessionOf('mara'), sessionStatus: 'signed-in', snapshots })
  await usePlivan.getState().loadBoard()
  const router = createMemoryRouter([{ path: '/generate/:id?', element: <TasksRoute /> }], {
    initialEntries: [ROUTES.tasks],
  })
  await render(<RouterProvider router={router} />)
  const whose = page.getByRole('combobox', { name: 'Whose chats' })
  await expect.element(whose).toHaveTextContent('My chats')

  for (const [id, name] of [
    ['theirs', 'Nils Berg'],
    ['own', 'My chats'],
    ['theirs', 'Nils Berg'],
  ] as const) {
    await router.navigate(ROUTES.task(id))
    await expect.element(whose).toHaveTextContent(name)
    await expect.element(page.getByRole('link', { name: `Chat ${id}` })).toBeVisible()
    expect(router.state.location.pathname).toBe(ROUTES.task(id))
  }

  // A colleague's list that was shown because of an open chat closes with the chat. A list that was
  // picked stays.
  await router.navigate(ROUTES.tasks)
  await expect.element(whose).toHaveTextContent('My chats')
  await router.navigate(ROUTES.task('own'))
  await whose.click()
  await page.getByRole('option', { name: 'Nils Berg' }).click()
  await expect.poll(() => router.state.location.pathname).toBe(ROUTES.tasks)
  await router.navigate(ROUTES.task('theirs'))
  await router.navigate(ROUTES.tasks)
  await expect.element(whose).toHaveTextContent('Nils Berg')

  // Nils is removed from the team, and his chats now belong to Mara.
  await router.navigate(ROUTES.task('theirs'))
  members = []
  chats.theirs = 'mara'
  await usePlivan.getState().loadBoard()
  await expect.element(whose).toHaveTextContent('My chats')
  await expect.element(page.getByRole('link', { name: 'Chat own' })).toBeVisible()
  expect(router.state.location.pathname).toBe(ROUTES.task('theirs'))
})

test('"New" returns to a half-written request, and a second press clears it', async () => {
  installServer(() => refusal(404, 'NOT_FOUND'))
  usePlivan.setState({ session: sessionOf('mara'), snapshots: { a: snapshotOf('a') } })
  useComposeStore.getState().write('A video for gifts')
  const router = createMemoryRouter([{ path: '/generate/:id?', element: <TasksRoute /> }], {
    initialEntries: [ROUTES.task('a')],
  })
  await render(
    <>
      <RouterProvider router={router} />
      <Toaster />
    </>,
  )
  const list = page.getByRole('complementary', { name: 'Chats' })
  await list.getByRole('link', { name: 'New' }).dblClick()
  await expect.poll(() => router.state.location.pathname).toBe(ROUTES.tasks)
  expect(useComposeStore.getState().words).toBe('A video for gifts')
  await list.getByRole('link', { name: 'New' }).click()
  await expect.poll(() => useComposeStore.getState().words).toBe('')
  useComposeStore.getState().write('Four pictures')
  await page.getByText('Undo', { exact: true }).click()
  expect(useComposeStore.getState().words).toBe('A video for gifts\nFour pictures')
})

test('the Library beside a chat keeps its width when another chat is opened', async () => {
  installServer(() => refusal(404, 'NOT_FOUND'))
  usePlivan.setState({ session: sessionOf('mara'), snapshots: { a: snapshotOf('a') } })
  showChatLibrary(true)
  const router = createMemoryRouter([{ path: '/generate/:id?', element: <TasksRoute /> }], {
    initialEntries: [ROUTES.task('a')],
  })
  await render(<RouterProvider router={router} />)
  await page.getByRole('button', { name: 'Wider' }).click()
  const narrower = page.getByRole('button', { name: 'Narrower' }).element()
  await router.navigate(ROUTES.task('b'))
  await expect.element(page.getByText('This chat is not there any more').first()).toBeVisible()
  expect(narrower).toBeVisible()
})
