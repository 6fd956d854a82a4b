import '../../styles.css'
import { expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { userEvent } from 'vitest/browser'
import { Icon } from '../look/icon.tsx'
import { Button } from './button.tsx'

const boxOf = (element: Element) => element.getBoundingClientRect()

test('an old name of a variant or size works like its new name', async () => {
  const screen = await render(
    <>
      <Button>Plain</Button>
      <Button variant="destructive" size="default">
        Delete
      </Button>
      <Button variant="danger-solid">Remove</Button>
    </>,
  )
  const button = (name: string) => screen.getByRole('button', { name }).element()
  expect(button('Plain').getAttribute('data-variant')).toBe('secondary')
  expect(button('Delete').getAttribute('data-variant')).toBe('danger-solid')
  expect(button('Delete').getAttribute('data-size')).toBe('md')
  expect(button('Delete').className).toBe(button('Remove').className)
})

test('a button shows a cost of 0, and a link that looks like a button shows no cost', async () => {
  const screen = await render(
    <>
      <Button variant="gen" cost={0}>
        Make
      </Button>
      <Button asChild cost={80}>
        <a href="/credits">Buy</a>
      </Button>
    </>,
  )
  await expect.element(screen.getByRole('button')).toHaveTextContent('0 creditsMake')
  await expect.element(screen.getByRole('link')).toHaveTextContent(/^Buy$/)
})

test('each size has its height, and a link button is as large as its content', async () => {
  const screen = await render(
    <>
      <Button size="icon-xs" aria-label="Close">
        <Icon name="x" />
      </Button>
      <Button variant="link" size="icon" aria-label="More">
        <Icon name="plus" />
      </Button>
      <Button size="lg" className="h-9">
        Low
      </Button>
    </>,
  )
  const box = (name: string) => boxOf(screen.getByRole('button', { name }).element())
  expect([box('Close').width, box('Close').height]).toEqual([28, 28])
  expect([box('More').width, box('More').height]).toEqual([16, 16])
  expect(box('Low').height).toBe(36)
})

test('a disabled button lets the pointer through, unless its title says why', async () => {
  const screen = await render(
    <>
      <Button disabled>Quiet</Button>
      <Button disabled title="Nothing to open yet" className="disabled:pointer-events-auto">
        Open
      </Button>
    </>,
  )
  const takesPointer = (name: string) => {
    const button = screen.getByRole('button', { name }).element()
    const { x, y, width, height } = boxOf(button)
    return document.elementFromPoint(x + width / 2, y + height / 2) === button
  }
  expect([takesPointer('Quiet'), takesPointer('Open')]).toEqual([false, true])
})

test('a button that a key press disables keeps the focus, and is pressed only once', async () => {
  const onSave = vi.fn<() => void>()
  const form = (isSaving: boolean) => (
    <form
      onSubmit={(event) => {
        event.preventDefault()
        onSave()
        void screen.rerender(form(true))
      }}
    >
      <Button disabled={isSaving}>Save</Button>
      <Button type="button">Next</Button>
    </form>
  )
  const screen = await render(form(false))
  const save = screen.getByRole('button', { name: 'Save' })
  await userEvent.tab()
  await userEvent.keyboard('{Enter>}')
  await expect.element(save).toHaveAttribute('aria-disabled', 'true')
  // The browser removes the focus from a disabled button only when it draws the next frame.
  await new Promise((resolve) => requestAnimationFrame(() => requestAnimationFrame(resolve)))
  await expect.element(save).toHaveFocus()

  await screen.rerender(form(false))
  await userEvent.keyboard('{Enter>3/}')
  expect(onSave).toHaveBeenCalledTimes(1)

  // Each key is pressed while the button is disabled, and released only after that.
  for (const [press, release] of [
    ['{Enter>}', '{Enter>3/}{Enter}'],
    ['[Space>]', '[/Space]'],
  ] as const) {
    await screen.rerender(form(true))
    await new Promise((resolve) => setTimeout(resolve, 500))
    await userEvent.keyboard(press)
    await screen.rerender(form(false))
    await userEvent.keyboard(release)
    expect(onSave).toHaveBeenCalledTimes(1)
  }

  await screen.rerender(form(true))
  await userEvent.tab()
  await expect.element(save).toBeDisabled()
  await screen.rerender(form(false))
  await save.click()
  await expect.element(save).toBeDisabled()
})
