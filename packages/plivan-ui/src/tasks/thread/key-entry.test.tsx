import { MemoryRouter } from 'react-router'
import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { page, userEvent } from 'vitest/browser'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { snapshotOf } from '../../testing/records.ts'
import { installServer, refusal } from '../../testing/stand-in-bridge.ts'
import { requestOf } from '../../testing/ticket-parts.ts'
import { writeFollowup } from '../compose/followup/followup-words.ts'
import { READING_MS } from '../model/constants.ts'
import { rememberKeyEntry } from './key-entry.ts'
import { TaskOverlay } from './task-overlay.tsx'

test('pressing Enter several times to open a chat does not send its unsent message', async () => {
  const sent: unknown[] = []
  installServer((request, body) => {
    if (request.endsWith('/messages')) sent.push(body)
    return refusal(404, 'NOT_FOUND')
  })
  usePlivan.setState({ snapshots: { a: { ...snapshotOf('a'), requests: [requestOf()] } } })
  writeFollowup('a', 'Not finished yet')
  await render(
    <>
      <button type="button" onClick={(event) => rememberKeyEntry('a', event)}>
        Chat a
      </button>
      <TaskOverlay ticketId="a" placement="inline" container={document.body} onClose={() => {}} />
    </>,
    { wrapper: MemoryRouter },
  )
  const row = page.getByRole('button', { name: 'Chat a' })
  const box = page.getByRole('textbox', { name: 'Message' })
  await row.click({ force: true })
  await expect.element(box).not.toHaveFocus()

  row.element().focus()
  await userEvent.keyboard('{Enter}{Enter}{Enter}')
  await expect.element(box).toHaveFocus()
  await expect.element(box).toHaveValue('Not finished yet')
  expect(sent).toEqual([])

  await new Promise((resolve) => setTimeout(resolve, READING_MS))
  await userEvent.keyboard('{Enter}')
  await expect.poll(() => sent).toHaveLength(1)
})
