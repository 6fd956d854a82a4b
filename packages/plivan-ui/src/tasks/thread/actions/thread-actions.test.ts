import type { PlivanResponse } from '@plivan/contract/bridge.ts'
import type { Question, QuestionItem } from '@plivan/contract/records/message.ts'
import { expect, test } from 'vitest'
import { usePlivan } from '../../../core/store/plivan-store.ts'
import { deferred } from '../../../testing/deferred.ts'
import { snapshotOf, uploadOf } from '../../../testing/records.ts'
import { answer, installServer, refusal } from '../../../testing/stand-in-bridge.ts'
import { messageOf, requestOf, runOf } from '../../../testing/ticket-parts.ts'
import { createAttachmentDrafts } from '../../compose/drafts/attachment-drafts.ts'
import { messageFiles } from '../../compose/drafts/kept-drafts.ts'
import { addStepFile, keepStepFiles, pickOption, typeAnswer } from './fill-step.ts'
import { stopAsking } from './stop.ts'
import { submit } from './submit.ts'
import { openDesk } from './thread-desk.ts'
import { nextStep, skipStep, stepAnswer, stepBack, walkNow } from './walk.ts'

const options = ['3', '5', 'Ten'].map((label) => ({ id: `o-${label}`, label }))
const step = (id: string, type: string, more: Partial<QuestionItem> = {}): QuestionItem => ({
  id,
  type,
  text: `${id}?`,
  options: type === 'options' ? options : [],
  allowFreeText: false,
  multiSelect: false,
  required: false,
  ...more,
})
const ask = (...questions: QuestionItem[]): Question => ({
  text: 'Tell me',
  options: questions.length > 0 ? [] : options,
  allowFreeText: true,
  questions,
})

const LOGO = uploadOf('u', 'logo.png')

/** Opens a chat that asks a question, or one that accepts messages. */
function openChat(question?: Question) {
  const asking = {
    ...snapshotOf('a'),
    requests: [requestOf({ analysisState: question ? 'waiting_input' : 'ready' })],
    messages: question ? [messageOf('q', { question })] : [],
  }
  usePlivan.setState({ snapshots: { a: asking } })
  return openDesk('a', createAttachmentDrafts())
}

function listen() {
  const sent: unknown[] = []
  installServer((request, body) => {
    sent.push(body)
    return request.includes('/api/tickets') ? answer(snapshotOf('a', 2)) : answer({})
  })
  return sent
}

const chatNow = () => usePlivan.getState().snapshots.a
const placeNow = (desk: ReturnType<typeof openChat>) => walkNow(desk)?.current.id

test('a form is sent as a whole, and reopens at its last step if it is refused', async () => {
  const desk = openChat(ask(step('count', 'options'), step('mood', 'text'), step('logo', 'attach')))
  expect(await nextStep(desk)).toBe(false)
  pickOption(desk, 'o-5')
  expect(await nextStep(desk)).toBe(true)
  typeAnswer(desk, ' warm ')
  expect(await nextStep(desk)).toBe(true)

  const openThen: unknown[] = []
  installServer(
    () => {
      openThen.push(usePlivan.getState().walks.a?.done)
      return refusal(500, 'INTERNAL')
    },
    { upload: async () => answer(LOGO) },
  )
  expect(addStepFile(desk, [new File([], 'a.txt', { type: 'text/plain' })])).toBe(true)
  expect(addStepFile(desk, [new File(['x'], 'logo.png', { type: 'image/png' })])).toBe(true)
  await expect.poll(() => desk.files.uploadIds()).toEqual(['u'])
  keepStepFiles(desk)
  expect(await nextStep(desk)).toBe(false)
  expect(placeNow(desk)).toBe('logo')
  // The last step stays open while the form is being sent, in case the window closes before the
  // server responds.
  expect(openThen).toEqual([['count', 'mood']])
  expect(chatNow()?.messages).toHaveLength(1)

  const sent = listen()
  expect(await nextStep(desk)).toBe(true)
  expect(sent).toEqual([
    {
      messageId: 'q',
      selectedOptionIds: [],
      attachmentIds: ['u'],
      answers: [
        { questionId: 'count', selectedOptionIds: ['o-5'], attachmentIds: [] },
        { questionId: 'mood', selectedOptionIds: [], attachmentIds: [], text: 'warm' },
        { questionId: 'logo', selectedOptionIds: [], attachmentIds: ['u'] },
      ],
    },
  ])
  expect(usePlivan.getState().walks).toEqual({})
})

test('going back to a step shows its earlier answer', async () => {
  const desk = openChat(ask(step('count', 'options'), step('mood', 'text')))
  pickOption(desk, 'o-3')
  await nextStep(desk)
  stepBack(desk)
  expect(placeNow(desk)).toBe('count')
  const walk = walkNow(desk)
  expect(walk && stepAnswer(walk).optionIds).toEqual(['o-3'])
})

test.each<[string, boolean, Partial<QuestionItem>, unknown]>([
  ['3', false, {}, { selectedOptionIds: ['o-3'] }],
  ['2', false, {}, { selectedOptionIds: ['o-5'] }],
  [' ten ', false, {}, { selectedOptionIds: ['o-Ten'] }],
  ['2', true, {}, null],
  ['2', true, { allowFreeText: true }, { selectedOptionIds: [], text: '2' }],
  ['Ten', true, { multiSelect: true }, { selectedOptionIds: ['o-3', 'o-Ten'] }],
  [
    'more',
    true,
    { multiSelect: true, allowFreeText: true },
    { selectedOptionIds: ['o-3'], text: 'more' },
  ],
  ['more', true, {}, null],
])(
  'answering %j (typed in the card: %s) to options with %j',
  async (text, typed, more, answered) => {
    const desk = openChat(ask(step('count', 'options', more)))
    pickOption(desk, 'o-3')
    const sent = listen()
    expect(await submit(desk, { text, attachmentIds: [], typed })).toBe(answered !== null)
    expect(sent).toMatchObject(answered ? [{ answers: [answered] }] : [])
  },
)

test('a file from the message box answers a step that asks for a file', async () => {
  const desk = openChat(ask(step('logo', 'attach', { allowFreeText: true })))
  const sent = listen()
  expect(await submit(desk, { text: 'Gold on white', attachmentIds: ['u'] })).toBe(true)
  expect(sent).toMatchObject([{ answers: [{ text: 'Gold on white', attachmentIds: ['u'] }] }])
})

test.each([
  [ask(), { text: 'Warm', attachmentIds: ['u'] }],
  [ask(step('mood', 'text')), { answers: [{ text: 'Warm', attachmentIds: ['u'] }] }],
  [
    ask(step('count', 'options', { allowFreeText: true })),
    { answers: [{ text: 'Warm', attachmentIds: ['u'] }] },
  ],
])(
  'files from the message box are sent with the text that was typed into the card',
  async (question, answered) => {
    const desk = openChat(question)
    typeAnswer(desk, 'Warm')
    const sent = listen()
    expect(await submit(desk, { text: '', attachmentIds: ['u'] })).toBe(true)
    expect(sent).toMatchObject([answered])
  },
)

test('text from the message box is added to that of the card, even after a refusal', async () => {
  const desk = openChat(ask(step('story', 'text')))
  typeAnswer(desk, 'Handmade in Lisbon')
  const more = { text: 'and mention free shipping', attachmentIds: [] }
  installServer(() => refusal(500, 'INTERNAL'))
  expect(await submit(desk, more)).toBe(false)
  const sent = listen()
  expect(await submit(desk, more)).toBe(true)
  const text = 'Handmade in Lisbon and mention free shipping'
  expect(sent).toMatchObject([{ answers: [{ text }] }])
})

test('a refused answer can be corrected in the message box', async () => {
  const desk = openChat(ask(step('story', 'text')))
  installServer(() => refusal(500, 'INTERNAL'))
  expect(await submit(desk, { text: 'Made in Porto', attachmentIds: [] })).toBe(false)
  const sent = listen()
  expect(await submit(desk, { text: 'Made in Lisbon', attachmentIds: [] })).toBe(true)
  expect(sent).toMatchObject([{ answers: [{ text: 'Made in Lisbon' }] }])
})

test('for a single question, typed text replaces the picked option', async () => {
  const desk = openChat(ask())
  pickOption(desk, 'o-3')
  const sent = listen()
  await submit(desk, { text: 'Neither', attachmentIds: [], typed: true })
  expect(sent).toMatchObject([{ selectedOptionIds: [], text: 'Neither' }])

  const other = openChat(ask())
  await skipStep(other)
  expect(sent).toMatchObject([{}, { skip: true, selectedOptionIds: [] }])
})

test('a message is shown immediately, sent once, and removed if it is refused', async () => {
  const desk = openChat()
  const reply = deferred<PlivanResponse>()
  const sent: unknown[] = []
  installServer((_, body) => {
    sent.push(body)
    return reply.promise
  })
  messageFiles('a').adopt([LOGO])
  const words = { text: ' Brighter, please ', attachmentIds: [LOGO.id] }
  const sending = submit(desk, words)
  expect(chatNow()).toMatchObject({
    messages: [{ text: 'Brighter, please', revision: 1 }],
    uploads: [LOGO],
  })
  expect(await submit(desk, words)).toBe(false)
  reply.resolve(refusal(400, 'VALIDATION'))
  expect(await sending).toBe(false)
  expect(sent).toHaveLength(1)
  expect(chatNow()?.messages).toEqual([])
  expect(await submit(desk, { text: ' ', attachmentIds: [] })).toBe(false)
})

test('a message counts as sent if it has arrived, even if the answer got lost', async () => {
  const desk = openChat()
  const words = { text: 'One more video', attachmentIds: [] }
  const said = messageOf('m', { role: 'user', text: words.text })
  const arrived = { ...snapshotOf('a', 2), messages: [said] }
  installServer((request) =>
    request.startsWith('GET') ? answer(arrived) : refusal(0, 'UPSTREAM_UNAVAILABLE'),
  )
  expect(await submit(desk, words)).toBe(true)
  expect(chatNow()?.messages).toHaveLength(1)

  // An earlier message with the same text does not prove that the new one has arrived.
  expect(await submit(desk, words)).toBe(false)
})

test('a failed stop reverts only its own changes to the chat', async () => {
  const desk = openChat(ask())
  const { updateSnapshot } = usePlivan.getState()
  const asRun = (status: 'waiting_input' | 'done') =>
    updateSnapshot('a', (chat) => ({
      ...chat,
      ticket: { ...chat.ticket, execution: runOf(status) },
    }))
  asRun('waiting_input')
  const reply = deferred<PlivanResponse>()
  installServer(() => reply.promise)
  const stopping = stopAsking(desk)
  expect(chatNow()).toMatchObject({
    ticket: { execution: { status: 'cancelled' } },
    requests: [{ analysisState: 'cancelled' }],
  })
  asRun('done')
  reply.resolve(refusal(500, 'INTERNAL'))
  expect(await stopping).toBe(false)
  expect(chatNow()).toMatchObject({
    ticket: { execution: { status: 'done' } },
    requests: [{ analysisState: 'waiting_input' }],
  })
})
