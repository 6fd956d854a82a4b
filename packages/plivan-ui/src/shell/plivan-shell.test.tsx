import { Link, MemoryRouter } from 'react-router'
import { afterEach, expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { enterSupportDoor } from '../assistant/entry/support-door.ts'
import { usePlivan } from '../core/store/plivan-store.ts'
import { useUiStore } from '../frame/ui-store.ts'
import { ErrorState } from '../kit/layout/error-state.tsx'
import { sessionOf } from '../testing/records.ts'
import { answer, installServer, refusal } from '../testing/stand-in-bridge.ts'
import { PlivanShell } from './plivan-shell.tsx'

afterEach(() => enterSupportDoor(null))

async function openShell() {
  const requests: string[] = []
  installServer((request) => {
    requests.push(request)
    return request === 'GET /api/tickets'
      ? answer({ tickets: [], cursor: 0 })
      : refusal(404, 'NOT_FOUND')
  })
  usePlivan.setState({ session: sessionOf('ada'), sessionStatus: 'signed-in' })
  const screen = await render(
    <MemoryRouter initialEntries={['/library']}>
      <PlivanShell>
        <div className="sticky top-0">
          <Link to="/library?type=video">Filter</Link>
          <Link to="/library/review/v1">Review</Link>
          <Link to="/library">Close</Link>
          <Link to="/data">Elsewhere</Link>
        </div>
        <ErrorState code="NOT_READ" />
        <div className="h-[3000px]" />
      </PlivanShell>
    </MemoryRouter>,
  )
  return { screen, requests, main: screen.getByRole('main').element() }
}

test('a filter and a review keep the place on the page, another page starts at its top', async () => {
  const { screen, main } = await openShell()
  main.scrollTo(0, 500)
  for (const name of ['Filter', 'Review', 'Close']) {
    await screen.getByRole('link', { name }).click()
    expect(main.scrollTop).toBe(500)
  }
  await screen.getByRole('link', { name: 'Elsewhere' }).click()
  await expect.poll(() => main.scrollTop).toBe(0)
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

test('error panels offer to write to the support once the support is there', async () => {
  const { screen } = await openShell()
  const panel = screen.getByRole('alert')
  // Only its title: nothing can be done about it yet, so no row of buttons is drawn.
  expect(panel.element().children).toHaveLength(1)
  await screen.unmount()

  enterSupportDoor({
    Contact: ({ code }) => <a href="#support">Ask about {code}</a>,
    Freshness: () => <output>Fresh</output>,
  })
  const again = await openShell()
  const door = again.screen.getByRole('alert').getByRole('link', { name: 'Ask about NOT_READ' })
  await expect.element(door).toBeVisible()
  await expect.element(again.screen.getByText('Fresh')).toBeInTheDocument()
})
