import '../../styles.css'
import { useState } from 'react'
import { expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { page, userEvent } from 'vitest/browser'
import { Dialog, DialogContent, DialogTitle } from '../layers/dialog.tsx'
import { type ComboboxOption, optionText } from './combobox-keys.ts'
import { Combobox } from './combobox.tsx'

const OPTIONS: ComboboxOption[] = [
  { id: 'autumn', title: 'Autumn sale' },
  { id: 'brand', title: 'Brand story', disabled: true },
  { id: 'school', title: 'Back to school', meta: 'Ends in May', tag: 'Active' },
  ...Array.from({ length: 20 }, (_, index) => ({ id: `more ${index}`, title: `More ${index}` })),
]

const onPick = vi.fn<(id: string) => void>()

function Chooser({ searching = false }) {
  const [value, setValue] = useState('autumn')
  const [text, setText] = useState('')
  return (
    <Combobox
      aria-label="Campaign"
      options={OPTIONS.filter((option) => optionText(option).includes(text))}
      value={value}
      shown={OPTIONS.find(({ id }) => id === value)?.title}
      onValueChange={(id) => {
        onPick(id)
        setValue(id)
      }}
      search={searching ? { value: text, onValueChange: setText } : undefined}
    />
  )
}

const trigger = () => page.getByRole('combobox', { name: 'Campaign' })
const activeRow = () => document.querySelector('[data-active]')?.textContent

test('letters and arrows skip disabled options; a pick closes the list and returns the focus', async () => {
  await render(<Chooser />)
  await trigger().click()
  await expect.element(page.getByRole('listbox')).toHaveFocus()
  await userEvent.keyboard('b')
  expect(activeRow()).toContain('Back to school')
  await userEvent.keyboard('{ArrowUp}')
  expect(activeRow()).toBe('Autumn sale')
  await userEvent.keyboard('{End}')
  await expect.element(page.getByText('More 19')).toBeInViewport()
  await userEvent.keyboard('{ArrowDown}{ArrowDown}{Enter}')
  expect(onPick).toHaveBeenLastCalledWith('school')
  await expect.element(trigger()).toHaveFocus()
  await expect.element(trigger()).toHaveTextContent('Back to school')
})

test('after a pick the next key already works while the list fades out', async () => {
  await render(
    <>
      <Chooser />
      <input aria-label="Budget" />
    </>,
  )
  await trigger().click()
  await expect.element(page.getByRole('listbox')).toHaveFocus()
  await userEvent.keyboard('{Enter}{Tab}25')
  await expect.element(page.getByRole('textbox', { name: 'Budget' })).toHaveValue('25')
})

test('an arrow key opens the list and does not scroll the page', async () => {
  await render(<Chooser />)
  const arrow = new KeyboardEvent('keydown', { key: 'ArrowDown', bubbles: true, cancelable: true })
  trigger().element().dispatchEvent(arrow)
  expect(arrow.defaultPrevented).toBe(true)
  await expect.element(page.getByRole('listbox')).toHaveFocus()
})

test('an option is described by its second line and its tag', async () => {
  await render(<Chooser />)
  await trigger().click()
  const option = page.getByRole('option', { name: 'Back to school' })
  await expect.element(option).toHaveAccessibleDescription('Ends in May Active')
  await userEvent.keyboard('{Tab}')
  await expect.element(page.getByRole('listbox')).not.toBeInTheDocument()
})

test('typing, Home and Delete edit the search, and Enter picks the first hit', async () => {
  await render(<Chooser searching />)
  await trigger().click()
  await userEvent.keyboard('to s')
  await expect.poll(() => document.querySelectorAll('[role=option]').length).toBe(1)
  await userEvent.keyboard('{Home}{Delete}')
  await expect.element(page.getByRole('combobox', { name: 'Search' })).toHaveValue('o s')
  await userEvent.keyboard('{Enter}')
  expect(onPick).toHaveBeenLastCalledWith('school')
  await trigger().click()
  await expect.element(page.getByRole('combobox', { name: 'Search' })).toHaveValue('')
})

test('inside a dialog the list has the focus, and scrolls with the mouse wheel', async () => {
  await render(
    <Dialog open>
      <DialogContent aria-describedby={undefined}>
        <DialogTitle>Publish</DialogTitle>
        <Chooser />
      </DialogContent>
    </Dialog>,
  )
  await trigger().click()
  const list = page.getByRole('listbox')
  await expect.element(list).toBeVisible()
  await expect.element(list).toHaveFocus()
  await userEvent.wheel(list, { delta: { y: 200 } })
  await expect.poll(() => list.element().scrollTop).toBeGreaterThan(0)
})
