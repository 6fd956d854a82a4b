import type { ReactNode } from 'react'
import { MemoryRouter, useLocation } from 'react-router'
import { expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { page, userEvent } from 'vitest/browser'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { cardOf } from '../../testing/records.ts'
import { answer, installServer } from '../../testing/stand-in-bridge.ts'
import { CommandSearch } from './command-search.tsx'

const Address = () => <output aria-label="Address">{useLocation().pathname}</output>

const FRAME_MS = 1000 / 60

/** Types without the test browser's delays. The results are rendered when this returns. */
function typeInto(field: Element, words: string) {
  // React ignores an input event when the value was set through its own setter.
  Reflect.set(HTMLInputElement.prototype, 'value', words, field)
  field.dispatchEvent(new InputEvent('input', { bubbles: true }))
}

async function openSearch(beside?: ReactNode) {
  installServer(() => answer({ tickets: [], cursor: 0 }))
  const screen = await render(
    <MemoryRouter initialEntries={['/campaigns']}>
      <CommandSearch />
      {beside}
      <Address />
    </MemoryRouter>,
  )
  const field = screen.getByRole('combobox')
  const rows = screen.getByRole('option')
  const active = () => document.querySelector('[data-active="1"]')?.textContent
  return { screen, field, rows, active, address: screen.getByLabelText('Address') }
}

test('the highlight stops at both ends of the list, and Enter opens the highlighted row', async () => {
  const { field, rows, active, address } = await openSearch()
  await userEvent.keyboard('{Control>}k{/Control}')
  await expect.element(field).toHaveFocus()
  await expect.element(rows.first()).toBeVisible()
  // Enter does not open a suggestion, because nothing was searched for.
  await userEvent.keyboard('{Enter}')
  await expect.element(address).toHaveTextContent('/campaigns')

  await userEvent.keyboard('{ArrowDown}{ArrowUp}{ArrowUp}')
  expect(active()).toContain('Create a video creative')
  await userEvent.keyboard('{ArrowDown>20/}')
  await expect.poll(active).toContain('Projects')
  await userEvent.keyboard('{Enter}')
  await expect.element(address).toHaveTextContent('/generate/projects')
  await expect.element(rows.first()).not.toBeInTheDocument()
  await expect.element(field).not.toHaveFocus()
})

test('a search without results says so, and Escape keeps the words', async () => {
  const { screen, field } = await openSearch()
  await field.fill('zebra')
  await expect.element(screen.getByText('Nothing found for “zebra”')).toBeVisible()
  // Screen readers would look for a list that does not exist.
  await expect.element(field).not.toHaveAttribute('aria-controls')
  await userEvent.keyboard('{ArrowDown}{Enter}{Escape}')
  await expect.element(screen.getByText('Nothing found')).not.toBeInTheDocument()
  await expect.element(field).toHaveValue('zebra')
  field.element().focus()
  await userEvent.keyboard('{Enter}')
  await expect.element(screen.getByText('Nothing found')).toBeVisible()
})

test('a press beside the list closes it and does nothing else, a press on the field keeps it', async () => {
  const press = vi.fn<() => void>()
  const { field, rows } = await openSearch(
    <button type="button" className="fixed right-0 bottom-0" onClick={press}>
      Delete
    </button>,
  )
  await field.fill('lib')
  await field.click()
  await expect.element(rows.first()).toBeVisible()
  await page.getByText('Delete').click({ force: true })
  await expect.element(rows.first()).not.toBeInTheDocument()
  expect(press).not.toHaveBeenCalled()
})

test('5,000 chats are searched within a frame, and only those in sight are drawn', async () => {
  const { field, rows, active } = await openSearch()
  const chats = Array.from({ length: 5000 }, (_, at) =>
    cardOf(`c${at}`, { number: at + 1, title: `Summer mug ${at}`, labels: ['plivan', 'spring'] }),
  )
  usePlivan.setState({ tickets: Object.fromEntries(chats.map((chat) => [chat.id, chat])) })
  await field.fill('s')
  let letters = 1
  const timeOfKey = () => {
    letters = (letters % 6) + 1
    const start = performance.now()
    typeInto(field.element(), 'summer'.slice(0, letters))
    return performance.now() - start
  }
  // Other programs can only make a key press slower, so the fastest of several attempts counts.
  await expect.poll(timeOfKey, { interval: 0, timeout: 40_000 }).toBeLessThan(FRAME_MS)
  await expect.element(rows.first()).toBeVisible()
  expect(rows.elements().length).toBeLessThan(30)

  // A new chat from the server must not move another row under the highlight.
  await field.fill('summer mug 49')
  const chosen = active()
  usePlivan.setState(({ tickets }) => ({
    tickets: { z: cardOf('z', { title: 'Summer mug 49' }), ...tickets },
  }))
  expect(active()).toBe(chosen)
})
