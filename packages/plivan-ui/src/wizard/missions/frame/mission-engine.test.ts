import { beforeEach, expect, test, vi } from 'vitest'
import { usePlivan } from '../../../core/store/plivan-store.ts'
import { useUiStore } from '../../../frame/ui-store.ts'
import { deferred } from '../../../testing/deferred.ts'
import { sessionOf } from '../../../testing/records.ts'
import { createMissionEngine } from './mission-engine.ts'
import { type MissionStep, placeOfJump } from './mission-step.ts'

const onFinish = vi.fn<() => void>()
const onWorkFailed = vi.fn<(cause: unknown, step: number) => void>()
const onShort = vi.fn<(credits: number) => void>()
beforeEach(() => {
  for (const heard of [onFinish, onWorkFailed, onShort]) heard.mockClear()
})

/** Opens a mission. `at` returns its current step and phase. */
function open(steps: readonly MissionStep[], more = {}) {
  const engine = createMissionEngine({
    steps,
    mission: 'ads',
    onFinish,
    onWorkFailed,
    onShort,
    ...more,
  })
  const close = engine.show()
  const at = () => Object.values(engine.place.getState()).join(' ')
  return Object.assign(engine, { close, at })
}

/** A step whose work the test completes itself. */
function work(more: Partial<MissionStep['work']> = {}) {
  const answers = [deferred<void>(), deferred<void>()]
  let asked = 0
  const run = vi.fn<() => Promise<void>>(() => answers[asked++]?.promise ?? Promise.resolve())
  return { answers, run, step: { work: { title: '', run, ...more } } satisfies MissionStep }
}
const settle = () => new Promise((resolve) => setTimeout(resolve))

const AUTO: MissionStep = { work: { title: '', auto: true, run: async () => {} } }
const TIMED: MissionStep = { work: { title: '', auto: true } }

test.each([
  ['real work begins from the step before', [{}, AUTO], 2, '1 form'],
  ['unless the step shows itself first', [{}, { ...AUTO, preview: true }], 2, '2 form'],
  ['real work of the first step waits for a press', [AUTO, {}], 1, '1 form'],
  ['a wait begins at once', [{}, TIMED], 2, '2 working'],
  ['below the first step', [{}, {}], -3, '1 form'],
  ['above the last one', [{}, {}], 9, '2 form'],
])('a jump: %s', (_, steps, step, place) => {
  expect(Object.values(placeOfJump(steps, step)).join(' ')).toBe(place)
})

test('only the answer to the latest work moves the mission, and only while it is open', async () => {
  const { answers, run, step } = work()
  const mission = open([step, {}])
  mission.next()
  mission.next()
  expect(run).toHaveBeenCalledTimes(1)
  mission.enter(1)
  mission.next()
  answers[0]?.reject(new Error('The first'))
  await settle()
  expect([mission.at(), onWorkFailed.mock.calls]).toEqual(['1 working', []])

  mission.close()
  answers[1]?.resolve()
  await settle()
  expect(mission.at()).toBe('1 working')
})

test('failed work returns to the step where it began, and is reported', async () => {
  const { answers, step } = work({ auto: true })
  const mission = open([{}, step])
  mission.next()
  expect(mission.at()).toBe('2 working')
  const cause = new Error('Busy')
  answers[0]?.reject(cause)
  await settle()
  expect(mission.at()).toBe('1 form')
  expect(onWorkFailed).toHaveBeenCalledExactlyOnceWith(cause, 2)

  // The second attempt succeeds, and going back does not repeat the work.
  mission.next()
  answers[1]?.resolve()
  await settle()
  expect(mission.at()).toBe('2 done')
  mission.next()
  expect(onFinish).toHaveBeenCalledTimes(1)
})

test.each([
  ['to what came of real work', [AUTO, {}], '1 done'],
  ['to what is there already', [{ result: 'made' }, {}], '1 done'],
  ['to a form', [{}, {}], '1 form'],
  ['to a wait, which begins again', [TIMED, {}], '1 working'],
  ['nowhere from a locked step', [{}, { locked: true }], '2 form'],
])('going back leads %s', (_, steps, place) => {
  const mission = open(steps, { initialStep: 2 })
  mission.back()
  expect(mission.at()).toBe(place)
})

test('a wait ends only in its own step', () => {
  const mission = open([{ work: { title: '' } }, {}])
  mission.next()
  expect(mission.at()).toBe('1 working')
  mission.enter(2)
  mission.wake({ step: 1, phase: 'working' })
  expect(mission.at()).toBe('2 form')
})

test('the main button below a step’s outcome may do something else, or nothing yet', () => {
  const onPrimary = vi.fn<() => void>()
  const mission = open([TIMED])
  mission.wake({ step: 1, phase: 'working' })
  mission.follow({ steps: [{ doneValid: false }], mission: 'ads', onFinish })
  mission.next()
  mission.follow({ steps: [{ onPrimary }], mission: 'ads', onFinish })
  mission.next()
  expect([onFinish.mock.calls.length, onPrimary.mock.calls.length]).toEqual([0, 1])
})

test('a mission stays at a step that costs more credits than there are', () => {
  const mission = open([{ cost: 5 }, {}], { canSpend: (credits: number) => credits < 5 })
  mission.next()
  expect(mission.at()).toBe('1 form')
  expect(onShort).toHaveBeenCalledExactlyOnceWith(5)
  mission.follow({ steps: [{ cost: 4 }, {}], mission: 'ads', onFinish })
  mission.next()
  expect(mission.at()).toBe('2 form')
})

test('an account without a plan has to choose one before any real work starts', async () => {
  const subscription = { status: 'past_due', graceUntil: null }
  const session = sessionOf('ada', { platform: 'ads', plan: 'plivan', subscription })
  usePlivan.setState({ session, sessionStatus: 'signed-in' })
  const { run, step } = work()
  const mission = open([step])
  mission.next()
  expect([mission.at(), run.mock.calls.length]).toEqual(['1 form', 0])
  expect(useUiStore.getState().plansWhy).toBe('Pick a plan to make this.')
})
