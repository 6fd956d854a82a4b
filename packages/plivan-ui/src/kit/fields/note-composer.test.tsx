import { useRef, useState } from 'react'
import { expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { page, userEvent } from 'vitest/browser'
import { Dialog, DialogContent, DialogTitle } from '../layers/dialog.tsx'
import { NoteComposer } from './note-composer.tsx'

test('Enter sends a note, and Escape leaves the field but keeps the dialog open', async () => {
  const onSend = vi.fn<(note: string) => void>()
  function Review() {
    const [note, setNote] = useState('')
    const field = useRef<HTMLTextAreaElement>(null)
    return (
      <Dialog defaultOpen>
        <DialogContent aria-describedby={undefined}>
          <DialogTitle>Review</DialogTitle>
          <NoteComposer
            ref={field}
            aria-label="Change"
            value={note}
            onValueChange={setNote}
            onSend={() => onSend(note)}
            onLeave={() => field.current?.blur()}
          />
        </DialogContent>
      </Dialog>
    )
  }
  await render(<Review />)
  const field = page.getByLabelText('Change')
  await field.click()
  await userEvent.keyboard('{Enter}')
  expect(onSend).not.toHaveBeenCalled()
  await userEvent.keyboard('Darker{Shift>}{Enter}{/Shift}amber{Enter}')
  expect(onSend.mock.calls).toEqual([['Darker\namber']])

  await userEvent.keyboard('{Escape}')
  await expect.element(field).toHaveValue('Darker\namber')
  await expect.element(page.getByRole('dialog')).toBeVisible()
  await userEvent.keyboard('{Escape}')
  await expect.element(page.getByRole('dialog')).not.toBeInTheDocument()
})
