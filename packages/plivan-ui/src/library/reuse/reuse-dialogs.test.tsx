import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { useState } from 'react'
import { beforeEach, expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { useProductsStore } from '../../brands/entry/products-store.ts'
import { ROUTES } from '../../core/routes.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { deferred } from '../../testing/deferred.ts'
import { libraryItemOf } from '../../testing/library-items.ts'
import { cardOf, sessionOf, snapshotOf } from '../../testing/records.ts'
import { answer, installServer, refusal } from '../../testing/stand-in-bridge.ts'
import { renderAt } from '../../testing/stand-in-shop.tsx'
import { runOf, variantOf } from '../../testing/ticket-parts.ts'
import { LibraryVideoView } from '../entry/library-video-view.tsx'
import { LibraryEditDialog } from './library-edit-dialog.tsx'
import { LibraryRecreateDialog } from './library-recreate-dialog.tsx'
import { useLibraryEdit, useRecreate } from './reused-item.ts'

let created: ReturnType<typeof deferred<ReturnType<typeof answer>>>

beforeEach(() => {
  created = deferred()
  usePlivan.setState({ session: sessionOf('mara'), sessionStatus: 'signed-in', boardLoaded: true })
  installServer(
    (request) => (request === 'POST /api/tickets' ? created.promise : refusal(404, 'NOT_FOUND')),
    { upload: async () => refusal(500, 'INTERNAL', 'Broken off') },
  )
})

const order = page.getByRole('button', { name: /Make/ })
const words = page.getByLabelText('In your own words')
const ask = page.getByRole('button', { name: 'Ask for a change' })
const recreate = page.getByRole('button', { name: 'Recreate' })
const address = page.getByLabelText('Address')

test('a product hidden by the search cannot be ordered, nor a change whose picture did not arrive', async () => {
  const products = ['Mug', 'Lamp'].map((name) => ({ slug: name, name, imageUrl: null }))
  useProductsStore.setState({ real: products, status: 'ready' })
  await renderAt('/', [<LibraryRecreateDialog key="recreate" />, <LibraryEditDialog key="edit" />])
  useRecreate.getState().open(libraryItemOf('a'))
  await page.getByRole('button', { name: 'Mug' }).click()
  await expect.element(page.getByText(/^There is no photo of it/)).toBeVisible()
  await expect.element(order).toBeEnabled()
  await page.getByRole('searchbox').fill('lamp')
  await expect.element(order).toBeDisabled()
  useRecreate.getState().close()

  useLibraryEdit.getState().open(libraryItemOf('a'))
  await words.fill('This label on the jar')
  await expect.element(order).toBeEnabled()
  const label = new File(['x'], 'label.png', { type: 'image/png' })
  await userEvent.upload(document.querySelector<HTMLInputElement>('[type=file]') ?? words, label)
  await expect.element(page.getByText('Broken off')).toBeVisible()
  await expect.element(order).toBeDisabled()
})

function View({ first }: { first: LibraryItem }) {
  const [item, setItem] = useState<LibraryItem | null>(first)
  return (
    <LibraryVideoView
      item={item}
      onOpen={setItem}
      onChanged={setItem}
      onClose={() => setItem(null)}
    />
  )
}

test('the dialog for a change replaces the view, and starting the change closes no other dialog', async () => {
  const first = libraryItemOf('a', { name: 'First' })
  await renderAt('/library', [<View key="view" first={first} />, <LibraryEditDialog key="edit" />])
  const dialog = page.getByRole('dialog')
  await ask.click()
  await words.fill('Slower')
  await order.click()
  await page.getByRole('button', { name: 'Cancel' }).click()
  await expect.element(dialog).not.toBeInTheDocument()
  useLibraryEdit.getState().open(libraryItemOf('b', { name: 'Second' }))
  await words.fill('Darker')
  created.resolve(answer(cardOf('new')))
  await expect.poll(() => usePlivan.getState().tickets).toHaveProperty('new')
  await expect.element(words).toHaveValue('Darker')

  await order.click()
  await expect.element(dialog).not.toBeInTheDocument()
})

const FILM = libraryItemOf('film', { verdict: 'pending', ticketId: 'remote' })
const ITS_CHAT = cardOf('a', {
  remoteId: 'remote',
  execution: runOf('waiting_review', { gate: 'video' }),
  variants: [variantOf('film')],
})

test.each([
  ['it is waiting', runOf('waiting_review', { gate: 'video' }), true],
  ['its run was cancelled', runOf('cancelled'), false],
])(
  'a change is free, in the chat, only while the video is waiting for a verdict: %s',
  async (_, execution, isFree) => {
    usePlivan.setState({ tickets: { a: { ...ITS_CHAT, execution } } })
    await renderAt('/library', <View first={FILM} />)
    await ask.click()
    await expect.element(address).toHaveTextContent(isFree ? ROUTES.task('a') : '/library')
    await expect.poll(() => useLibraryEdit.getState().item === null).toBe(isFree)
  },
)

const EARLIER = {
  version: 1,
  url: 'https://media.example/1.mp4',
  thumbnailUrl: null,
  createdAt: FILM.createdAt,
  createdBy: null,
  current: true,
}

test.each(['pending', 'rendering'] as const)(
  'no change can be requested while the chat is still making videos: %s',
  async (status) => {
    const variants = [variantOf('film', { status })]
    usePlivan.setState({ tickets: { a: { ...ITS_CHAT, variants, execution: runOf('running') } } })
    await renderAt('/library', <View first={{ ...FILM, verdict: status, versions: [EARLIER] }} />)
    await ask.click()
    await expect.element(page.getByText(/^Ask again once/)).toBeVisible()
    await expect.element(address).toHaveTextContent('/library')
    expect(useLibraryEdit.getState().item).toBeNull()
  },
)

const TEXT = { from: 'whole', fromVersion: 1, layers: [], error: null, renderedAt: null }
const CUT = libraryItemOf('cut', { durationMs: 4000, textVersion: { ...TEXT, status: 'ready' } })
const serveOriginal = (more: Partial<LibraryItem>) =>
  installServer((request) =>
    request === 'GET /api/library/assets/whole'
      ? answer(libraryItemOf('whole', more))
      : refusal(404, 'NOT_FOUND'),
  )

test('a change to a video that the editor has cut costs as much as for the whole video', async () => {
  const versions = [{ ...EARLIER, current: false, durationMs: 30_000 }]
  serveOriginal({ version: 2, durationMs: 15_000, versions })
  await renderAt('/library', [<View key="view" first={CUT} />, <LibraryEditDialog key="edit" />])
  await ask.click()
  await expect.element(order).toHaveTextContent('450')
})

test('a change to a video with text is free while the original is waiting for a verdict', async () => {
  usePlivan.setState({ tickets: { a: ITS_CHAT } })
  serveOriginal({ ...FILM, id: 'whole' })
  await renderAt('/library', <View first={CUT} />)
  await ask.click()
  await expect.element(address).toHaveTextContent(ROUTES.task('a'))
  expect(useLibraryEdit.getState().item).toBeNull()
})

test('an imported video cannot be recreated after text was added to it either', async () => {
  serveOriginal({ source: 'upload' })
  await renderAt('/library', <View first={CUT} />)
  await recreate.click()
  await expect.element(page.getByText(/^A video that was imported/)).toBeVisible()
  expect(useRecreate.getState().item).toBeNull()
})

test('the dialog for another product opens only if the operator still waits for it', async () => {
  const read = deferred<ReturnType<typeof answer>>()
  installServer((request) =>
    request === 'GET /api/library/assets/whole' ? read.promise : refusal(404, 'NOT_FOUND'),
  )
  await renderAt('/library', <View first={CUT} />)
  await recreate.click()
  await userEvent.keyboard('{Escape}')
  await expect.element(recreate).not.toBeInTheDocument()
  read.resolve(answer(libraryItemOf('whole')))
  await new Promise((settle) => setTimeout(settle))
  expect(useRecreate.getState().item).toBeNull()

  await renderAt('/library', <View first={CUT} />)
  await recreate.click()
  await expect.poll(() => useRecreate.getState().item?.id).toBe(CUT.id)
})

test('a colleague’s chat opens only if the operator still waits for it', async () => {
  const read = deferred<ReturnType<typeof answer>>()
  installServer((request) =>
    request === 'GET /api/tickets/remote' ? read.promise : refusal(404, 'NOT_FOUND'),
  )
  const { unmount } = await renderAt('/library', <View first={FILM} />)
  await ask.click()
  await userEvent.keyboard('{Escape}')
  await expect.element(ask).not.toBeInTheDocument()
  read.resolve(answer({ ...snapshotOf('a'), ticket: ITS_CHAT }))
  await new Promise((settle) => setTimeout(settle))
  await expect.element(address).toHaveTextContent('/library')
  await unmount()

  await renderAt('/library', <View first={FILM} />)
  await ask.click()
  await expect.element(address).toHaveTextContent(ROUTES.task('a'))
})

test('an order that succeeds after “Cancel” is reported, and the next request is kept', async () => {
  await renderAt('/library', <LibraryEditDialog />)
  const { open } = useLibraryEdit.getState()
  open(libraryItemOf('c'))
  await words.fill('Slower')
  await order.click()
  await page.getByRole('button', { name: 'Cancel' }).click()
  await expect.element(words).not.toBeInTheDocument()
  open(libraryItemOf('c'))
  await words.fill('Darker')
  created.resolve(answer(cardOf('new')))
  await expect.element(page.getByText(/^Started\./)).toBeVisible()
  await expect.element(words).toHaveValue('Darker')
})

test('a change to key frames costs as much as the video made from them', async () => {
  await renderAt('/', <LibraryEditDialog />)
  const frames = { media: 'image', kind: 'key_frames', durationMs: 30_000 } as const
  useLibraryEdit.getState().open(libraryItemOf('frames', frames))
  await expect.element(order).toHaveTextContent('450')
})

test('the dialog takes the focus, and continues at the end of an unsent request', async () => {
  await renderAt('/', <LibraryEditDialog />)
  const poster = libraryItemOf('poster', { media: 'image' })
  for (const typed of ['Warm light', ', no text']) {
    useLibraryEdit.getState().open(poster)
    await expect.element(words).toHaveFocus()
    await userEvent.keyboard(typed)
    useLibraryEdit.getState().close()
    await expect.element(words).not.toBeInTheDocument()
  }
  useLibraryEdit.getState().open(poster)
  await expect.element(words).toHaveValue('Warm light, no text')
})
