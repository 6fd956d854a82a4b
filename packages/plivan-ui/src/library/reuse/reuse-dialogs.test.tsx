import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { useState } from 'react'
import { beforeEach, expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { renderAt } from '../../account/entry/stand-in-shop.tsx'
import { useProductsStore } from '../../brands/entry/products-store.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { deferred } from '../../testing/deferred.ts'
import { libraryItemOf } from '../../testing/library-items.ts'
import { cardOf, sessionOf } from '../../testing/records.ts'
import { answer, installServer, refusal } from '../../testing/stand-in-bridge.ts'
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

test('nothing is ordered that is out of sight, or without a picture that did not arrive', async () => {
  const products = ['Mug', 'Lamp'].map((name) => ({ slug: name, name, imageUrl: null }))
  useProductsStore.setState({ real: products, status: 'ready' })
  await renderAt('/', [<LibraryRecreateDialog key="recreate" />, <LibraryEditDialog key="edit" />])
  useRecreate.getState().open(libraryItemOf('a'))
  await page.getByRole('button', { name: 'Mug' }).click()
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

function View() {
  const [item, setItem] = useState<LibraryItem | null>(libraryItemOf('a', { name: 'First' }))
  return (
    <LibraryVideoView
      item={item}
      onOpen={setItem}
      onChanged={setItem}
      onClose={() => setItem(null)}
    />
  )
}

test('a change takes the place of the view, and its start closes no other dialog', async () => {
  await renderAt('/library', [<View key="view" />, <LibraryEditDialog key="edit" />])
  const dialog = page.getByRole('dialog')
  await page.getByRole('button', { name: 'Ask for a change' }).click()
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

test('an order that outlasts “Cancel” is told of, and leaves the next wish alone', async () => {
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

test('whoever asks for a change types it at once, and later goes on at its end', async () => {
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
