import type { PlivanResponse } from '@plivan/contract/bridge.ts'
import type { Question } from '@plivan/contract/records/message.ts'
import type { TicketSnapshot } from '@plivan/contract/records/ticket.ts'
import type { ReactNode } from 'react'
import { MemoryRouter } from 'react-router'
import { beforeEach, expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { page, userEvent } from 'vitest/browser'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { ASSISTANT_ID } from '../../frame/ui/assistant-ui.ts'
import { setFailureReporter } from '../../kit/layers/toast.tsx'
import { cardOf, snapshotOf, uploadOf } from '../../testing/records.ts'
import { answer, installServer, refusal } from '../../testing/stand-in-bridge.ts'
import { messageOf, planOf, requestOf, runOf, variantOf } from '../../testing/ticket-parts.ts'
import { setTaskEdit, useTaskMockStore } from '../../work/record/task-mock-store.ts'
import { messageFiles } from '../compose/drafts/kept-drafts.ts'
import { followupWordsNow, writeFollowup } from '../compose/followup/followup-words.ts'
import { READING_MS } from '../model/constants.ts'
import { ANSWER_FIELD } from '../questions/focus-step.ts'
import { CHAT, NUMBER_PAUSE_MS } from '../questions/key-rules.ts'
import { REVIEW_COPY } from '../review/review-copy.ts'
import { TaskOverlay } from './task-overlay.tsx'

const options = ['Warm', 'Cold', 'Neither'].map((label) => ({ id: label.toLowerCase(), label }))
const IDEAS: Question = { text: 'Which idea?', options, allowFreeText: true }

const asking: TicketSnapshot = {
  ...snapshotOf('a'),
  requests: [requestOf({ analysisState: 'waiting_input' })],
  messages: [messageOf('brief', { role: 'user' }), messageOf('q', { question: IDEAS })],
}
const planned: TicketSnapshot = { ...snapshotOf('a'), requests: [requestOf()], plans: [planOf()] }
const frames = (id: string) => variantOf(id, { step: 'keyframes', url: 'https://a.example/1' })
const atKeyFrames: TicketSnapshot = {
  ...planned,
  ticket: {
    ...planned.ticket,
    execution: runOf('waiting_review', { gate: 'keyframes' }),
    variants: [frames('x'), frames('y')],
  },
}

const box = page.getByRole('textbox', { name: 'Message' })
const ownWords = page.getByRole('textbox', { name: 'Or describe your own' })
const settled = () => expect.poll(() => document.querySelector('[data-fresh]')).toBeNull()
const pause = () => new Promise((resolve) => setTimeout(resolve, READING_MS))

const sheet = (id: string) => (
  <TaskOverlay ticketId={id} placement="inline" container={document.body} onClose={() => {}} />
)

/** Opens a chat, with another element next to it. Returns everything that is sent to the server. */
async function open(chat: TicketSnapshot, beside?: ReactNode) {
  usePlivan.setState({ snapshots: { a: chat } })
  const sent: [string, unknown][] = []
  installServer((request, body): PlivanResponse => {
    if (!request.startsWith('GET')) sent.push([request, body])
    return request.includes('/api/tickets/a') ? answer(chat) : refusal(404, 'NOT_FOUND')
  })
  const shown = await render(
    <>
      {beside}
      {sheet('a')}
    </>,
    { wrapper: MemoryRouter },
  )
  await settled()
  return { sent, shown }
}

beforeEach(() => writeFollowup('a', ''))

test.each([
  ['Approve and run', planned],
  ['Make all 2', atKeyFrames],
])('“%s” does nothing while a message or a file is unsent', async (name, chat) => {
  const { sent } = await open(chat)
  const told = vi.fn<() => void>()
  setFailureReporter(told)
  const approve = page.getByRole('button', { name })
  await box.fill('30 seconds, please')
  await approve.click()
  expect(told).toHaveBeenCalledOnce()
  await expect.element(box).toHaveFocus()

  await pause()
  await userEvent.keyboard('{Escape}{Enter}{Enter}')
  expect(told).toHaveBeenCalledTimes(2)
  await expect.element(box).toHaveFocus()

  await box.fill('')
  messageFiles('a').adopt([uploadOf('u', 'mug.png')])
  await expect.element(box).toHaveAttribute('placeholder', 'Say what to do with this')
  await approve.click()
  expect(told).toHaveBeenCalledTimes(3)
  expect(sent).toEqual([])
  await page.getByRole('button', { name: 'Remove mug.png' }).click()
  await approve.click()
  setFailureReporter(() => {})
  await expect.poll(() => sent).not.toEqual([])
})

test('each press that is refused scrolls the reason into view', async () => {
  await open(atKeyFrames)
  setTaskEdit({ kind: 'review', ticketId: 'a', variantId: 'x' })
  await box.fill('Darker')
  const scroll = vi.spyOn(Element.prototype, 'scrollIntoView')
  const reason = page.getByText(REVIEW_COPY.refused.isEdited)
  for (const _press of [1, 2]) {
    scroll.mockClear()
    await page.getByRole('button', { name: 'Make all 2' }).click()
    await expect.poll(() => scroll.mock.contexts).toContain(reason.element())
  }
})

test('a second Enter after removing a file does not approve the plan', async () => {
  messageFiles('a').adopt([uploadOf('u', 'mug.png')])
  const { sent } = await open(planned)
  await pause()
  page.getByRole('button', { name: 'Remove mug.png' }).element().focus()
  await userEvent.keyboard('{Enter}')
  await expect.element(page.getByText('mug.png')).not.toBeInTheDocument()
  await userEvent.keyboard('{Enter}')
  expect(sent).toEqual([])
  await pause()
  await userEvent.keyboard('{Enter}')
  await expect.poll(() => sent).not.toEqual([])
})

test('Enter answers the question of one job, and does not approve the key frames of another', async () => {
  const job = (id: string, chat: TicketSnapshot) => ({
    ...chat,
    ticket: cardOf(id, { ...chat.ticket, id, remoteId: id, parentRemoteId: 'a' }),
  })
  const jobs = { b: job('b', atKeyFrames), c: job('c', planned) }
  const round = ['b', 'c'].map((remoteId, place) => ({ remoteId, index: place + 1, label: '' }))
  const ticket = { ...atKeyFrames.ticket, variants: [], jobs: round }
  const { sent } = await open({ ...atKeyFrames, ticket })
  const show = (c: TicketSnapshot) =>
    usePlivan.setState(({ snapshots }) => ({
      tickets: { b: jobs.b.ticket, c: jobs.c.ticket },
      snapshots: { ...snapshots, ...jobs, c },
    }))
  show(jobs.c)
  await expect.element(page.getByRole('button', { name: 'Make all 2' })).toBeVisible()
  show({ ...asking, ticket: jobs.c.ticket })
  await page.getByRole('radio', { name: 'Cold' }).click()
  await page.getByText('Which idea?').click()
  await pause()
  await userEvent.keyboard('{Enter}')
  await expect.poll(() => sent[0]?.[1]).toMatchObject({ selectedOptionIds: ['cold'] })
})

test('the chat gets the focus after “Send” was pressed by keyboard', async () => {
  await open(planned)
  await box.fill('Brighter')
  page.getByRole('button', { name: 'Send' }).element().focus()
  await userEvent.keyboard('{Enter}')
  await expect.poll(() => document.activeElement?.hasAttribute(CHAT)).toBe(true)
})

test('Escape outside the chat keeps the result that the message box is about', async () => {
  const picture = variantOf('x', { media: 'image', step: 'images' })
  const execution = runOf('waiting_review', { gate: 'images' })
  const { ticket, ...chat } = snapshotOf('a')
  await open(
    { ...chat, ticket: { ...ticket, execution, variants: [picture] } },
    <button type="button">A tile</button>,
  )
  setTaskEdit({ kind: 'review', ticketId: 'a', variantId: 'x' })
  page.getByRole('button', { name: 'A tile' }).element().focus()
  await userEvent.keyboard('{Escape}')
  expect(useTaskMockStore.getState().editing).not.toBeNull()
})

test('the next chat gets the focus if nothing else has it', async () => {
  const { shown } = await open(planned, <input aria-label="Search" />)
  const search = page.getByRole('textbox', { name: 'Search' })
  search.element().focus()
  await userEvent.keyboard('b')
  search.element().blur()
  usePlivan.setState({ snapshots: { a: planned, b: snapshotOf('b') } })
  await shown.rerender(
    <>
      <input aria-label="Search" />
      {sheet('b')}
    </>,
  )
  await expect.element(page.getByRole('dialog')).toHaveFocus()
})

test.each(['20% off until Sunday', '40 % off', '24-hour sale', '15s', '3rd of May'])(
  '“%s” is entered as it is typed, and picks no option',
  async (words) => {
    await open(asking)
    const own = document.querySelector<HTMLInputElement>(`[${ANSWER_FIELD}]`)
    const written = () => `${own?.value}${followupWordsNow('a')}`
    const check = async () => {
      await userEvent.keyboard(words)
      await expect.poll(written).toBe(words)
      expect(document.querySelector('[aria-checked=true]')).toBeNull()
    }
    await check()
    await ownWords.fill('')
    await box.fill('')
    await box.click()
    await check()
    await ownWords.fill('')
    await box.fill('')
    await page.getByRole('radio', { name: 'Warm' }).click()
    await check()
  },
)

test.each([
  ['warm', box, 'warm'],
  ['40% off', ownWords, '40% off'],
  ['% off', box, '2% off'],
])(
  'after a digit and a pause, typing “%s” starts a new answer, unless it begins with a sign',
  async (keys, field, words) => {
    await open(asking)
    await userEvent.keyboard('2')
    await new Promise((resolve) => setTimeout(resolve, NUMBER_PAUSE_MS))
    await userEvent.keyboard(keys)
    await expect.element(field).toHaveValue(words)
  },
)

test('a shortcut with a digit does not start an answer', async () => {
  await open(asking)
  await userEvent.keyboard('2{Control>}0{/Control}warm')
  await expect.poll(() => followupWordsNow('a')).toBe('warm')
})

test('a digit typed in a field outside the chat picks no option', async () => {
  await open(asking, <textarea aria-label="Question" className="relative z-10" />)
  const question = page.getByRole('textbox', { name: 'Question' })
  question.element().focus()
  await userEvent.keyboard('3 ideas')
  await expect.element(question).toHaveValue('3 ideas')
})

const assistant = (
  <aside id={ASSISTANT_ID} className="relative z-10">
    Your best ad
  </aside>
)

test('letters typed after a press on an answer of the assistant do not go to the chat', async () => {
  await open(planned, assistant)
  await page.getByText('Your best ad').click()
  await userEvent.keyboard('and last week?')
  expect(followupWordsNow('a')).toBe('')
  await page.getByRole('dialog').click()
  await userEvent.keyboard('brighter')
  await expect.element(box).toHaveValue('brighter')
})

test('a number typed after a press on an answer of the assistant is not lost beside a question', async () => {
  await open(asking, assistant)
  await page.getByText('Your best ad').click()
  await userEvent.keyboard('7 ads')
  await expect.element(box).toHaveValue('7 ads')
})

test('a corrected answer replaces the first one', async () => {
  const kind = { type: 'text', options: [], allowFreeText: true }
  const step = { ...kind, multiSelect: false, required: false }
  const questions = ['Who for?', 'Where?'].map((text) => ({ ...step, id: text, text }))
  const question: Question = { ...IDEAS, options: [], questions }
  const { sent } = await open({ ...asking, messages: [messageOf('q', { question })] })
  await box.fill('Young mothers')
  await userEvent.keyboard('{Enter}')
  await page.getByRole('button', { name: 'The question before' }).click()
  await userEvent.keyboard('men over 50{Enter}')
  await expect.element(page.getByText('Where?')).toBeVisible()
  await box.fill('Here')
  await userEvent.keyboard('{Enter}')
  await expect
    .poll(() => sent[0]?.[1])
    .toMatchObject({ answers: [{ text: 'men over 50' }, { text: 'Here' }] })
})

test('a digit and Enter answer a question that has only just appeared', async () => {
  const { sent } = await open(asking)
  const messages = [messageOf('brief', { role: 'user' }), messageOf('next', { question: IDEAS })]
  usePlivan.setState({ snapshots: { a: { ...asking, messages } } })
  await userEvent.keyboard('2{Enter}')
  await expect.poll(() => sent[0]?.[1]).toMatchObject({ selectedOptionIds: ['cold'] })
})
