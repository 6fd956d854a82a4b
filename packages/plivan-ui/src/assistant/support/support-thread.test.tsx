import type { PlivanResponse } from '@plivan/contract/bridge.ts'
import { Link, MemoryRouter } from 'react-router'
import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { userEvent } from 'vitest/browser'
import { useUiStore } from '../../frame/ui-store.ts'
import { Toaster } from '../../kit/layers/toaster.tsx'
import { deferred } from '../../testing/deferred.ts'
import { answer, installServer, refusal } from '../../testing/stand-in-bridge.ts'
import { HelpButton } from './help-button.tsx'
import { openSupportConversation } from './open-conversation.ts'
import { loadSupport } from './support-store.ts'

/**
 * Opens the help of a shop with one conversation. A sent reply stays pending until the test
 * resolves it.
 */
async function open() {
  const late = deferred<PlivanResponse>()
  installServer((request) =>
    request.startsWith('GET')
      ? answer({ conversations: [{ id: 'a', messages: [] }] })
      : late.promise,
  )
  await loadSupport()
  const screen = await render(
    <MemoryRouter>
      <HelpButton />
      <Link to="/library">Library</Link>
      <Toaster />
    </MemoryRouter>,
  )
  return { late, screen, field: screen.getByRole('textbox') }
}

test('Escape closes a conversation and keeps its reply, and a reply that fails is reported', async () => {
  const { late, screen, field } = await open()
  const send = screen.getByRole('button', { name: 'Send' })
  const close = async () => {
    await userEvent.keyboard('{Escape}')
    await expect.element(field).not.toBeInTheDocument()
    expect(useUiStore.getState().support).toBeNull()
  }
  openSupportConversation('a', 'bell')
  await field.fill('Half a page')
  await close()

  openSupportConversation('a', 'bell')
  await expect.element(field).toHaveValue('Half a page')
  await field.fill('A page')
  await userEvent.keyboard('{Enter}')
  await expect.element(send).toHaveAttribute('aria-disabled', 'true')
  await close()
  openSupportConversation('a', 'bell')
  await expect.element(send).toHaveAttribute('aria-disabled', 'true')
  await close()
  late.resolve(refusal(400, 'VALIDATION_ERROR', 'Too long'))
  await expect.element(screen.getByText('Too long')).toBeVisible()
})

test('text that is typed while a reply is being sent stays for the next one', async () => {
  const { late, field } = await open()
  openSupportConversation('a', 'bell')
  await field.fill('Both on Friday')
  await userEvent.keyboard('{Enter} And one')
  await expect.element(field).toHaveValue('Both on Friday And one')
  late.resolve(answer({}))
  await expect.element(field).toHaveValue('And one')
  await userEvent.keyboard(' more')
  await expect.element(field).toHaveValue('And one more')
})

test('a conversation stays open while its reply is written, even if another page opens', async () => {
  const { screen, field } = await open()
  const library = screen.getByRole('link', { includeHidden: true }).element()
  openSupportConversation('a', 'bell')
  await field.fill('Both on')
  if (library instanceof HTMLElement) library.click()
  await userEvent.keyboard(' Friday')
  await expect.element(field).toHaveValue('Both on Friday')
})
