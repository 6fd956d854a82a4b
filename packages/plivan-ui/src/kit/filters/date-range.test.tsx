import { expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { page, userEvent } from 'vitest/browser'
import { DateRange } from './date-range.tsx'
import type { DayRange } from './days.ts'

const PRESETS = [
  { value: 'today', label: 'Today' },
  { value: '7', label: 'Last 7 days' },
]
const button = (name: string | RegExp) => page.getByRole('button', { name })
const day = (name: string) => button(new RegExp(`${name}, 2026$`))

async function openDays(value: string | DayRange) {
  const onChange = vi.fn<(value: string | DayRange) => void>()
  await render(
    <DateRange
      label="Created"
      presets={PRESETS}
      value={value}
      onChange={onChange}
      today="2026-11-12"
    >
      <button type="button">Days</button>
    </DateRange>,
  )
  await button('Days').click()
  return onChange
}

test('a preset applies immediately and closes the popover', async () => {
  const onChange = await openDays('today')
  await expect.element(page.getByRole('grid')).not.toBeInTheDocument()
  await button('Last 7 days').click()
  expect(onChange.mock.calls).toEqual([['7']])
  await expect.element(page.getByRole('dialog')).not.toBeInTheDocument()
})

test('two presses choose the days between them, in either order', async () => {
  const onChange = await openDays('today')
  await button('Choose days').click()
  await day('November 10').click()
  await day('November 4').hover()
  await expect.element(page.getByText('7 days', { exact: false }).last()).toBeVisible()
  await day('November 2').click()
  expect(onChange).not.toHaveBeenCalled()
  await button('Use these days').click()
  expect(onChange.mock.calls).toEqual([[{ from: '2026-11-02', to: '2026-11-10' }]])
})

test('one press chooses one day, whatever the pointer passes on its way to the button', async () => {
  const onChange = await openDays('today')
  await button('Choose days').click()
  await day('November 4').click()
  await day('November 11').hover()
  await expect.element(page.getByText('8 days')).toBeVisible()
  await button('Use these days').hover()
  await expect.element(page.getByText('1 day')).toBeVisible()
  await button('Use these days').click()
  expect(onChange.mock.calls).toEqual([[{ from: '2026-11-04', to: '2026-11-04' }]])
})

test('the keys reach every day up to today', async () => {
  const onChange = await openDays({ from: '2026-11-02', to: '2026-11-11' })
  day('November 11').element().focus()
  await userEvent.keyboard('{ArrowDown}')
  await expect.element(day('November 12')).toHaveFocus()
  await userEvent.keyboard('{PageUp}{ArrowLeft}{Enter}')
  await expect.element(day('October 11')).toHaveFocus()
  await userEvent.keyboard('{Home}{Enter}')
  await button('Use these days').click()
  expect(onChange.mock.calls).toEqual([[{ from: '2026-10-05', to: '2026-10-11' }]])
})
