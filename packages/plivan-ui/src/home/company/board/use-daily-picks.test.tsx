import { MemoryRouter } from 'react-router'
import { expect, test } from 'vitest'
import { renderHook } from 'vitest-browser-react'
import type { ActionResult } from '../../../core/actions/action-result.ts'
import { getAdapters } from '../../../core/adapters/registry.ts'
import '../../../suggestions/entry/autonomy.ts'
import { deferred } from '../../../testing/deferred.ts'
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
const HELD: ActionResult = {
  ok: false,
  why: 'held',
  message: 'Ask Mara',
  hold: { rule: 'budget', changeHash: 'c1' },
  error: null,
}

test('a late answer neither closes nor replaces a dialog that was opened meanwhile', async () => {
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

test('a change that was closed and opened again closes once it is made', async () => {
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
