import type { PlivanResponse } from '@plivan/contract/bridge.ts'
import type { Question, QuestionItem } from '@plivan/contract/records/message.ts'
import { MemoryRouter } from 'react-router'
import { expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { page, userEvent } from 'vitest/browser'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { snapshotOf } from '../../testing/records.ts'
import { answer, installServer, refusal } from '../../testing/stand-in-bridge.ts'
import { messageOf, requestOf, runOf, variantOf } from '../../testing/ticket-parts.ts'
import { setPinDraft } from '../../work/record/task-mock-store.ts'
import { useComposeStore } from '../entry/compose-store.ts'
import { REVIEW_COPY } from '../review/review-copy.ts'
import { TaskOverlay } from './task-overlay.tsx'

const options = ['Warm', 'Cold', 'Neither'].map((label) => ({ id: label.toLowerCase(), label }))
const step = (id: string, type: string): QuestionItem => ({
  id,
  type,
  text: `${id}?`,
  options: type === 'options' ? options : [],
  allowFreeText: type === 'text',
  multiSelect: false,
  required: false,
})
const SINGLE: Question = { text: 'Which light?', options, allowFreeText: true }
const FORM: Question = {
  text: 'Two things',
  options: [],
  allowFreeText: false,
  questions: [step('Light', 'options'), step('Mood', 'text')],
}

const asking = (question: Question) => ({
  ...snapshotOf('a'),
  requests: [requestOf({ analysisState: 'waiting_input' })],
  messages: [messageOf('brief', { role: 'user' }), messageOf('q', { question })],
})

/** Opens a chat; gives what reaches the server with the answers to its question. */
async function openSheet(question?: Question, chat: PlivanResponse = answer(snapshotOf('a', 2))) {
  if (question) usePlivan.setState({ snapshots: { a: asking(question) } })
  const sent: unknown[] = []
  installServer((request, body) => {
    if (request.endsWith('/answer')) sent.push(body)
    return request.includes('/api/tickets/a') ? chat : refusal(404, 'NOT_FOUND')
  })
  const onClose = vi.fn<() => void>()
  await render(<TaskOverlay ticketId="a" onClose={onClose} />, { wrapper: MemoryRouter })
  return { sent, onClose }
}

const radio = (name: string) => page.getByRole('radio', { name, exact: true })

test('a form is answered by keyboard alone', async () => {
  const { sent } = await openSheet(FORM)
  await expect.element(page.getByText('1 of 2')).toBeVisible()
  await expect.poll(() => document.querySelector('[data-fresh]')).toBeNull()
  await userEvent.keyboard('2')
  await expect.element(radio('Cold')).toBeChecked()
  await userEvent.keyboard('{ArrowDown}')
  await expect.element(radio('Neither')).toBeChecked()
  expect(radio('Neither').element()).toBe(document.activeElement)
  await userEvent.keyboard('{Enter}')
  await expect.element(page.getByRole('textbox', { name: 'Mood?' })).toHaveFocus()
  expect(sent).toEqual([])
  await userEvent.keyboard('3 candles{Enter}')
  await expect
    .poll(() => sent)
    .toMatchObject([{ answers: [{ selectedOptionIds: ['neither'] }, { text: '3 candles' }] }])
})

test('words typed as a question arrives are its answer', async () => {
  const { sent } = await openSheet({ text: 'Which product?', options: [], allowFreeText: true })
  await expect.element(page.getByText('Which product?')).toBeVisible()
  await userEvent.keyboard('Smoky Earl Grey tea{Enter}')
  await expect.poll(() => sent).toMatchObject([{ text: 'Smoky Earl Grey tea' }])
})

test('a short word is sent as an answer only after the operator was asked', async () => {
  const { sent } = await openSheet(SINGLE)
  await userEvent.keyboard('4')
  await userEvent.keyboard('ok{Enter}')
  await expect.element(page.getByText(/That is short/)).toBeVisible()
  expect(sent).toEqual([])
  await userEvent.keyboard('{Enter}')
  await expect.poll(() => sent).toMatchObject([{ selectedOptionIds: [], text: 'ok' }])
})

test('Escape first leaves the card, then closes the chat, but never while it is held down', async () => {
  const { onClose } = await openSheet(SINGLE)
  await userEvent.keyboard('1')
  await userEvent.keyboard('{Escape}')
  expect(onClose).not.toHaveBeenCalled()
  await expect.element(radio('Warm')).toBeChecked()
  const held = { key: 'Escape', repeat: true, bubbles: true, cancelable: true }
  document.body.dispatchEvent(new KeyboardEvent('keydown', held))
  expect(onClose).not.toHaveBeenCalled()
  await userEvent.keyboard('{Escape}')
  expect(onClose).toHaveBeenCalledOnce()
})

test('Tab leads out of a chat that is part of the page', async () => {
  installServer(() => refusal(404, 'NOT_FOUND'))
  await render(
    <>
      <TaskOverlay ticketId="a" placement="inline" container={document.body} onClose={() => {}} />
      <button type="button">Before it</button>
    </>,
    { wrapper: MemoryRouter },
  )
  page.getByRole('button', { name: 'Close chat' }).element().focus()
  await userEvent.keyboard('{Shift>}{Tab}{/Shift}')
  await expect.element(page.getByRole('button', { name: 'Before it' })).toHaveFocus()
})

test('a chat that is gone leads back to the page', async () => {
  const { onClose } = await openSheet(undefined, refusal(404, 'NOT_FOUND'))
  await page.getByRole('button', { name: 'Back to Generate' }).click()
  expect(onClose).toHaveBeenCalledOnce()
})

test('words meant as an answer stay in the message box when a colleague answers first', async () => {
  await openSheet(SINGLE)
  await page.getByRole('textbox', { name: 'Or describe your own' }).fill('Like a candle')
  const asked = asking(SINGLE)
  const answered = messageOf('a', {
    role: 'user',
    answer: { toMessageId: 'q', selectedOptionIds: ['warm'], text: null },
  })
  usePlivan.setState({
    snapshots: {
      a: { ...asked, requests: [requestOf()], messages: [...asked.messages, answered] },
    },
  })
  await expect.element(page.getByRole('textbox', { name: 'Message' })).toHaveValue('Like a candle')
})

test('words for one result are still for it when the operator comes back to the chat', async () => {
  const picture = variantOf('x', { media: 'image', step: 'images', url: 'https://a.example/1' })
  const { ticket, ...chat } = snapshotOf('a')
  const execution = runOf('waiting_review', { gate: 'images' })
  const snapshots = { a: { ...chat, ticket: { ...ticket, execution, variants: [picture] } } }
  usePlivan.setState({ snapshots })
  installServer(() => refusal(404, 'NOT_FOUND'))
  const sheet = <TaskOverlay ticketId="a" onClose={() => {}} />
  const box = page.getByRole('textbox', { name: 'Message' })
  const opened = await render(sheet, { wrapper: MemoryRouter })
  const placeholder = REVIEW_COPY.target.pin
  setPinDraft({ ticketId: 'a', variantId: 'x', x: 10, y: 20 })
  await expect.element(page.getByPlaceholder(placeholder)).toBeVisible()
  await box.fill('Darker')
  await opened.unmount()

  const again = await render(sheet, { wrapper: MemoryRouter })
  await expect.element(page.getByPlaceholder(placeholder)).toHaveValue('Darker')
  // Without words nothing is left to finish.
  await box.fill('')
  await again.unmount()
  await render(sheet, { wrapper: MemoryRouter })
  await expect.element(box).toBeVisible()
  await expect.element(page.getByPlaceholder(placeholder)).not.toBeInTheDocument()
})

test('what was being written in a chat that is deleted meanwhile begins a new one', async () => {
  await openSheet({ text: 'Which product?', options: [], allowFreeText: true })
  await userEvent.keyboard('The tall vase')
  await page.getByRole('textbox', { name: 'Message' }).fill('Warm light, please')
  useComposeStore.getState().write('Two videos')
  installServer(() => refusal(404, 'NOT_FOUND'))
  usePlivan.getState().removeTicket('a')
  await page.getByRole('button', { name: 'Use it in a new chat' }).click()
  expect(useComposeStore.getState().words).toBe('Two videos\nThe tall vase\nWarm light, please')
  await expect.element(page.getByText('Warm light, please')).not.toBeInTheDocument()
})

test('a chat that cannot be read can be read again', async () => {
  await openSheet(undefined, refusal(500, 'INTERNAL', 'The server stumbled'))
  await expect.element(page.getByText('The server stumbled')).toBeVisible()
  await page.getByRole('button', { name: 'Try again' }).click()
  installServer((request) =>
    request.includes('/api/tickets/a') ? answer(asking(SINGLE)) : refusal(404, 'NOT_FOUND'),
  )
  await expect.element(page.getByText('Which light?')).toBeVisible()
})
