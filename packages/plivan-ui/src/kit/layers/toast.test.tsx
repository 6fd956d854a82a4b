import '../../styles.css'
import { Dialog } from 'radix-ui'
import { beforeEach, expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { userEvent } from 'vitest/browser'
import { setAppearance } from '../../lib/theme.ts'
import { setFailureReporter, type ShownFailure, toast, toastWithUndo, UNDO_MS } from './toast.tsx'
import { Toaster } from './toaster.tsx'

beforeEach(() => {
  toast.dismiss()
  setFailureReporter(() => {})
})

test('an undo can be pressed while a modal dialog is open, and works once', async () => {
  const undo = vi.fn<() => void>()
  const screen = await render(
    <>
      <Dialog.Root open>
        <Dialog.Portal>
          <Dialog.Overlay className="fixed inset-0 bg-scrim" />
          <Dialog.Content aria-describedby={undefined}>
            <Dialog.Title>Open window</Dialog.Title>
          </Dialog.Content>
        </Dialog.Portal>
      </Dialog.Root>
      <Toaster />
    </>,
  )
  toastWithUndo('Chat archived', undo, { duration: UNDO_MS })
  // The dialog hides the toast from screen readers, but not from the pointer.
  const button = screen.getByText('Undo', { exact: true })
  await expect.element(button).toBeVisible()
  const shown = button.element()
  await userEvent.click(button)
  // A fast second click can still hit the button while the toast disappears.
  shown.dispatchEvent(new MouseEvent('click', { bubbles: true }))
  expect(undo).toHaveBeenCalledOnce()
})

test('a failure toast is reported with its source, and appears even when reporting fails', async () => {
  const screen = await render(<Toaster />)
  const report = vi.fn<(failure: ShownFailure) => void>(() => {
    throw new Error('No analytics today')
  })
  setFailureReporter(report)
  const error = new Error('Too long')
  toast.error('The name stayed', { source: 'library_rename', error })
  toast.warning('Almost out of credits')
  await expect.element(screen.getByText('The name stayed')).toBeVisible()
  await expect.element(screen.getByText('Almost out of credits')).toBeVisible()
  expect(report.mock.calls).toEqual([
    [{ level: 'error', source: 'library_rename', error }],
    [{ level: 'warning', source: undefined, error: undefined }],
  ])
})

test('a failure shows for as long as it takes to read, and other messages for the usual time', () => {
  const advice = 'Write what the offer is before you save. '
  toast.error(advice.repeat(6))
  toast.warning('Kept', { description: advice.repeat(3) })
  toast.error('Too long')
  toast.error(advice.repeat(6), { duration: 4000 })
  toast.success(advice.repeat(6))
  const lives = toast.getToasts().map((shown) => 'duration' in shown && shown.duration)
  // False means that the toast has no duration of its own and uses the default.
  expect(lives).toEqual([14_760, 7680, 2600, 4000, false])
})

test('a toast stays for as long as the focus is on it', async () => {
  const screen = await render(<Toaster />)
  toast('Chat archived', { duration: 500, action: { label: 'Show', onClick: () => {} } })
  const action = screen.getByRole('button', { name: 'Show' })
  await expect.element(action).toBeVisible()
  const button = action.element()
  if (button instanceof HTMLElement) button.focus()
  await new Promise((done) => setTimeout(done, 1500))
  expect(button.isConnected).toBe(true)
  if (button instanceof HTMLElement) button.blur()
  await expect.element(action).not.toBeInTheDocument()
})

test('toasts change with the appearance', async () => {
  await render(<Toaster />)
  toast('Saved')
  const theme = () =>
    document.querySelector('[data-sonner-toaster]')?.getAttribute('data-sonner-theme')
  await expect.poll(theme).toBe('dark')
  setAppearance('light')
  await expect.poll(theme).toBe('light')
  expect(document.documentElement.className).toBe('light')
  setAppearance('dark')
  await expect.poll(theme).toBe('dark')
})
