import { expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { page, userEvent } from 'vitest/browser'
import { AmountCell } from './amount-cell.tsx'

const amount = page.getByRole('button', { name: 'Daily budget: $1,200' })
const field = page.getByRole('textbox', { name: 'Daily budget' })

test.each([
  ['a new amount is saved', '35{Enter}', [[35, 1200]]],
  ['grouped thousands are understood', '$2,400.50{Enter}', [[2400.5, 1200]]],
  ['Escape leaves the old amount', '35{Escape}', []],
  ['an amount that stayed the same is not sent', '1200{Enter}', []],
  ['words are not sent', 'forty{Enter}{Escape}', []],
  ['a comma that may stand for cents is not sent', '12,50{Enter}{Escape}', []],
  ['a debt is not sent', '-35{Enter}{Escape}', []],
  ['a point that may group thousands is not sent', '1.250{Enter}{Escape}', []],
  ['what is no amount is not sent', 'x40{Enter}{Escape}', []],
])('%s, and the focus stays where it was', async (_, keys, saved) => {
  const onSave = vi.fn<(amount: number) => void>()
  await render(<AmountCell label="Daily budget" amount={1200} onSave={onSave} />)
  await amount.click()
  await userEvent.keyboard(keys)
  expect(onSave.mock.calls).toEqual(saved)
  await expect.element(amount).toHaveFocus()
})

test.each([
  ['a new amount is saved', '35', [[35, 1200]], false],
  ['an amount that stayed the same is not sent', '1200', [], false],
  ['an emptied field leaves the old amount', '{Backspace}', [], false],
  ['what cannot be understood stays in its field', '12,50', [], true],
])('when the field loses the focus, %s', async (_, keys, saved, stays) => {
  const onSave = vi.fn<(amount: number) => void>()
  await render(
    <>
      <AmountCell label="Daily budget" amount={1200} onSave={onSave} />
      <button type="button">Elsewhere</button>
    </>,
  )
  await amount.click()
  await userEvent.keyboard(keys)
  const elsewhere = page.getByRole('button', { name: 'Elsewhere' })
  await elsewhere.click()
  await expect.element(elsewhere).toHaveFocus()
  await expect.poll(() => field.elements().length > 0).toBe(stays)
  expect(onSave.mock.calls).toEqual(saved)
})

test('a field that was only opened does not replace a colleague’s amount', async () => {
  const onSave = vi.fn<(amount: number) => void>()
  const cell = (now: number) => <AmountCell label="Daily budget" amount={now} onSave={onSave} />
  const { rerender } = await render(cell(1200))
  await amount.click()
  await rerender(cell(1500))
  await userEvent.keyboard('{Enter}')
  await expect.element(page.getByRole('button', { name: '$1,500' })).toHaveFocus()
  expect(onSave).not.toHaveBeenCalled()
})

test('typing an amount continues after a look at another window', async () => {
  const onSave = vi.fn<(amount: number) => void>()
  await render(<AmountCell label="Daily budget" amount={1200} onSave={onSave} />)
  await amount.click()
  await userEvent.keyboard('12')
  // The browser fires this event when the operator returns to the window, although the field has
  // kept the focus.
  field.element().dispatchEvent(new FocusEvent('focusin', { bubbles: true }))
  await userEvent.keyboard('50{Enter}')
  expect(onSave.mock.calls).toEqual([[1250, 1200]])
})
