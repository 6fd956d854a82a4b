import type { ComponentProps } from 'react'
import { expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { page, userEvent } from 'vitest/browser'
import { deferred } from '../../../testing/deferred.ts'
import { cardOf } from '../../../testing/records.ts'
import { messageOf } from '../../../testing/ticket-parts.ts'
import { FollowupComposer } from './followup-composer.tsx'
import { writeFollowup } from './followup-words.ts'

type Props = ComponentProps<typeof FollowupComposer>

const options = ['Warm', 'Cold'].map((label) => ({ id: label, label }))
const question = messageOf('q', { question: { text: 'Which?', options, allowFreeText: true } })
const field = page.getByRole('textbox', { name: 'Message' })

function open(more: Partial<Props> = {}) {
  const onSubmit = vi.fn<Props['onSubmit']>(async () => true)
  const props = { mode: 'message', lock: null, question: null, selectedCount: 0 } as const
  return {
    onSubmit,
    shown: render(
      <FollowupComposer
        ticket={cardOf('a')}
        {...props}
        sending={false}
        onSubmit={onSubmit}
        {...more}
      />,
    ),
  }
}

test('a text that hardly looks like an answer is only sent at the second attempt', async () => {
  const { onSubmit, shown } = open({ mode: 'answer', question })
  await shown
  await field.fill('ok')
  await userEvent.keyboard('{Enter}')
  await expect.element(page.getByText(/Is this your answer/)).toBeVisible()
  expect(onSubmit).not.toHaveBeenCalled()
  await userEvent.keyboard('{Enter}')
  await expect.element(field).toHaveValue('')
  expect(onSubmit).toHaveBeenCalledExactlyOnceWith({ text: 'ok', attachmentIds: [] })
})

test('text from before the question is only sent as its answer at the second attempt', async () => {
  writeFollowup('a', 'Two videos, please')
  const { onSubmit, shown } = open({ mode: 'answer', question })
  await shown
  await field.click()
  await userEvent.keyboard('{Enter}')
  await expect.element(page.getByText(/Is this your answer/)).toBeVisible()
  expect(onSubmit).not.toHaveBeenCalled()
  await field.fill('Two warm videos, please')
  await userEvent.keyboard('{Enter}')
  expect(onSubmit).toHaveBeenCalledOnce()
})

test('text added while a message is being sent stays, and so does a refused one', async () => {
  const sent = deferred<boolean>()
  const onSubmit = vi.fn<Props['onSubmit']>(() => sent.promise)
  await open({ onSubmit }).shown
  await field.fill('Shorter')
  await userEvent.keyboard('{Enter}')
  await userEvent.keyboard(' and brighter')
  sent.resolve(true)
  await expect.element(field).toHaveValue('and brighter')

  onSubmit.mockResolvedValue(false)
  await userEvent.keyboard('{Enter}')
  expect(onSubmit).toHaveBeenLastCalledWith({ text: 'and brighter', attachmentIds: [] })
  await expect.element(field).toHaveValue('and brighter')
})

test('a locked message box says why, and accepts no text', async () => {
  const { onSubmit, shown } = open({ lock: 'working' })
  await shown
  await expect
    .element(field)
    .toHaveAttribute('placeholder', 'You can write again when this is made')
  await field.click()
  await userEvent.keyboard('Hello{Enter}')
  await expect.element(field).toHaveValue('')
  expect(onSubmit).not.toHaveBeenCalled()
})

test('text that was begun before the box was locked can be finished but not sent', async () => {
  writeFollowup('begun', 'Warm')
  const { onSubmit, shown } = open({ ticket: cardOf('begun'), lock: 'working' })
  await shown
  await field.click()
  await userEvent.keyboard('er{Enter}')
  await expect.element(field).toHaveValue('Warmer')
  expect(onSubmit).not.toHaveBeenCalled()
  await expect.element(page.getByText('You can write again when this is made')).toBeVisible()
})

test('typing outside all fields, or pressing the box, focuses the message field', async () => {
  await open().shown
  await userEvent.keyboard('2 more')
  await expect.element(field).toHaveValue('2 more')
  field.element().blur()
  const { left, bottom } = field.element().getBoundingClientRect()
  const beside = document.elementFromPoint(left - 4, bottom - 4)
  await userEvent.click(beside ?? document.body)
  await expect.element(field).toHaveFocus()
})

test('typing continues an unsent message at its end', async () => {
  writeFollowup('left', 'Warm')
  await open({ ticket: cardOf('left') }).shown
  await userEvent.keyboard('er')
  await expect.element(field).toHaveValue('Warmer')
})

test('Enter sends a picked reason, but not as the second half of a double press', async () => {
  const onPick = vi.fn<(id?: string) => void>()
  const choices = { options: [{ id: 'dark', label: 'Too dark' }], picked: 'dark', onPick }
  const quoted = { variantId: 'v', name: 'Lights off', version: 1, picture: null, portrait: true }
  const edit = { quoted, keepsFiles: false, onCancel: () => {}, choices }
  const { onSubmit, shown } = open({ edit })
  await shown
  page.getByRole('button', { name: 'Too dark' }).element().focus()
  await userEvent.keyboard('{Enter}{Enter}')
  expect(onPick).toHaveBeenCalledOnce()
  expect(onSubmit).not.toHaveBeenCalled()
  // Pressing another key in between ends the protection against a double press.
  await userEvent.keyboard('{Shift}{Enter}')
  expect(onSubmit).toHaveBeenCalledOnce()
})

test('a digit picks an option of the question instead of focusing the message field', async () => {
  await open({ mode: 'answer', question }).shown
  await userEvent.keyboard('2')
  await expect.element(field).not.toHaveFocus()
})
