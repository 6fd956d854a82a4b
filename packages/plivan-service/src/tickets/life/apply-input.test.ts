import { expect, test } from 'vitest'
import { DEMO_SHOP as shop } from '../../testing/demo-shop.ts'
import { newChat } from '../new-chat.ts'
import { timeToNextStep } from '../schedule.ts'
import { freshPlan, openQuestion, type TicketFile, withRun } from '../ticket-file.ts'
import { type Input, applyInput, restMs } from './apply-input.ts'

const ids = { id: 'ticket-1', number: 1, organizationId: 'shop', userId: 'mara' }
const at = (second: number) => new Date(Date.UTC(2026, 2, 2, 9, 0, second)).toISOString()

const verdict =
  (given: 'approve' | 'decline' | 'skip', places: number[], message = '') =>
  ({ variants, execution }: TicketFile): Input => {
    const atGate = variants.filter(({ step }) => step === execution.gate)
    const variantIds = atGate
      .filter(({ position }) => places.includes(position))
      .map(({ id }) => id)
    const rest = { message, pins: undefined, category: undefined, userId: 'mara' }
    return { do: 'review', review: { verdict: given, variantIds, ...rest } }
  }

function chooseFirst(file: TicketFile): Input {
  const asked = openQuestion(file)
  const chosen = asked?.question?.options[0]?.id ?? ''
  const answer = { toMessageId: asked?.remoteId ?? '', selectedOptionIds: [chosen], text: null }
  return {
    do: 'answer',
    reply: { answer, text: null, attachments: [], attachmentIds: [], told: { idea: chosen } },
  }
}

const run: Input = { do: 'run' }
const goOn: Input = { do: 'go on' }

type Row = [
  input: Input | ((file: TicketFile) => Input),
  events: string,
  planning: string,
  run: string,
  results?: string,
]

/** Each row is an input to the ticket as the previous rows left it. */
const STORY: Row[] = [
  [goOn, 'analysis.wait_moved', 'analysing', 'idle'],
  [goOn, 'agent.asked', 'waiting_input', 'idle'],
  [chooseFirst, 'message.sent analysis.wait_moved', 'analysing', 'idle'],
  [goOn, 'plan.proposed', 'ready', 'idle'],
  [{ do: 'approve', userId: 'mara' }, 'message.sent', 'ready', 'idle'],
  [run, 'execution.queued', 'ready', 'queued'],
  [goOn, 'execution.started', 'ready', 'running'],
  [goOn, 'execution.progress', 'ready', 'running'],
  [goOn, 'execution.progress', 'ready', 'running'],
  [goOn, 'execution.progress', 'ready', 'running'],
  [goOn, 'execution.progress', 'ready', 'running', 'rendering rendering'],
  [goOn, 'execution.progress', 'ready', 'running', 'pending rendering'],
  [goOn, 'execution.waiting_review', 'ready', 'waiting_review', 'pending pending'],
  [
    verdict('decline', [1], 'Closer'),
    'variants.reviewed',
    'ready',
    'waiting_review',
    'declined pending',
  ],
  // The declined result is made again while the other one still waits.
  [goOn, 'execution.progress', 'ready', 'waiting_review', 'rendering pending'],
  [
    verdict('approve', [2]),
    'variants.reviewed execution.started',
    'ready',
    'running',
    'rendering approved',
  ],
  [goOn, 'execution.waiting_review', 'ready', 'waiting_review', 'pending approved'],
  [{ do: 'pause' }, 'execution.cancelled', 'ready', 'cancelled', 'pending approved'],
  [run, 'execution.queued', 'ready', 'queued', 'pending approved'],
  [goOn, 'execution.started', 'ready', 'running'],
  [goOn, 'execution.waiting_review', 'ready', 'waiting_review', 'pending approved'],
  [
    verdict('approve', [1]),
    'variants.reviewed execution.started execution.progress',
    'ready',
    'running',
    'approved approved rendering rendering',
  ],
  [goOn, 'execution.progress', 'ready', 'running'],
  [goOn, 'execution.waiting_review', 'ready', 'waiting_review'],
  [verdict('approve', [1]), 'variants.reviewed', 'ready', 'waiting_review'],
  [
    verdict('skip', [2]),
    'variants.reviewed execution.started execution.completed',
    'ready',
    'done',
    'approved approved approved skipped',
  ],
  [
    { do: 'write', said: { text: 'One more picture' } },
    'message.sent analysis.wait_moved',
    'pending',
    'done',
  ],
]

test('a chat goes from its request to finished videos and on to a second request', () => {
  const request = 'Two videos for the Dusk lamp'
  let file = newChat({ request }, { ...ids, at: at(0) })
  for (const [place, [input, events, planning, status, results]] of STORY.entries()) {
    const rests = restMs(file) !== undefined
    const happening = typeof input === 'function' ? input(file) : input
    const turn = applyInput(file, happening, at(place + 1), shop)
    const statuses = turn.file.variants.map(({ status }) => status).join(' ')
    expect({
      place,
      events: turn.news.map(({ type }) => type).join(' '),
      planning: turn.file.requests.at(-1)?.analysisState,
      run: turn.file.execution.status,
      results: statuses,
      comesByItself: rests || happening.do !== 'go on',
    }).toEqual({
      place,
      events,
      planning,
      run: status,
      results: results ?? statuses,
      comesByItself: true,
    })
    file = turn.file
  }

  const [declined, , video] = file.variants
  expect(Date.parse(video?.createdAt ?? '')).toBeGreaterThan(Date.parse(declined?.reviewedAt ?? ''))
  expect(declined).toMatchObject({
    version: 2,
    feedback: [{ version: 1, message: 'Closer' }],
    history: [{ version: 1, feedback: 'Closer' }],
  })
  expect(declined?.history[0]?.url).not.toBe(declined?.url)
  expect(file.execution.videos?.map(({ state }) => state)).toEqual(['made', 'not_made'])
  expect(file.execution.attempts).toBe(2)
})

test('no video is expected from a key frame that was left out', () => {
  let file = newChat({ request: 'Two videos for the Dusk lamp' }, { ...ids, at: at(0) })
  const inputs = [goOn, goOn, chooseFirst, goOn, { do: 'approve', userId: 'mara' }, run] as const
  const toFrames = Array.from({ length: 7 }, () => goOn)
  const reviews = [verdict('skip', [1]), verdict('approve', [2])]
  for (const [second, input] of [...inputs, ...toFrames, ...reviews].entries()) {
    file = applyInput(
      file,
      typeof input === 'function' ? input(file) : input,
      at(second + 1),
      shop,
    ).file
  }
  expect(file.execution.videos?.map(({ state }) => state)).toEqual(['not_made', 'making'])
})

test('a chat that waits for the operator does nothing by itself', () => {
  let file = newChat({ request: 'A video for the Dusk lamp' }, { ...ids, at: at(0) })
  for (let second = 1; restMs(file) !== undefined; second += 1) {
    file = applyInput(file, goOn, at(second), shop).file
  }
  expect(openQuestion(file)).toBeDefined()
})

test('a chat of the wizard starts by itself, but not again once it was taken out of the queue', () => {
  let file = newChat({ request: 'A video', autoExecute: true }, { ...ids, at: at(0) })
  for (const second of [1, 2]) file = applyInput(file, goOn, at(second), shop).file
  expect(timeToNextStep(file)).toBe(0)
  expect(timeToNextStep(withRun(file, { attempts: 1 }))).toBeUndefined()
})

test('a new request replaces a plan that waits for approval', () => {
  let file = newChat({ request: 'A video', autoExecute: true }, { ...ids, at: at(0) })
  for (const second of [1, 2]) file = applyInput(file, goOn, at(second), shop).file
  file = applyInput(file, { do: 'write', said: { text: 'Make it two videos' } }, at(3), shop).file
  expect(file.plans.map(({ status }) => status)).toEqual(['superseded'])
  expect(file.requests.map(({ analysisState }) => analysisState)).toEqual(['superseded', 'pending'])
  const stopped = applyInput(file, { do: 'stop planning' }, at(4), shop).file
  expect(freshPlan(stopped)).toMatchObject({ id: file.plans[0]?.id, status: 'proposed' })

  for (const input of [goOn, goOn]) file = applyInput(file, input, at(4), shop).file
  expect(file.plans.map(({ status }) => status)).toEqual(['superseded', 'proposed'])
  // This request comes too late, because the plan exists already.
  expect(applyInput(file, { do: 'plan again' }, at(5), shop).file).toEqual(file)
})
