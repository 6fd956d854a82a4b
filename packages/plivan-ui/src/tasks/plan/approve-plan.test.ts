import { expect, test } from 'vitest'
import { creditsAdapter } from '../../account/entry/credits.ts'
import { resetLocalState } from '../../core/sign-out.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { useUiStore } from '../../frame/ui-store.ts'
import { snapshotOf } from '../../testing/records.ts'
import { answer, installServer, refusal } from '../../testing/stand-in-bridge.ts'
import { planOf, requestOf, runOf } from '../../testing/ticket-parts.ts'
import { taskMockNow } from '../../work/record/task-mock-store.ts'
import { approveAndRun, runPlan } from './approve-plan.ts'

const PLAN = planOf({
  planSteps: [
    {
      skill: 'run_ad_pipeline',
      label: 'A video',
      cost: 'paid',
      args: { media: 'video', count: 2 },
    },
  ],
})
const chat = (run = runOf('idle'), revision = 1) => {
  const snapshot = snapshotOf('a', revision)
  const ticket = { ...snapshot.ticket, execution: run }
  return { ...snapshot, ticket, plans: [PLAN], requests: [requestOf()] }
}

/** A fake server that returns the given answers to these actions, and the usual ones to all others. */
function serve(
  balance: number,
  answers: Record<string, ReturnType<typeof answer> | Promise<never>> = {},
) {
  usePlivan.setState({ snapshots: { a: chat() } })
  const asked: string[] = []
  installServer((request) => {
    const action = request.split('/').at(-1) ?? ''
    if (request.startsWith('GET /api/credits')) {
      return answer({ source: 'zorvel', balance, prices: { image: 90, video: 300 }, rows: [] })
    }
    if (request.startsWith('POST')) asked.push(action)
    // Until the first action is requested, the server returns the chat as the page shows it.
    else if (asked.length === 0 && request.startsWith('GET')) {
      return answers.before ?? answer(chat())
    }
    const isRunning = asked.includes('execute') && !answers.execute
    return answers[action] ?? answer(chat(isRunning ? runOf('queued') : undefined, 2))
  })
  return asked
}

test('two presses approve once and start one run', async () => {
  const asked = serve(1000)
  const presses = [approveAndRun('a', PLAN), approveAndRun('a', PLAN)]
  expect(await Promise.all(presses)).toEqual([null, null])
  expect(asked).toEqual(['approve', 'execute'])
  expect(taskMockNow('a')).toMatchObject({ approvedPlanId: 'p', ranPlanId: 'p' })
  expect(await runPlan('a', PLAN, 'run_it')).toBeNull()
  expect(asked).toHaveLength(2)
})

test('without enough credits, a dialog says how many are needed for the plan', async () => {
  const asked = serve(599)
  await creditsAdapter.get().refresh()
  expect(await approveAndRun('a', PLAN)).toBeNull()
  expect(asked).toEqual([])
  expect(useUiStore.getState()).toMatchObject({ creditsBuyOpen: true, creditsBuyNeed: 600 })
  expect(taskMockNow('a').approvedPlanId).toBeNull()
})

test('a refused approval starts nothing, unless the server knows no approvals', async () => {
  const refused = serve(1000, { approve: refusal(409, 'CONFLICT', 'Look again') })
  expect(await approveAndRun('a', PLAN)).toBe('Look again')
  expect(refused).toEqual(['approve'])
  expect(taskMockNow('a').approvedPlanId).toBeNull()

  const older = serve(1000, { approve: refusal(404, 'NOT_FOUND') })
  expect(await approveAndRun('a', PLAN)).toBeNull()
  expect(older).toEqual(['approve', 'execute'])
})

test('a plan is not approved if the permission for all later plans cannot be saved', async () => {
  const asked = serve(1000, { 'spend-approval': refusal(500, 'INTERNAL', 'Not now') })
  expect(await approveAndRun('a', PLAN, true)).toBe('Not now')
  expect(asked).not.toContain('approve')
})

test('a chat that is archived while its plan is being approved runs nothing', async () => {
  const { ticket, ...rest } = chat(runOf('idle'), 2)
  const archived = { ...rest, ticket: { ...ticket, archivedAt: ticket.updatedAt } }
  const asked = serve(1000, { approve: answer(archived) })
  expect(await approveAndRun('a', PLAN)).toBeNull()
  expect(asked).toEqual(['approve'])
})

test('a sign-out while an approval is being sent reports no failure', async () => {
  const asked = serve(1000, { approve: new Promise(() => {}) })
  const approving = approveAndRun('a', PLAN)
  await expect.poll(() => asked).toEqual(['approve'])
  resetLocalState()
  expect(await approving).toBeNull()
})

test('a run that the approval started is not started again', async () => {
  const asked = serve(1000, { approve: answer(chat(runOf('running'), 2)) })
  expect(await approveAndRun('a', PLAN)).toBeNull()
  expect(asked).toEqual(['approve'])
})

test('if the answer to a start is lost, the chat is read before another try', async () => {
  const lost = refusal(0, 'UPSTREAM_UNAVAILABLE', 'No answer')
  const asked = serve(1000, { execute: lost, a: answer(chat(runOf('running'), 3)) })
  expect(await runPlan('a', PLAN, 'run_it')).toBeNull()
  expect(asked).toEqual(['execute'])

  serve(1000, { execute: lost })
  expect(await runPlan('a', PLAN, 'run_it')).toBe('No answer')
})

test('a failed run can restart after an unclear message, but not an unread one', async () => {
  const run = runOf('failed', { startedAt: '2026-05-01T08:00:00Z' })
  const after = (analysisState: 'uncertain' | 'failed') =>
    serve(1000, {
      before: answer({ ...chat(run, 2), requests: [requestOf({ analysisState })] }),
    })
  const asked = after('uncertain')
  expect(await runPlan('a', PLAN, 'run_it')).toBeNull()
  expect(asked).toEqual(['execute'])

  const unread = after('failed')
  expect(await runPlan('a', PLAN, 'run_it')).toBeNull()
  expect(unread).toEqual([])
})

test('if the answer to an approval is lost, the run starts if the plan is approved', async () => {
  const lost = refusal(0, 'UPSTREAM_UNAVAILABLE', 'No answer')
  const approved = { ...chat(runOf('idle'), 3), plans: [{ ...PLAN, status: 'approved' }] }
  const asked = serve(1000, { approve: lost, a: answer(approved) })
  expect(await approveAndRun('a', PLAN)).toBeNull()
  expect(asked).toEqual(['approve', 'execute'])

  const untouched = serve(1000, { approve: lost })
  expect(await approveAndRun('a', PLAN)).toBe('No answer')
  expect(untouched).toEqual(['approve'])
})

test('a plan that has changed since is shown before it is approved or paid for', async () => {
  const newer = { ...PLAN, id: 'newer' }
  const before = answer({ ...chat(runOf('idle'), 2), plans: [PLAN, newer] })
  const asked = serve(1000, { before })
  expect(await approveAndRun('a', PLAN)).toBeNull()
  expect(await runPlan('a', newer, 'run_it')).toBeNull()
  expect(asked).toEqual(['execute'])
})
