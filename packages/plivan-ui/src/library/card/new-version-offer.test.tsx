import { beforeEach, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { libraryItemOf } from '../../testing/library-items.ts'
import { cardOf, sessionOf } from '../../testing/records.ts'
import { installServer, refusal } from '../../testing/stand-in-bridge.ts'
import { renderAt } from '../../testing/stand-in-shop.tsx'
import { runOf } from '../../testing/ticket-parts.ts'
import { useLibraryEdit } from '../reuse/reused-item.ts'
import { NewVersionOffer } from './new-version-offer.tsx'

beforeEach(() => {
  installServer(() => refusal(404, 'NOT_FOUND'))
  usePlivan.setState({ session: sessionOf('mara'), sessionStatus: 'signed-in' })
})

const DONE = runOf('done')

test.each([
  ['a done chat', '/generate/chat', { execution: DONE }],
  ['a chat with others to review', '/library', { execution: runOf('waiting_review') }],
  ['an archived chat', '/library', { execution: DONE, archivedAt: '2026-11-04T12:00:00Z' }],
])('"New version" for a video of %s leads to %s', async (_, address, more) => {
  const chat = cardOf('chat', { remoteId: 'remote', ...more })
  const job = cardOf('job', { parentRemoteId: 'remote', execution: DONE })
  usePlivan.setState({ tickets: { chat, job } })
  await renderAt('/library', <NewVersionOffer item={libraryItemOf('mug')} ticket={job} />)
  await page.getByRole('button', { name: 'New version' }).click()
  await expect.element(page.getByLabelText('Address')).toHaveTextContent(address)
  expect(useLibraryEdit.getState().item !== null).toBe(address === '/library')
})
