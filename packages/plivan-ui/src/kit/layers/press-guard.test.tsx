import '../../styles.css'
import { type FormEvent, useState } from 'react'
import { flushSync } from 'react-dom'
import { expect, onTestFinished, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { page, userEvent } from 'vitest/browser'
import { Dialog, DialogContent, DialogTitle, DialogTrigger } from './dialog.tsx'
import { PressGuard, usePressGuard } from './press-guard.tsx'

const button = (name: string) => page.getByRole('button', { name })

/** Each press leads to the next step, whose button is in the same place. */
function Steps({ onPress }: { onPress: (step: number) => void }) {
  const [step, setStep] = useState(1)
  function press() {
    onPress(step)
    setStep(step + 1)
  }
  return (
    <PressGuard meaning={String(step)}>
      <button type="button" onClick={press}>
        Step {step}
      </button>
    </PressGuard>
  )
}

test('a double click does not press the button that replaces the pressed one', async () => {
  const pressed = vi.fn<(step: number) => void>()
  await render(<Steps onPress={pressed} />)
  await button('Step 1').dblClick()
  expect(pressed.mock.calls).toEqual([[1]])
  await button('Step 2').click()
  expect(pressed.mock.calls).toEqual([[1], [2]])
})

/** Renders the steps and returns a function that presses the button after some time. */
async function openSteps() {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'performance'] })
  onTestFinished(() => void vi.useRealTimers())
  const pressed = vi.fn<(step: number) => void>()
  await render(<Steps onPress={pressed} />)
  // Starts a new series, so that the presses of an earlier test do not count.
  window.dispatchEvent(new KeyboardEvent('keydown'))
  function pressAfter(ms: number) {
    flushSync(() => vi.advanceTimersByTime(ms))
    const target = document.querySelector('button')
    target?.dispatchEvent(new MouseEvent('mousedown', { bubbles: true }))
    target?.click()
  }
  return { pressed, pressAfter }
}

test('impatient presses are ignored for as long as they follow each other', async () => {
  const { pressed, pressAfter } = await openSteps()
  pressAfter(1000)
  for (let times = 0; times < 6; times += 1) pressAfter(300)
  expect(pressed.mock.calls).toEqual([[1]])
  pressAfter(400)
  expect(pressed.mock.calls).toEqual([[1], [2]])
})

test('presses that begin after the new button has appeared do not prolong the wait', async () => {
  const { pressed, pressAfter } = await openSteps()
  for (let times = 0; times < 3; times += 1) pressAfter(150)
  expect(pressed.mock.calls).toEqual([[1]])
})

test('a checkbox works immediately, and the buttons next to it work from then on', async () => {
  const pressed = vi.fn<() => void>()
  await render(
    <PressGuard>
      <label>
        <input type="checkbox" /> Lamp
      </label>
      <button type="button" onClick={pressed}>
        Add
      </button>
    </PressGuard>,
  )
  document.querySelector('label')?.click()
  await expect.element(page.getByRole('checkbox')).toBeChecked()
  document.querySelector('button')?.click()
  expect(pressed).toHaveBeenCalledOnce()
})

test('a double click does not tick a checkbox that appears under the pointer', async () => {
  function Choices() {
    const [asked, setAsked] = useState(false)
    return asked ? (
      <PressGuard>
        <input type="checkbox" aria-label="Lamp" className="size-40" />
      </PressGuard>
    ) : (
      <button type="button" className="size-40" onClick={() => setAsked(true)}>
        Choose
      </button>
    )
  }
  await render(<Choices />)
  await button('Choose').dblClick()
  const lamp = page.getByRole('checkbox')
  await expect.element(lamp).not.toBeChecked()
  await lamp.click()
  await expect.element(lamp).toBeChecked()
})

test('a double click on its button leaves a dialog open', async () => {
  // Stops the clock, so that a slow machine cannot let the guard end between the two clicks.
  vi.useFakeTimers({ toFake: ['performance'] })
  onTestFinished(() => void vi.useRealTimers())
  await render(
    <Dialog>
      <DialogTrigger>New project</DialogTrigger>
      <DialogContent aria-describedby={undefined}>
        <DialogTitle>Project</DialogTitle>
      </DialogContent>
    </Dialog>,
  )
  await button('New project').dblClick({ delay: 60 })
  vi.advanceTimersByTime(1000)
  await expect.poll(() => document.querySelector('[data-fresh]')).toBeNull()
  await button('Close').click()
  await expect.element(page.getByRole('dialog')).not.toBeInTheDocument()
})

test('a closing dialog accepts no more clicks or keys', async () => {
  const slow = new CSSStyleSheet()
  slow.replaceSync('[data-state=closed] { animation-duration: 60s !important }')
  document.adoptedStyleSheets.push(slow)
  onTestFinished(() => void document.adoptedStyleSheets.pop())
  const order = vi.fn<() => void>()
  function Order() {
    const [open, setOpen] = useState(true)
    function send(event: FormEvent) {
      event.preventDefault()
      order()
      setOpen(false)
    }
    return (
      <Dialog open={open}>
        <DialogContent aria-describedby={undefined}>
          <DialogTitle>Copy the ad</DialogTitle>
          <form onSubmit={send}>
            <input aria-label="Name" />
            <button type="submit">Copy</button>
          </form>
        </DialogContent>
      </Dialog>
    )
  }
  await render(<Order />)
  await page.getByLabelText('Name').fill('Mug')
  await userEvent.keyboard('{Enter}')
  await userEvent.keyboard('{Enter}')
  await button('Copy').click({ force: true })
  expect(order).toHaveBeenCalledOnce()
})

/** Stays guarded until something is typed, which renders the field again. */
function GuardedNote() {
  const { region } = usePressGuard('', 60_000)
  const [note, setNote] = useState('')
  return (
    <div {...region}>
      <input
        aria-label="Note"
        placeholder={region['data-fresh'] ? 'Just here' : 'Seen'}
        value={note}
        onChange={({ target }) => setNote(target.value)}
      />
    </div>
  )
}

test('a field takes the first letter, however soon it is typed', async () => {
  await render(<GuardedNote />)
  page.getByLabelText('Note').element().focus()
  await userEvent.keyboard('new')
  await expect.element(page.getByLabelText('Note')).toHaveValue('new')
})

test('once something is typed, Enter submits immediately', async () => {
  // Stops the clock, so that only typing ends the guard.
  vi.useFakeTimers({ toFake: ['performance'] })
  onTestFinished(() => void vi.useRealTimers())
  const submit = vi.fn<(event: { preventDefault: () => void }) => void>((event) =>
    event.preventDefault(),
  )
  await render(
    <PressGuard>
      <form onSubmit={submit}>
        <input aria-label="Name" />
      </form>
    </PressGuard>,
  )
  page.getByLabelText('Name').element().focus()
  await userEvent.keyboard('{Enter}')
  expect(submit).not.toHaveBeenCalled()
  await userEvent.keyboard('Dusk{Enter}')
  expect(submit).toHaveBeenCalledOnce()
})
