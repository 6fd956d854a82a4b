import { expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { page, userEvent } from 'vitest/browser'
import { deferred } from '../../testing/deferred.ts'
import { libraryItemOf } from '../../testing/library-items.ts'
import { answer, installServer, refusal } from '../../testing/stand-in-bridge.ts'
import { LibraryNameField } from './library-name-field.tsx'

test('switching to another window does not save a half-typed name', async () => {
  const saved: unknown[] = []
  const item = libraryItemOf('a', { name: 'Old' })
  installServer((_request, body) => {
    if (body) saved.push(body)
    return answer({ ...item, name: 'Summer mugs' })
  })
  const onDone = vi.fn<(byKey: boolean) => void>()
  await render(<LibraryNameField item={item} onDone={onDone} />)
  const field = page.getByRole('textbox')
  await field.click()
  await field.fill('Summer')
  // Simulates a window that loses the focus while the field stays the active element of the page.
  field.element().dispatchEvent(new FocusEvent('focusout', { bubbles: true }))
  await field.fill('Summer mugs')
  field.element().blur()
  await expect.poll(() => onDone.mock.calls).toEqual([[false]])
  expect(saved).toEqual([{ name: 'Summer mugs' }])
})

test('a late answer does not take the focus away', async () => {
  const item = libraryItemOf('a', { name: 'Old' })
  const renamed = deferred<ReturnType<typeof answer>>()
  installServer(() => renamed.promise)
  const onDone = vi.fn<(byKey: boolean) => void>()
  await render(
    <>
      <LibraryNameField item={item} onDone={onDone} />
      <button type="button">Elsewhere</button>
    </>,
  )
  await page.getByRole('textbox').fill('New')
  await userEvent.keyboard('{Enter}')
  await page.getByRole('button').click()
  renamed.resolve(answer({ ...item, name: 'New' }))
  await expect.poll(() => onDone.mock.calls).toEqual([[false]])
})

test('a late refusal does not interrupt typing elsewhere', async () => {
  const renamed = deferred<ReturnType<typeof answer>>()
  installServer(() => renamed.promise)
  await render(
    <>
      <LibraryNameField item={libraryItemOf('a', { name: 'Old' })} onDone={() => {}} />
      <input type="search" />
    </>,
  )
  const field = page.getByRole('textbox')
  await field.fill('New')
  await page.getByRole('searchbox').click()
  await expect.element(field).toBeDisabled()
  renamed.resolve(refusal(500, 'INTERNAL'))
  await expect.element(field).toBeEnabled()
  await userEvent.keyboard('mug')
  await expect.element(page.getByRole('searchbox')).toHaveValue('mug')
})
