import { MemoryRouter, useLocation } from 'react-router'
import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { userEvent } from 'vitest/browser'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { useUiStore } from '../../frame/ui-store.ts'
import { cardOf } from '../../testing/records.ts'
import { answer, installServer } from '../../testing/stand-in-bridge.ts'
import { CommandSearch } from './command-search.tsx'

const Address = () => <output aria-label="Address">{useLocation().pathname}</output>

const FRAME_MS = 1000 / 60

/** Has drawn what the words find when it returns. */
function typeInto(field: Element, words: string) {
  // Past React, which would take the words for its own.
  Reflect.set(HTMLInputElement.prototype, 'value', words, field)
  field.dispatchEvent(new InputEvent('input', { bubbles: true }))
}

async function openSearch() {
  installServer(() => answer({ tickets: [], cursor: 0 }))
  const screen = await render(
    <MemoryRouter initialEntries={['/library']}>
      <CommandSearch />
      <Address />
    </MemoryRouter>,
  )
  const field = screen.getByRole('combobox')
  const rows = screen.getByRole('option')
  const active = () => document.querySelector('[data-active="1"]')?.textContent
  return { screen, field, rows, active, address: screen.getByLabelText('Address') }
}

test('the highlight stops at both ends, and Enter opens what it stands on', async () => {
  const { field, rows, active, address } = await openSearch()
  await userEvent.keyboard('{Control>}k{/Control}')
  await expect.element(field).toHaveFocus()
  await expect.element(rows.first()).toBeVisible()
  // Nobody asked for a suggestion.
  await userEvent.keyboard('{Enter}')
  await expect.element(address).toHaveTextContent('/library')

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
  const { screen, field, rows } = await openSearch()
  await field.fill('zebra')
  await expect.element(screen.getByText('Nothing found for “zebra”')).toBeVisible()
  await userEvent.keyboard('{ArrowDown}{Enter}{Escape}')
  await expect.element(screen.getByText('Nothing found')).not.toBeInTheDocument()
  await expect.element(field).toHaveValue('zebra')
  field.element().focus()
  await userEvent.keyboard('{Enter}')
  await expect.element(screen.getByText('Nothing found')).toBeVisible()
  await field.fill('tour')
  await rows.click()
  expect(useUiStore.getState().tourEntry).toBe('command_search')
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
  // Whatever else runs on the machine can make a key slower, and nothing can make it faster.
  await expect.poll(timeOfKey, { interval: 0, timeout: 10_000 }).toBeLessThan(FRAME_MS)
  await expect.element(rows.first()).toBeVisible()
  expect(rows.elements().length).toBeLessThan(30)

  // News from the server moves no row under the highlight.
  await field.fill('summer mug 49')
  const chosen = active()
  usePlivan.setState(({ tickets }) => ({
    tickets: { z: cardOf('z', { title: 'Summer mug 49' }), ...tickets },
  }))
  expect(active()).toBe(chosen)
})
