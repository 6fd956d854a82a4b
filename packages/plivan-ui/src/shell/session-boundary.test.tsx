import { MemoryRouter, parsePath, useLocation } from 'react-router'
import { afterEach, expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { usePlivan } from '../core/store/plivan-store.ts'
import { toast } from '../kit/layers/toast.tsx'
import { sessionOf } from '../testing/records.ts'
import { installServer, refusal } from '../testing/stand-in-bridge.ts'
import { SessionBoundary } from './session-boundary.tsx'

function Address() {
  const { pathname, search, state } = useLocation()
  return <output>{`${pathname}${search} ${JSON.stringify(state)}`}</output>
}

async function openAt(address: string, state: object | null = null) {
  const screen = await render(
    <MemoryRouter initialEntries={[{ ...parsePath(address), state }]}>
      <Address />
      <SessionBoundary>The application</SessionBoundary>
    </MemoryRouter>,
  )
  return { screen, address: screen.getByRole('status').first() }
}

// Toasts from the previous test would reappear.
afterEach(() => void toast.dismiss())

const session = sessionOf('ada', { platform: 'enterprise' })
const signedIn = { session, sessionStatus: 'signed-in' } as const

test('a session that ends leads to the sign-in, which returns to the same page', async () => {
  installServer(() => refusal(404, 'NOT_FOUND'))
  usePlivan.setState(signedIn)
  const { screen, address } = await openAt('/library/text/a?type=video', { textVersionId: 'b' })
  usePlivan.getState().endSession('desktop_main')
  await expect.element(address).toHaveTextContent('/login')
  await expect.element(screen.getByText('Your session has ended')).toBeVisible()
  expect(usePlivan.getState().sessionEnded).toBe(false)
  usePlivan.setState(signedIn)
  await expect
    .element(address)
    .toHaveTextContent('/library/text/a?type=video {"textVersionId":"b"}')
})

test('the note that a session has ended disappears at the next sign-in', async () => {
  installServer(() => refusal(404, 'NOT_FOUND'))
  usePlivan.setState(signedIn)
  const { screen } = await openAt('/library')
  usePlivan.getState().endSession('desktop_main')
  await expect.element(screen.getByText('Your session has ended')).toBeVisible()
  usePlivan.setState(signedIn)
  // The timeout is shorter than the toast's own duration.
  await expect
    .element(screen.getByText('Your session has ended'), { timeout: 3000 })
    .not.toBeInTheDocument()
})

test('a sign-out by choice leads to the sign-in, which remembers no page', async () => {
  installServer(() => refusal(404, 'NOT_FOUND'))
  usePlivan.setState(signedIn)
  const { screen, address } = await openAt('/library')
  toast('Chat 12 is archived', { duration: 9000 })
  await usePlivan.getState().signOut()
  await expect.element(address).toHaveTextContent('/login null')
  await expect
    .element(screen.getByText('Chat 12 is archived'), { timeout: 3000 })
    .not.toBeInTheDocument()
  expect(screen.getByText('Your session has ended').query()).toBeNull()
})

test('a window that starts signed out keeps its address', async () => {
  installServer(() => refusal(401, 'UNAUTHORIZED'))
  const { address } = await openAt('/library')
  await expect.poll(() => usePlivan.getState().sessionStatus).toBe('signed-out')
  await expect.element(address).toHaveTextContent('/library null')
})
