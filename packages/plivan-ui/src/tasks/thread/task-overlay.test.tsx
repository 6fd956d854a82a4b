import type { PlivanResponse } from '@plivan/contract/bridge.ts'
import type { Question, QuestionItem } from '@plivan/contract/records/message.ts'
import { MemoryRouter } from 'react-router'
import { expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { page, userEvent } from 'vitest/browser'
import { userKey } from '../../core/storage/user-keys.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { deferred } from '../../testing/deferred.ts'
import { cardOf, sessionOf, snapshotOf, uploadOf } from '../../testing/records.ts'
import { answer, installServer, refusal } from '../../testing/stand-in-bridge.ts'
import { messageOf, planOf, requestOf, runOf, variantOf } from '../../testing/ticket-parts.ts'
import { putArchived } from '../../work/archive/archived-chats.ts'
import { setPinDraft, setTaskEdit } from '../../work/record/task-mock-store.ts'
import { taskDeclineState } from '../../work/start/chat-arrival.ts'
import { answerFiles } from '../compose/drafts/kept-drafts.ts'
import { writeFollowup } from '../compose/followup/followup-words.ts'
import { useComposeStore } from '../entry/compose-store.ts'
import { READING_MS } from '../model/constants.ts'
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

const LOGO = uploadOf('u', 'logo.png')

const asking = (question: Question) => ({
  ...snapshotOf('a'),
  requests: [requestOf({ analysisState: 'waiting_input' })],
  messages: [messageOf('brief', { role: 'user' }), messageOf('q', { question })],
})

/** Opens a chat. `sent` collects the answers that reach the server. */
async function openSheet(
  question?: Question,
  chat: PlivanResponse | Promise<PlivanResponse> = answer(snapshotOf('a', 2)),
) {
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

test('text typed when a question appears goes into its answer field', async () => {
  const { sent } = await openSheet({ text: 'Which product?', options: [], allowFreeText: true })
  await expect.element(page.getByText('Which product?')).toBeVisible()
  await userEvent.keyboard('Smoky Earl Grey tea{Enter}')
  await expect.poll(() => sent).toMatchObject([{ text: 'Smoky Earl Grey tea' }])
})

test('a typed answer may begin with a number', async () => {
  await openSheet(FORM)
  const field = page.getByRole('textbox', { name: 'Message' })
  await field.click()
  await userEvent.keyboard('2 People')
  await expect.element(field).toHaveValue('2 People')
})

test('a short word is only sent as an answer after the operator has confirmed it', async () => {
  const { sent } = await openSheet(SINGLE)
  await page.getByRole('textbox', { name: 'Or describe your own' }).click()
  await userEvent.keyboard('ok{Enter}')
  await expect.element(page.getByText(/That is short/)).toBeVisible()
  expect(sent).toEqual([])
  await userEvent.keyboard('{Enter}')
  await expect.poll(() => sent).toMatchObject([{ selectedOptionIds: [], text: 'ok' }])
})

test('an answer cannot be sent while its file is uploading', async () => {
  await openSheet(SINGLE)
  await page.getByRole('textbox', { name: 'Or describe your own' }).fill('Like a candle')
  const goOn = page.getByRole('button', { name: 'Continue' })
  await expect.element(goOn).toBeEnabled()
  installServer(() => refusal(404, 'NOT_FOUND'), { upload: () => new Promise(() => {}) })
  answerFiles('a').enqueue([new File(['x'], 'candle.png', { type: 'image/png' })])
  await expect.element(goOn).toBeDisabled()
})

test('the operator can keep typing while a new chat opens and loads', async () => {
  const read = deferred<PlivanResponse>()
  const latestRequest = requestOf({ analysisState: 'analysing' })
  usePlivan.setState({ tickets: { a: cardOf('a', { latestRequest }) } })
  writeFollowup('a', 'Warm')
  await openSheet(undefined, read.promise)
  const field = page.getByRole('textbox', { name: 'Message' })
  await userEvent.keyboard(', calm')
  await expect.element(field).toHaveValue('Warm, calm')
  read.resolve(answer(snapshotOf('a', 2)))
  await expect.element(page.getByLabelText('Opening the chat')).not.toBeInTheDocument()
  await userEvent.keyboard(' light')
  await expect.element(field).toHaveValue('Warm, calm light')
})

test('an older chat does not focus its unsent text, which Enter would send', async () => {
  usePlivan.setState({ tickets: { a: cardOf('a') } })
  writeFollowup('a', 'Warm')
  await openSheet()
  const field = page.getByRole('textbox', { name: 'Message' })
  await expect.element(field).toHaveValue('Warm')
  await expect.element(page.getByLabelText('Opening the chat')).not.toBeInTheDocument()
  await expect.element(field).not.toHaveFocus()
})

test.each([
  ['ada', undefined, ''],
  // The latest message is older than the one that was being sent.
  ['ben', 'said', 'One more'],
])('only a message that the last window sent leaves the message box', async (user, after, rest) => {
  const kept = { a: 'One more', b: 'One more' }
  const keep = (name: string, value: object) =>
    localStorage.setItem(userKey(user, name), JSON.stringify(value))
  keep('chat-messages', kept)
  keep('message-under-way', { ticketId: 'a', text: 'One more', after })
  usePlivan.setState({ session: sessionOf(user) })
  const messages = [messageOf('said', { role: 'user', text: 'One more' }), messageOf('reply')]
  const [a, b] = [snapshotOf('a'), snapshotOf('b')]
  usePlivan.setState({ snapshots: { a: { ...a, messages }, b: { ...b, messages } } })
  installServer(() => refusal(404, 'NOT_FOUND'))
  for (const [id, left] of Object.entries({ ...kept, a: rest })) {
    const chat = <TaskOverlay ticketId={id} onClose={() => {}} />
    const { unmount } = await render(chat, { wrapper: MemoryRouter })
    await expect.element(page.getByRole('textbox', { name: 'Message' })).toHaveValue(left)
    await unmount()
  }
})

test('text from before a question is only sent as its answer once confirmed', async () => {
  const planning = { ...snapshotOf('a'), requests: [requestOf({ analysisState: 'analysing' })] }
  usePlivan.setState({ snapshots: { a: planning } })
  const { sent } = await openSheet()
  await page.getByRole('textbox', { name: 'Message' }).fill('And please in landscape')
  usePlivan.setState({ snapshots: { a: asking(SINGLE) } })
  await expect.element(page.getByText('Which light?')).toBeVisible()
  await userEvent.keyboard('{Enter}')
  await expect.element(page.getByText(/Is this your answer/)).toBeVisible()
  expect(sent).toEqual([])
  await userEvent.keyboard('{Enter}')
  await expect.poll(() => sent).toMatchObject([{ text: 'And please in landscape' }])
})

test('the first Escape leaves the card, and only a new press closes the chat', async () => {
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

test('Tab can leave a chat that is part of the page', async () => {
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

  const stops = [...document.querySelectorAll<HTMLElement>('[tabindex="0"]')]
  const unseen = stops.filter((stop) => stop.checkVisibility() && stop.offsetWidth === 0)
  expect(unseen).toEqual([])
})

test('pressing “Continue” for a plan that started by itself shows no approval', async () => {
  const { ticket, ...chat } = snapshotOf('a')
  const execution = runOf('cancelled', { startedAt: '2026-03-02T09:10:00Z' })
  const plans = [planOf({ status: 'approved' })]
  const paused = { ...chat, ticket: { ...ticket, execution }, requests: [requestOf()], plans }
  usePlivan.setState({ snapshots: { a: paused } })
  await openSheet(undefined, new Promise(() => {}))
  const goOn = page.getByRole('button', { name: 'Continue' })
  await goOn.click()
  await expect.element(goOn).toHaveAttribute('aria-busy', 'true')
  await expect.element(page.getByText('Approve and run')).not.toBeInTheDocument()
})

test('one job of a chat cannot be archived or deleted alone', async () => {
  const chat = snapshotOf('a')
  const ticket = { ...chat.ticket, parentRemoteId: 'chat' }
  usePlivan.setState({ snapshots: { a: { ...chat, ticket } } })
  await openSheet()
  await page.getByRole('button', { name: 'More', exact: true }).click()
  await expect.element(page.getByRole('menuitem', { name: 'History' })).toBeVisible()
  await expect
    .element(page.getByRole('menuitem', { name: /Archive|Delete/ }))
    .not.toBeInTheDocument()
})

test('a deleted chat offers a way back to the chats page', async () => {
  const { onClose } = await openSheet(undefined, refusal(404, 'NOT_FOUND'))
  await page.getByRole('button', { name: 'Back to Generate' }).click()
  expect(onClose).toHaveBeenCalledOnce()
})

test('if a colleague answers first, the unsent answer moves to the message box', async () => {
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

test('a half-finished form keeps its answers and files while the chat is closed', async () => {
  const [stored, reply] = [deferred<PlivanResponse>(), deferred<PlivanResponse>()]
  const sent: unknown[] = []
  const questions = [step('Mood', 'text'), step('Logo', 'attach')]
  usePlivan.setState({ snapshots: { a: asking({ ...FORM, questions }) } })
  installServer(
    (request, body) => {
      if (!request.endsWith('/answer')) return refusal(404, 'NOT_FOUND')
      sent.push(body)
      return reply.promise
    },
    { upload: () => stored.promise },
  )
  const open = () =>
    render(<TaskOverlay ticketId="a" onClose={() => {}} />, { wrapper: MemoryRouter })
  const mood = page.getByRole('textbox', { name: 'Mood?' })
  const stepBack = page.getByRole('button', { name: 'The question before' })
  const opened = await open()
  await mood.fill('Warm')
  await userEvent.keyboard('{Enter}')
  const zone = document.querySelector<HTMLElement>('[data-slot=upload-zone] input')
  await userEvent.upload(zone ?? document.body, new File(['x'], 'logo.png', { type: 'image/png' }))
  await stepBack.click()
  await mood.fill('Cold')
  await userEvent.keyboard('{Enter}')
  await expect.element(page.getByText('logo.png')).toBeVisible()
  await opened.unmount()
  stored.resolve(answer(LOGO))
  await expect.poll(answerFiles('a').uploadIds).toEqual(['u'])

  const again = await open()
  await page.getByRole('button', { name: 'Continue' }).click()
  await expect.poll(() => sent).toMatchObject([{ attachmentIds: ['u'] }])
  await again.unmount()
  await open()
  reply.resolve(refusal(500, 'INTERNAL'))
  await stepBack.click()
  await expect.element(mood).toHaveValue('Cold')
})

test('unsent text is still about the same result when the chat is reopened', async () => {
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
  // Clearing the draft deselects its result.
  await box.fill('')
  await again.unmount()
  await render(sheet, { wrapper: MemoryRouter })
  await expect.element(box).toBeVisible()
  await expect.element(page.getByPlaceholder(placeholder)).not.toBeInTheDocument()
})

test('after a request to change one picture, the text applies to that picture only', async () => {
  const picture = (id: string) => variantOf(id, { media: 'image', step: 'images', ticketId: 'a' })
  const execution = runOf('waiting_review', { gate: 'images' })
  const job = { parentRemoteId: 'remote-chat', execution, variants: [picture('x'), picture('y')] }
  const { ticket, ...chat } = snapshotOf('a')
  const held = { ...chat, ticket: { ...ticket, ...job } }
  usePlivan.setState({ snapshots: { a: held } })
  const sent: unknown[] = []
  installServer((request, body) => {
    if (!request.endsWith('/decline')) return refusal(404, 'NOT_FOUND')
    sent.push(body)
    return answer(held)
  })
  const state = taskDeclineState({ id: 'y', ticketId: 'a' })
  await render(
    <MemoryRouter initialEntries={[{ pathname: '/tasks/a', state }]}>
      <TaskOverlay ticketId="a" onClose={() => {}} />
    </MemoryRouter>,
  )
  await expect.element(page.getByPlaceholder(REVIEW_COPY.target.review)).toHaveFocus()
  await userEvent.keyboard('Brighter{Enter}')
  await expect.poll(() => sent).toMatchObject([{ variantIds: ['y'], message: 'Brighter' }])
})

test('a locked chat accepts text about a chosen result, until Escape deselects it', async () => {
  const failed = variantOf('x', { media: 'image', step: 'images', status: 'failed' })
  const { ticket, ...chat } = snapshotOf('a')
  const execution = runOf('waiting_review', { gate: 'images' })
  const snapshots = { a: { ...chat, ticket: { ...ticket, execution, variants: [failed] } } }
  usePlivan.setState({ snapshots })
  installServer(() => refusal(404, 'NOT_FOUND'))
  await render(
    <>
      <TaskOverlay ticketId="a" placement="inline" container={document.body} onClose={() => {}} />
      <input aria-label="Search" />
    </>,
    { wrapper: MemoryRouter },
  )
  const box = page.getByRole('textbox', { name: 'Message' })
  await expect.element(box).toHaveAttribute('readonly')
  setTaskEdit({ kind: 'review', ticketId: 'a', variantId: 'x' })
  await box.fill('Warmer')

  const chosen = page.getByPlaceholder(REVIEW_COPY.target.review)
  page.getByRole('textbox', { name: 'Search' }).element().focus()
  await userEvent.keyboard('{Escape}')
  await expect.element(chosen).toBeVisible()
  await box.click()
  await userEvent.keyboard('{Escape}')
  await expect.element(chosen).not.toBeInTheDocument()
})

test('an open chat shows the results of its jobs, and marks their news as read', async () => {
  const film = variantOf('x', { ticketId: 'j', name: 'Mug film', status: 'approved', url: 'x.mp4' })
  const done = runOf('done')
  const job = cardOf('j', { remoteId: 'remote-j', parentId: 'a', parentRemoteId: 'remote-a' })
  const jobs = [{ remoteId: 'remote-j', index: 1, label: 'Mug' }]
  const chat = { ...snapshotOf('a').ticket, execution: done, jobs }
  const made = { ...job, execution: done, variants: [film] }
  usePlivan.setState({
    tickets: { a: cardOf('a'), j: job },
    unread: { j: 2 },
    snapshots: {
      a: { ...snapshotOf('a'), ticket: chat },
      j: { ...snapshotOf('j'), ticket: made },
    },
  })
  installServer(() => refusal(404, 'NOT_FOUND'))
  await render(<TaskOverlay ticketId="a" onClose={() => {}} />, { wrapper: MemoryRouter })
  const panel = page.getByText('Mug film')
  await expect.element(panel).toBeVisible()
  expect(usePlivan.getState().unread).toEqual({ j: 0 })

  usePlivan.setState({ tickets: {} })
  await expect.element(panel).not.toBeInTheDocument()
  putArchived({ ...job, archivedAt: '2026-03-02T09:00:00Z' })
  await expect.element(panel).toBeVisible()
})

test('a plan cannot be approved while a message is being sent', async () => {
  const chat = { ...snapshotOf('a'), requests: [requestOf()], plans: [planOf()] }
  usePlivan.setState({ snapshots: { a: chat } })
  const posts: string[] = []
  installServer((request) => {
    if (request.startsWith('GET')) {
      return request.includes('/api/tickets/a') ? answer(chat) : refusal(404, 'NOT_FOUND')
    }
    posts.push(request)
    return new Promise(() => {})
  })
  const sheet = <TaskOverlay ticketId="a" onClose={() => {}} />
  const opened = await render(sheet, { wrapper: MemoryRouter })
  await page.getByRole('textbox', { name: 'Message' }).fill('30 seconds, please')
  await userEvent.keyboard('{Enter}')
  await expect.poll(() => posts).toHaveLength(1)
  // The operator may leave the chat and reopen it before the message has reached the server.
  await opened.unmount()
  usePlivan.getState().setSnapshot(chat)
  await render(sheet, { wrapper: MemoryRouter })
  const approve = page.getByRole('button', { name: 'Approve and run' })
  await approve.click({ force: true })
  await expect.element(approve).toHaveAttribute('aria-disabled', 'true')
  expect(posts).toHaveLength(1)
})

test('a message cannot be sent while an approval is being sent, and stays in the box', async () => {
  const chat = { ...snapshotOf('a'), requests: [requestOf()], plans: [planOf()] }
  usePlivan.setState({ snapshots: { a: chat } })
  const reply = deferred<PlivanResponse>()
  const posts: string[] = []
  installServer((request) => {
    if (request.startsWith('POST')) posts.push(request)
    return request.includes('/api/tickets/a') ? reply.promise : refusal(404, 'NOT_FOUND')
  })
  await render(<TaskOverlay ticketId="a" onClose={() => {}} />, { wrapper: MemoryRouter })
  await expect.poll(() => document.querySelector('[data-fresh]')).toBeNull()
  await page.getByRole('button', { name: 'Approve and run' }).click()
  const box = page.getByRole('textbox', { name: 'Message' })
  await box.fill('30 seconds, please')
  await userEvent.keyboard('{Enter}')
  expect(posts).toEqual([])
  reply.resolve(refusal(500, 'INTERNAL'))
  await expect.element(page.getByRole('button', { name: 'Send' })).toBeEnabled()
  await expect.element(box).toHaveValue('30 seconds, please')
})

test('after a failed change to an ad, a plan for new ads can be approved', async () => {
  const { ticket, ...rest } = snapshotOf('a')
  const finishedAt = '2026-03-01T09:00:00Z'
  const refused = {
    adChange: { action: 'pause', adId: 'x' },
    execution: runOf('failed', { finishedAt }),
  } as const
  const chat = { ...rest, ticket: { ...ticket, ...refused }, requests: [requestOf()] }
  await openSheet(undefined, answer({ ...chat, plans: [planOf()] }))
  await expect.element(page.getByRole('button', { name: 'Approve and run' })).toBeVisible()
})

test('Enter does not approve a plan after a press outside the chat', async () => {
  const chat = { ...snapshotOf('a'), requests: [requestOf()], plans: [planOf()] }
  usePlivan.setState({ snapshots: { a: chat } })
  const asked: string[] = []
  installServer((request) => {
    asked.push(request)
    return request.includes('/api/tickets/a') ? answer(chat) : refusal(404, 'NOT_FOUND')
  })
  await render(
    <>
      <aside className="relative z-10">
        <button type="button" onClick={({ currentTarget }) => currentTarget.remove()}>
          Apply
        </button>
      </aside>
      <TaskOverlay ticketId="a" placement="inline" container={document.body} onClose={() => {}} />
    </>,
    { wrapper: MemoryRouter },
  )
  const wait = () => new Promise((resolve) => setTimeout(resolve, READING_MS))
  await wait()
  await page.getByRole('button', { name: 'Apply' }).click()
  await userEvent.keyboard('{Enter}')
  await wait()
  const approvals = () => asked.filter((request) => request.startsWith('POST'))
  expect(approvals()).toEqual([])
  await page.getByRole('dialog').click()
  await userEvent.keyboard('{Enter}')
  await expect.poll(approvals).not.toEqual([])
})

test('the shortcuts of a picture in full screen still work for a new version', async () => {
  const { ticket, ...chat } = snapshotOf('a')
  const execution = runOf('waiting_review', { gate: 'images' })
  const url = 'https://a.example/1'
  const show = (picture: object) => {
    const variants = [variantOf('x', { media: 'image', step: 'images', url, ...picture })]
    usePlivan.setState({
      snapshots: { a: { ...chat, ticket: { ...ticket, execution, variants } } },
    })
  }
  show({})
  const asked: string[] = []
  installServer((request) => {
    asked.push(request)
    return refusal(404, 'NOT_FOUND')
  })
  const sheet = (
    <TaskOverlay ticketId="a" placement="inline" container={document.body} onClose={() => {}} />
  )
  await render(sheet, { wrapper: MemoryRouter })
  await page.getByRole('button', { name: /^Look at/ }).click()
  const view = page.getByRole('dialog').last()
  // The new version removes both this button and the one that opened the view.
  view.getByRole('button', { name: 'Approve' }).element().focus()
  show({ status: 'rendering', version: 2 })
  await expect.element(view.getByText(/v2/)).toBeVisible()
  show({ version: 2 })
  await new Promise((resolve) => setTimeout(resolve, READING_MS))
  await userEvent.keyboard('a')
  await expect.poll(() => asked).toContain('POST /api/tickets/a/variants/approve')
})

test('the unsent text of a deleted chat can be used in a new chat', async () => {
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

test('a chat that failed to load can be loaded again', async () => {
  await openSheet(undefined, refusal(500, 'INTERNAL', 'The server stumbled'))
  await expect.element(page.getByText('The server stumbled')).toBeVisible()
  await page.getByRole('button', { name: 'Try again' }).click()
  installServer((request) =>
    request.includes('/api/tickets/a') ? answer(asking(SINGLE)) : refusal(404, 'NOT_FOUND'),
  )
  await expect.element(page.getByText('Which light?')).toBeVisible()
})
