import { expect, test } from 'vitest'
import { eventOf } from '../../../testing/records.ts'
import { runOf } from '../../../testing/ticket-parts.ts'
import { workingTime } from './working-time.ts'

const clock = (time: string) => `2026-03-02T${time}Z`
const ms = (time: string) => Date.parse(clock(time))
const at = (id: number, type: string, time: string, attempt = 1) => ({
  ...eventOf(id, `execution.${type}`, 'a', { attempt }),
  at: clock(time),
})
const started = { attempts: 1, startedAt: clock('09:00:00') }

test('the working time excludes the time in which the run waited', () => {
  const events = [
    at(1, 'started', '09:00:00'),
    at(2, 'waiting_review', '09:02:00'),
    at(3, 'progress', '09:12:00'),
  ]
  expect(workingTime(runOf('running', started), events)).toEqual({
    state: 'working',
    workedMs: 120_000,
    since: ms('09:12:00'),
  })
  expect(workingTime(runOf('waiting_review', started), events.slice(0, 2))).toEqual({
    state: 'paused',
    workedMs: 120_000,
    since: null,
  })
})

test('the working time excludes earlier attempts and delays of the last report', () => {
  const done = runOf('done', { ...started, finishedAt: clock('09:03:00') })
  const events = [at(1, 'started', '09:00:00'), at(2, 'completed', '09:30:00')]
  expect(workingTime(done, events)?.workedMs).toBe(180_000)
  expect(workingTime(done, [])?.workedMs).toBe(180_000)
  const second = runOf('running', { ...started, attempts: 2 })
  expect(workingTime(second, events)).toMatchObject({ workedMs: 0, since: ms('09:00:00') })
  expect(workingTime({ ...second, status: 'queued' }, events)).toBeNull()
})

test('a run that never worked has no working time', () => {
  expect(workingTime(runOf('idle'), [])).toBeNull()
  const short = { ...started, finishedAt: clock('09:00:00.500') }
  expect(workingTime(runOf('done', short), [])).toBeNull()
})
