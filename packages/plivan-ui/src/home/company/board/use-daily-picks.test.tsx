import { MemoryRouter } from 'react-router'
import { expect, onTestFinished, test, vi } from 'vitest'
import { renderHook } from 'vitest-browser-react'
import type { ActionResult } from '../../../core/actions/action-result.ts'
import { getAdapters } from '../../../core/adapters/registry.ts'
import type { Autonomy } from '../../../suggestions/entry/autonomy.ts'
import '../../../suggestions/entry/autonomy.ts'
import { deferred } from '../../../testing/deferred.ts'
import { useHeldChanges } from '../../../work/answers/held-changes.ts'
import { type DailyPick, useDailyPicks } from './use-daily-picks.ts'

const PICK: DailyPick = {
  id: 'sg-leak',
  kind: 'campaign',
  task: '',
  sub: '',
  title: 'Pause an ad',
  why: '',
  get: '',
  time: '',
  cta: 'Pause it',
  subject: { kind: 'own' },
  willDo: null,
  receipt: null,
  doneText: null,
}
const DONE: Autonomy['log'][number] = {
  id: 'entry',
  rule: 'sg-budget',
  kind: 'budget',
  ico: 'wallet',
  time: '',
  text: 'Lower a budget',
  note: '',
  sub: '',
  by: 'auto',
  undone: false,
  receipt: { title: '', rows: [], evidence: '', flagged: null, applies: '' },
  change: null,
}
const HELD: ActionResult = {
  ok: false,
  why: 'held',
  message: 'Ask Mara',
  hold: { rule: 'budget', changeHash: 'c1' },
  error: null,
}

test('a late answer neither closes nor replaces a dialog opened since', async () => {
  const late = deferred<ActionResult>()
  const answers = async () => late.promise
  const adapter = { ...getAdapters().autonomy, approve: answers, undo: answers }
  const { result, act } = await renderHook(() => useDailyPicks({ adapter }), {
    wrapper: MemoryRouter,
  })
  const picks = () => result.current
  const undone = picks().undo('entry')
  await act(() => picks().open({ type: 'approve', pick: PICK }))
  const approved = picks().approve(PICK)
  await act(() => picks().open({ type: 'add' }))
  late.resolve(HELD)
  await act(() => Promise.all([undone, approved]))
  expect(picks().dialog).toEqual({ type: 'add' })

  await act(() => picks().open({ type: 'approve', pick: PICK }))
  await act(() => picks().approve(PICK))
  expect(picks().dialog).toMatchObject({ type: 'approve', held: HELD })
  adapter.approve = async () => ({ ok: true })
  await act(() => picks().approve(PICK))
  expect(picks().dialog).toBeNull()
})

test('automatic changes run again when the operator comes back on another day', async () => {
  onTestFinished(() => void vi.useRealTimers())
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(2026, 0, 31, 18) })
  let runs = 0
  const adapter = { ...getAdapters().autonomy, autoRun: async () => ++runs }
  const { act } = await renderHook(() => useDailyPicks({ adapter }), { wrapper: MemoryRouter })
  const comeBack = () => act(() => void window.dispatchEvent(new Event('focus')))
  await comeBack()
  expect(runs).toBe(1)
  vi.setSystemTime(new Date(2026, 1, 1, 9))
  await comeBack()
  expect(runs).toBe(2)
})

test('a dialog that was closed and opened again closes once its change is made', async () => {
  const late = deferred<ActionResult>()
  const adapter = { ...getAdapters().autonomy, approve: async () => late.promise }
  const { result, act } = await renderHook(() => useDailyPicks({ adapter }), {
    wrapper: MemoryRouter,
  })
  const picks = () => result.current
  await act(() => picks().open({ type: 'approve', pick: PICK }))
  const approved = picks().approve(PICK)
  await act(() => picks().close())
  await act(() => picks().open({ type: 'approve', pick: { ...PICK } }))
  late.resolve({ ok: true })
  await act(() => approved)
  expect(picks().dialog).toBeNull()
})

test('an undo that was held for an approval can be sent again', async () => {
  const { autonomy } = getAdapters()
  const undone: string[] = []
  const adapter = {
    ...autonomy,
    getSnapshot: () => ({ ...autonomy.getSnapshot(), log: [DONE] }),
    undo: async (id: string): Promise<ActionResult> =>
      undone.push(id) === 1 ? HELD : { ok: true },
  }
  const { result, act } = await renderHook(() => useDailyPicks({ adapter }), {
    wrapper: MemoryRouter,
  })
  await act(() => result.current.undo(DONE.id))
  const [waiting] = useHeldChanges.getState().changes
  expect(waiting?.what).toContain(DONE.text)
  expect(await waiting?.again()).toEqual({ ok: true })
  expect(undone).toEqual([DONE.id, DONE.id])
})
