import { MemoryRouter } from 'react-router'
import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { userEvent } from 'vitest/browser'
import { useUiStore } from '../../frame/ui-store.ts'
import { Toaster } from '../../kit/layers/toaster.tsx'
import { deferred } from '../../testing/deferred.ts'
import { answer, installServer, refusal } from '../../testing/stand-in-bridge.ts'
import { openSupportConversation } from './open-conversation.ts'
import { SupportPopover } from './support-popover.tsx'
import { loadSupport } from './support-store.ts'

test('Escape closes a conversation and keeps its reply, which is told when it could not be sent', async () => {
  const late = deferred<ReturnType<typeof refusal>>()
  installServer((request) =>
    request.startsWith('GET')
      ? answer({ conversations: [{ id: 'a', messages: [] }] })
      : late.promise,
  )
  await loadSupport()
  const screen = await render(
    <MemoryRouter>
      <SupportPopover>
        <button type="button">Help</button>
      </SupportPopover>
      <Toaster />
    </MemoryRouter>,
  )
  const field = screen.getByRole('textbox')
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
  await expect.element(field).toHaveAttribute('readonly')
  await close()
  openSupportConversation('a', 'bell')
  await expect.element(field).toHaveAttribute('readonly')
  await close()
  late.resolve(refusal(400, 'VALIDATION_ERROR', 'Too long'))
  await expect.element(screen.getByText('Too long')).toBeVisible()
})
