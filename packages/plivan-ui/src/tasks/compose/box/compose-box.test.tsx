import type { PlivanResponse } from '@plivan/contract/bridge.ts'
import { useRef } from 'react'
import { MemoryRouter, useLocation } from 'react-router'
import { beforeEach, expect, test } from 'vitest'
import { cleanup, render } from 'vitest-browser-react'
import { page, userEvent } from 'vitest/browser'
import { usePlivan } from '../../../core/store/plivan-store.ts'
import { registerPages } from '../../../frame/pages.ts'
import { useUiStore } from '../../../frame/ui-store.ts'
import { Dialog, DialogContent, DialogTitle } from '../../../kit/layers/dialog.tsx'
import { toast } from '../../../kit/layers/toast.tsx'
import { deferred } from '../../../testing/deferred.ts'
import { cardOf, sessionOf } from '../../../testing/records.ts'
import { answer, installServer, refusal } from '../../../testing/stand-in-bridge.ts'
import { composeFiles, useComposeStore } from '../../entry/compose-store.ts'
import { COMPOSER_COPY } from '../composer-copy.ts'
import { templateClipSource } from '../drafts/draft-source.ts'
import { followupWordsNow } from '../followup/followup-words.ts'
import { ComposeBox } from './compose-box.tsx'

const EDIT = { assetId: 'i', name: 'Mug', version: 2, media: 'video', pictureUrl: null } as const

function Page() {
  const area = useRef<HTMLDivElement>(null)
  const { pathname } = useLocation()
  return (
    <div ref={area} data-testid="area">
      <ComposeBox surface="test" dropArea={area} />
      <output data-testid="address">{pathname}</output>
    </div>
  )
}

let created: unknown[]
const field = page.getByRole('textbox', { name: 'What should we make?' })

beforeEach(async () => {
  // Importing the chats page, which is not rendered here, would take many seconds.
  registerPages([])
  created = []
  const session = sessionOf('mara')
  usePlivan.setState({ session, sessionStatus: 'signed-in' })
  let uploads = 0
  installServer(
    (request, body) => {
      if (request !== 'POST /api/tickets') return refusal(404, 'NOT_FOUND')
      created.push(body)
      return answer(cardOf('new'))
    },
    {
      upload: async (_file, name) =>
        answer({
          id: `u${(uploads += 1)}`,
          ticketId: null,
          name,
          kind: 'image',
          mime: null,
          size: 1,
          url: null,
          readState: 'unread',
          readError: null,
          createdAt: '2026-03-02T09:00:00Z',
        }),
    },
  )
  await render(<Page />, { wrapper: MemoryRouter })
})

function drop(names: string[], target = page.getByTestId('area')) {
  const dataTransfer = new DataTransfer()
  for (const name of names) {
    dataTransfer.items.add(new File(['x'], name, { type: 'image/png' }))
  }
  target.element().dispatchEvent(new DragEvent('drop', { dataTransfer, bubbles: true }))
}

test('the first dropped picture becomes the product, and the others get a role', async () => {
  drop(['mug.png', 'shelf.png', 'seal.png'])
  await expect.element(page.getByText('Product to feature')).toBeVisible()
  await expect.element(page.getByRole('button', { name: 'Start the chat' })).toBeEnabled()
  await page.getByRole('combobox', { name: 'What is it? shelf.png' }).click()
  await page.getByRole('option', { name: 'Something else' }).click()
  await expect.element(page.getByLabelText('Say what it is: shelf.png')).toHaveFocus()
  await userEvent.keyboard('Where it stands')
  await page.getByRole('combobox', { name: 'What is it? seal.png' }).click()
  await page.getByRole('option', { name: 'Logo' }).click()
  await expect.element(field).toHaveFocus()

  await page.getByRole('button', { name: 'Remove seal.png' }).click()
  await expect.element(page.getByRole('button', { name: 'Remove shelf.png' })).toHaveFocus()
  await page.getByRole('button', { name: 'Start the chat' }).click()
  await expect.element(page.getByTestId('address')).toHaveTextContent('/generate/new')
  expect(created).toMatchObject([
    {
      request: 'Product: mug.png (in the attached photo)',
      attachmentIds: ['u1', 'u2'],
      attachmentRoles: { u1: 'product', u2: 'other' },
      attachmentRoleTexts: { u2: 'Where it stands' },
    },
  ])
  await expect.element(page.getByRole('button', { name: /^Remove/ })).not.toBeInTheDocument()
})

test('a picture dropped on the product replaces it', async () => {
  const product = page.getByText('Product to feature')
  drop(['mug.png', 'shelf.png'])
  await expect.element(product).toBeVisible()
  drop(['vase.png', 'seal.png'], product)
  const removals = page.getByRole('button', { name: /^Remove/ })
  await expect
    .poll(() => removals.elements().map((button) => button.getAttribute('title')))
    .toEqual(['Remove vase.png', 'Remove shelf.png', 'Remove seal.png'])
  await expect.element(product).toBeVisible()
})

test('starting a chat returns from a colleague’s list to the operator’s own', async () => {
  usePlivan.setState({ boardFilter: { member: 'nils' }, boardLoaded: true })
  await field.fill('A video of the mug')
  await userEvent.keyboard('{Enter}')
  await expect.element(page.getByTestId('address')).toHaveTextContent('/generate/new')
  expect(usePlivan.getState().boardFilter.member).toBeUndefined()
})

test('text typed before the page of a new chat opens moves to that chat', async () => {
  await field.fill('Two videos')
  await userEvent.keyboard('{Enter}')
  await expect.element(page.getByTestId('address')).toHaveTextContent('/generate/new')
  await userEvent.keyboard(' with calm music')
  await cleanup()
  expect(followupWordsNow('new')).toBe('with calm music')
  expect(useComposeStore.getState().words).toBe('')
})

test('choosing a product or a project does not interrupt writing', async () => {
  const product = {
    slug: 'mug',
    name: 'Speckle mug',
    imageUrl: 'https://a.example/mug',
    source: 'own',
  }
  installServer((request) =>
    request === 'GET /api/products' ? answer({ products: [product] }) : refusal(404, 'NOT_FOUND'),
  )
  await field.fill('Two')
  await page.getByRole('button', { name: 'Product' }).click()
  await page.getByRole('menuitem', { name: 'One of your products' }).click()
  await page.getByRole('button', { name: /^Speckle mug/ }).click()
  await page.getByRole('button', { name: 'Use Speckle mug' }).click()
  await userEvent.keyboard(' calm')
  await page.getByRole('button', { name: 'Project: No project' }).click()
  await page.getByRole('menuitemradio', { name: 'No project' }).click()
  await userEvent.keyboard(' videos')
  await expect.element(field).toHaveValue('Two calm videos')
})

test('the video of an example ad has no tile of its own', async () => {
  const film = new File(['x'], 'evening.mp4', { type: 'video/mp4' })
  composeFiles.enqueue([film], { source: templateClipSource('evening') })
  await expect.element(page.getByRole('button', { name: 'Start the chat' })).toBeEnabled()
  await expect.element(page.getByRole('button', { name: /^Remove/ })).not.toBeInTheDocument()
})

const openDialog = () =>
  render(
    <Dialog open>
      <DialogContent aria-describedby={undefined}>
        <DialogTitle>Add a product</DialogTitle>
      </DialogContent>
    </Dialog>,
  )

test.each<[string, () => Promise<unknown>]>([
  ['below a window in which somebody may be writing', openDialog],
  ['while the next one is being written', () => field.fill('A picture')],
])('a chat opens by itself, but not %s', async (_, goOn) => {
  const reply = deferred<PlivanResponse>()
  installServer(() => reply.promise)
  await field.fill('Two videos')
  await userEvent.keyboard('{Enter}')
  await goOn()
  reply.resolve(answer(cardOf('new')))
  await expect.poll(() => usePlivan.getState().tickets).toHaveProperty('new')
  // Waits, because a chat that opens by mistake would open with a short delay.
  await new Promise((resolve) => setTimeout(resolve, 100))
  await expect.element(page.getByTestId('address')).toHaveTextContent(/^\/$/)
})

test('Enter sends, except during the tour or while an input method composes', async () => {
  await field.click()
  await userEvent.keyboard('One{Shift>}{Enter}{/Shift}Two')
  const composing = { key: 'Enter', keyCode: 229, bubbles: true }
  field.element().dispatchEvent(new KeyboardEvent('keydown', composing))
  useUiStore.getState().startTour('test')
  await userEvent.keyboard('{Enter}')
  await expect.element(field).toHaveValue('One\nTwo')
  expect(created).toEqual([])

  useUiStore.getState().endTour()
  await userEvent.keyboard('{Control>}{Shift>}{Enter}{/Shift}{/Control}')
  await expect.element(field).toHaveValue('')
  expect(created).toMatchObject([{ title: 'One Two', request: 'One\nTwo' }])
})

test('while a file is uploading, Enter sends nothing and a toast says why', async () => {
  installServer(() => refusal(404, 'NOT_FOUND'), { upload: () => new Promise(() => {}) })
  drop(['mug.png'])
  await field.fill('A video')
  await userEvent.keyboard('{Enter}')
  expect(toast.getHistory().at(-1)).toMatchObject({ title: COMPOSER_COPY.onItsWay })
  await expect.element(field).toHaveValue('A video')
})

test('the first Escape cancels an edit, and the next one leaves the field', async () => {
  useComposeStore.getState().editFrom(EDIT)
  const strip = page.getByRole('group', { name: 'Change of Mug, version 2' })
  await expect.element(strip).toBeVisible()
  await field.click()
  // This Escape only cancels the composition of an input method.
  const composing = { key: 'Escape', keyCode: 229, bubbles: true }
  field.element().dispatchEvent(new KeyboardEvent('keydown', composing))
  await expect.element(strip).toBeVisible()
  await userEvent.keyboard('{Escape}')
  await expect.element(strip).not.toBeInTheDocument()
  await expect.element(field).toHaveFocus()
  await userEvent.keyboard('{Escape}')
  await expect.element(field).not.toHaveFocus()
})
