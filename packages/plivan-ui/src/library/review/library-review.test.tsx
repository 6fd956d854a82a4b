import { flushSync } from 'react-dom'
import { beforeEach, expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { deferred } from '../../testing/deferred.ts'
import { libraryItemOf } from '../../testing/library-items.ts'
import { cardOf, sessionOf, snapshotOf } from '../../testing/records.ts'
import { answer, installServer } from '../../testing/stand-in-bridge.ts'
import { renderAt } from '../../testing/stand-in-shop.tsx'
import { runOf, variantOf } from '../../testing/ticket-parts.ts'
import { useReviewNote } from '../../work/record/review-note.ts'
import { ReviewActions } from '../card/review-actions.tsx'
import { ListedRowsContext } from '../items/text-version.ts'
import { LibraryReview } from './library-review.tsx'

const variants = ['a', 'b', 'c'].map((id) => variantOf(id, { ticketId: 'chat' }))
const execution = runOf('waiting_review', { gate: 'video' })
const ticket = cardOf('chat', { remoteId: 'remote', execution, variants })

beforeEach(() => {
  usePlivan.setState({
    session: sessionOf('mara'),
    sessionStatus: 'signed-in',
    tickets: { chat: ticket },
    boardLoaded: true,
  })
})

test('a verdict opens the next video, but does not reopen a closed window', async () => {
  let verdict = deferred<ReturnType<typeof answer>>()
  installServer(() => verdict.promise)
  await renderAt('/library/review/a', <LibraryReview />)
  const approve = page.getByRole('button', { name: 'Approve', exact: true })
  const address = page.getByLabelText('Address')
  const decided = (revision: number) =>
    verdict.resolve(answer({ ...snapshotOf('chat'), ticket: { ...ticket, revision } }))
  await approve.click()
  decided(2)
  await expect.element(address).toHaveTextContent('/library/review/b')

  verdict = deferred()
  await approve.click()
  await userEvent.keyboard('{Escape}')
  await expect.element(page.getByRole('dialog')).not.toBeInTheDocument()
  decided(3)
  await expect.element(page.getByText('“b” is approved')).toBeVisible()
  await expect.element(address).toHaveTextContent(/^\/library$/)
})

test('a press that was meant for the version before does not approve a newer one', async () => {
  const approved: unknown[] = []
  installServer((request, body) => {
    if (request.endsWith('/approve')) approved.push(body)
    return new Promise(() => {})
  })
  await renderAt('/library/review/a', <LibraryReview />)
  const approve = page.getByRole('button', { name: 'Approve', exact: true })
  await approve.hover()
  const newer = variants.map((variant) => ({ ...variant, version: 2 }))
  flushSync(() => usePlivan.setState({ tickets: { chat: { ...ticket, variants: newer } } }))
  approve.element().dispatchEvent(new MouseEvent('click', { bubbles: true }))
  expect(approved).toEqual([])
  await approve.click()
  await expect.poll(() => approved).toMatchObject([{ variantIds: ['a'], version: 2 }])
})

test('videos that were renamed in the Library have their new names', async () => {
  installServer(() => new Promise(() => {}))
  const rows = ['a', 'b'].map((id) => libraryItemOf(id, { variantId: id, name: `Lamp ${id}` }))
  await renderAt(
    '/library/review/a',
    <ListedRowsContext value={() => rows}>
      <LibraryReview />
    </ListedRowsContext>,
  )
  await expect.element(page.getByRole('heading', { name: 'Lamp a' })).toBeVisible()
  await expect.element(page.getByRole('button', { name: 'Lamp b' })).toBeVisible()
})

test('a colleague’s chats are shown until their videos are reviewed', async () => {
  installServer(() => new Promise(() => {}))
  usePlivan.setState({ boardFilter: { member: 'ben' } })
  const member = () => usePlivan.getState().boardFilter.member
  await renderAt('/library/review/a', <LibraryReview />)
  await expect.element(page.getByRole('dialog')).toBeVisible()
  expect(member()).toBe('ben')
  await userEvent.keyboard('{Escape}')
  await expect.poll(member).toBeUndefined()
})

test('the text editor opens only for the video that is still open', async () => {
  const verdict = deferred<ReturnType<typeof answer>>()
  const row = libraryItemOf('row', {
    ticketId: 'remote',
    variantId: 'a',
    verdict: 'pending',
    width: 1080,
    height: 1920,
  })
  installServer((request) =>
    request.startsWith('GET /api/library')
      ? answer({ items: [row], hasNextPage: false, endCursor: null })
      : verdict.promise,
  )
  await renderAt('/library/review/a', <LibraryReview />)
  await page.getByRole('button', { name: 'Approve and add text' }).click()
  await userEvent.keyboard('{ArrowRight}')
  const address = page.getByLabelText('Address')
  await expect.element(address).toHaveTextContent('/library/review/b')
  verdict.resolve(answer({ ...snapshotOf('chat'), ticket: { ...ticket, revision: 2 } }))
  await expect.element(page.getByText('“a” is approved', { exact: true })).toBeVisible()
  await expect.element(address).toHaveTextContent('/library/review/b')
})

test('letters typed as part of a note never approve the video or the next one', async () => {
  const verdict = deferred<ReturnType<typeof answer>>()
  installServer(() => verdict.promise)
  const item = libraryItemOf('row', { ticketId: 'remote', variantId: 'a' })
  const review = { ticketId: 'chat', variantId: 'a', step: 'video' } as const
  await renderAt('/library', [
    <ReviewActions key="tile" {...{ item, review, place: 0 }} onChanged={() => {}} />,
    <LibraryReview key="review" />,
  ])
  await page.getByRole('link', { name: 'Say what to change' }).click()
  const dialog = page.getByRole('dialog')
  const note = dialog.getByRole('textbox')
  await expect.element(note).toHaveFocus()
  await userEvent.keyboard('a leaf{Escape}')
  await expect.element(note).not.toHaveFocus()
  await expect.element(note).toHaveValue('a leaf')
  await note.click()
  await userEvent.keyboard('{Enter}')
  installServer(() => new Promise(() => {}))
  verdict.resolve(answer({ ...snapshotOf('chat'), ticket: { ...ticket, revision: 2 } }))
  await expect.element(page.getByLabelText('Address')).toHaveTextContent('/library/review/b')

  const approve = dialog.getByRole('button', { name: 'Approve', exact: true })
  // The button ignores clicks until it has been visible for a moment.
  await approve.hover()
  await userEvent.keyboard('and a pot')
  await expect.element(approve).toBeEnabled()
  await new Promise((resolve) => setTimeout(resolve, 1000))
  await userEvent.keyboard('a')
  await expect.element(approve).toBeDisabled()
})

test('text that is added to a note elsewhere while it is being sent stays', async () => {
  const verdict = deferred<ReturnType<typeof answer>>()
  installServer(() => verdict.promise)
  await renderAt('/library/review/a', <LibraryReview />)
  await page.getByRole('dialog').getByRole('textbox').fill('Warmer')
  await page.getByRole('button', { name: 'Send' }).click()
  useReviewNote.write('a', 'Warmer and closer')
  verdict.resolve(answer({ ...snapshotOf('chat'), ticket: { ...ticket, revision: 2 } }))
  await expect.poll(() => useReviewNote.now('a')).toBe('and closer')
})
