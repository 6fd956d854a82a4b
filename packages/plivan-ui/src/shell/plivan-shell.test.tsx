import { createPath, Link, MemoryRouter, useLocation } from 'react-router'
import { expect, test } from 'vitest'
import { render, renderHook } from 'vitest-browser-react'
import { useSupportStore } from '../assistant/support/support-store.ts'
import { usePlivan } from '../core/store/plivan-store.ts'
import { useAnnounceOpened } from '../frame/opened-name.ts'
import { useUiStore } from '../frame/ui-store.ts'
import { ErrorState } from '../kit/layout/error-state.tsx'
import { sessionOf } from '../testing/records.ts'
import { answer, installServer, refusal } from '../testing/stand-in-bridge.ts'
import { PlivanShell } from './plivan-shell.tsx'

const Address = () => <output aria-label="Address">{createPath(useLocation())}</output>

async function openShell(support: object = {}, address = '/library') {
  const requests: string[] = []
  installServer((request) => {
    requests.push(request)
    if (request === 'GET /api/support/messages') return answer(support)
    return request === 'GET /api/tickets'
      ? answer({ tickets: [], cursor: 0 })
      : refusal(404, 'NOT_FOUND')
  })
  usePlivan.setState({ session: sessionOf('ada'), sessionStatus: 'signed-in' })
  const screen = await render(
    <MemoryRouter initialEntries={[address]}>
      <PlivanShell>
        <div className="sticky top-0">
          <Link to="/library?type=video">Filter</Link>
          <Link to="/library/review/v1">Review</Link>
          <Link to="/library">Close</Link>
          <Link to="/data">Elsewhere</Link>
          <Address />
        </div>
        <ErrorState code="NOT_READ" />
        <div className="h-[3000px]" />
      </PlivanShell>
    </MemoryRouter>,
  )
  // The error panel grows when the support contact is loaded.
  await expect.poll(() => useSupportStore.getState().status).toBe('ready')
  return { screen, requests, main: screen.getByRole('main').element() }
}

test('a filter and a review keep the scroll position, another page starts at its top', async () => {
  const { screen, main } = await openShell()
  main.scrollTo(0, 500)
  for (const name of ['Filter', 'Review', 'Close']) {
    await screen.getByRole('link', { name }).click()
    expect(main.scrollTop).toBe(500)
  }
  await screen.getByRole('link', { name: 'Elsewhere' }).click()
  await expect.poll(() => main.scrollTop).toBe(0)
})

test('screen readers hear which page or item has opened', async () => {
  const { screen } = await openShell({}, '/campaigns')
  const told = screen.container.querySelector('p[aria-live=polite]')
  expect(told?.textContent).toBe('Campaigns')
  const item = await renderHook(() => useAnnounceOpened('Campaign: Mugs'))
  await expect.poll(() => told?.textContent).toBe('Campaign: Mugs')
  await item.unmount()
  await expect.poll(() => told?.textContent).toBe('Campaigns')
})

test('the board is read once, and the open assistant makes the page narrower', async () => {
  const { requests, main } = await openShell()
  await expect.poll(() => usePlivan.getState().boardLoaded).toBe(true)
  expect(requests.filter((request) => request === 'GET /api/tickets')).toHaveLength(1)

  const width = main.clientWidth
  useUiStore.getState().open('topbar_button')
  await expect.poll(() => main.clientWidth).toBeLessThan(width)
  useUiStore.getState().close()
  await expect.poll(() => main.clientWidth).toBe(width)
})

test('an error panel offers to contact support, which receives the error code', async () => {
  const { screen } = await openShell()
  const panel = screen.getByRole('alert')
  await panel.getByRole('button', { name: 'Write to our team' }).click()
  const window = screen.getByRole('dialog', { name: 'Help' })
  await expect.element(window.getByText('They see that you are on Library')).toBeVisible()
  expect(useUiStore.getState().support).toMatchObject({
    page: { route: '/library', title: 'Library', errorCode: 'NOT_READ' },
  })
})

test('if the server accepts no support messages, no button leads to support', async () => {
  const { screen } = await openShell({ unsupported: true })
  // The alert contains only its title. There is no action, so the row of buttons is omitted.
  expect(screen.getByRole('alert').element().children).toHaveLength(1)
})

test.each([
  ['answered', 'It is mended'],
  ['gone', 'Ask the assistant'],
])('a link to a conversation that is %s opens the help once', async (id, words) => {
  const said = { author: 'team', text: 'It is mended', createdAt: '2026-03-03T10:00:00Z' }
  const conversations = [{ id: 'answered', title: 'Broken', messages: [said] }]
  const { screen } = await openShell({ conversations }, `/library?type=video&support=${id}`)
  const help = screen.getByRole('dialog', { name: 'Help' })
  await expect.element(help.getByText(words)).toBeVisible()
  await expect.element(screen.getByLabelText('Address')).toHaveTextContent('/library?type=video')
  await help.getByRole('button', { name: 'Close' }).click()
  await expect.element(help).not.toBeInTheDocument()
})
