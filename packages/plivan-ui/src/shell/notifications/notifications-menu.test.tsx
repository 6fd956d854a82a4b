import type { PlivanSystemNotification } from '@plivan/contract/bridge.ts'
import { MemoryRouter, useLocation } from 'react-router'
import { expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { useUiStore } from '../../frame/ui-store.ts'
import { GeneratingPanel } from '../../tasks/generating/generating-panel.tsx'
import { cardOf, eventOf } from '../../testing/records.ts'
import { answer, installServer, refusal } from '../../testing/stand-in-bridge.ts'
import { runOf } from '../../testing/ticket-parts.ts'
import { NotificationsMenu } from './notifications-menu.tsx'

const Address = () => <output aria-label="Address">{useLocation().pathname}</output>

const ASKS = { needsInput: true }
const CHATS = { a: cardOf('a', ASKS), b: cardOf('b', ASKS), c: cardOf('c', ASKS) }
const questionOf = (id: number, ticketId: string) => ({
  ...eventOf(id, 'agent.asked', ticketId),
  at: new Date().toISOString(),
  message: `Question ${id}`,
})

async function openBell() {
  const shown: PlivanSystemNotification[] = []
  let click: (route: string) => void = () => {}
  const notifications = {
    show: async (notice: PlivanSystemNotification) => void shown.push(notice),
    onOpen(listener: typeof click) {
      click = listener
      return () => {}
    },
  }
  installServer(() => answer({ tickets: [], cursor: 0 }), { notifications })
  usePlivan.setState({ tickets: CHATS })
  usePlivan.getState().applyEvents([questionOf(1, 'a')])
  const screen = await render(
    <MemoryRouter initialEntries={['/library']}>
      <NotificationsMenu />
      <Address />
    </MemoryRouter>,
  )
  return { screen, shown, click: (route: string) => click(route) }
}

test('a failure in the bell opens its chat, and beside it the panel that can dismiss it', async () => {
  const execution = runOf('failed', { failureCode: 'page_blocked', dismissedAt: null })
  installServer(() => refusal(500, 'INTERNAL'))
  usePlivan.setState({ tickets: { a: cardOf('a', { execution }) }, boardLoaded: true })
  const screen = await render(
    <MemoryRouter initialEntries={['/library']}>
      <NotificationsMenu />
      <GeneratingPanel />
      <Address />
    </MemoryRouter>,
  )
  await screen.getByTestId('notifications-button').click()
  await screen.getByTestId('notifications-item').click()
  await expect.element(screen.getByLabelText('Address')).toHaveTextContent('/generate/a')
  await expect.element(screen.getByRole('button', { name: 'Dismiss' })).toBeVisible()
  expect(useUiStore.getState().generatingOpen).toBe(true)
})

test('simultaneous events ring once, and cause system notifications only without focus', async () => {
  const notes = vi.spyOn(OscillatorNode.prototype, 'start')
  const focus = vi.spyOn(document, 'hasFocus').mockReturnValue(false)
  const { screen, shown, click } = await openBell()
  // Browsers allow sound only after a click.
  await screen.getByTestId('notifications-button').click()
  const { applyEvents } = usePlivan.getState()

  applyEvents([questionOf(2, 'a'), questionOf(3, 'b')])
  applyEvents([questionOf(4, 'c')])
  expect(shown.map(({ body }) => body)).toEqual(['Question 2', 'Question 3', 'Question 4'])
  // A single chime plays two notes.
  await expect.poll(() => notes.mock.calls.length).toBe(2)

  focus.mockReturnValue(true)
  applyEvents([questionOf(5, 'a')])
  expect(shown).toHaveLength(3)
  click('/generate/b')
  await expect.element(screen.getByLabelText('Address')).toHaveTextContent('/generate/b')
})

test('a focused window announces news to screen readers, even a repeated text', async () => {
  vi.spyOn(document, 'hasFocus').mockReturnValue(true)
  const { screen } = await openBell()
  const { applyEvents } = usePlivan.getState()
  const told = screen.getByText(/: Which one\?$/)

  applyEvents([{ ...questionOf(2, 'a'), message: 'Which one?' }])
  await expect.element(told).toBeInTheDocument()
  const first = told.element()
  expect(first.closest('[aria-live=polite]')).not.toBeNull()
  applyEvents([{ ...questionOf(3, 'a'), message: 'Which one?' }])
  await expect.poll(() => first.isConnected).toBe(false)
  await expect.element(told).toBeInTheDocument()
})

test('only the operator’s chats cause notifications, new ones once they are listed', async () => {
  vi.spyOn(document, 'hasFocus').mockReturnValue(false)
  const { shown } = await openBell()
  usePlivan.setState({ boardLoaded: true })
  usePlivan.getState().applyEvents([questionOf(2, 'of a colleague'), questionOf(3, 'new')])
  expect(shown).toEqual([])
  usePlivan.getState().upsertTicket(cardOf('new', ASKS))
  usePlivan.getState().applyEvents([questionOf(4, 'a')])
  expect(shown.map(({ body }) => body)).toEqual(['Question 3', 'Question 4'])
})

test('a row of the bell opens its chat and closes the bell', async () => {
  const { screen } = await openBell()
  const bell = screen.getByTestId('notifications-button')
  await expect.element(bell).toHaveAttribute('data-unread', '1')
  await bell.click()
  await screen.getByRole('button', { name: 'Question 1' }).click()
  await expect.element(screen.getByLabelText('Address')).toHaveTextContent('/generate/a')
  await expect.element(screen.getByTestId('notifications-menu')).not.toBeInTheDocument()
})

test('the bell closes on another page and stays closed on the way back', async () => {
  const { screen, click } = await openBell()
  await screen.getByTestId('notifications-button').click()
  const menu = screen.getByTestId('notifications-menu')
  await expect.element(menu).toBeVisible()
  click('/generate/b')
  await expect.element(menu).not.toBeInTheDocument()
  click('/library')
  await expect.element(screen.getByLabelText('Address')).toHaveTextContent('/library')
  await expect.element(menu).not.toBeInTheDocument()
})
