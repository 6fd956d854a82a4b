import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { SwitchWish } from './switch-ads.ts'
import { createSwitchQueue } from './switch-queue.ts'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

function openQueue() {
  const sent: string[] = []
  const answers: (() => void)[] = []
  const send = (wishes: readonly SwitchWish[]) => {
    sent.push(wishes.map(({ adId, on }) => `${on ? '+' : '-'}${adId}`).join(' '))
    return new Promise<void>((resolve) => void answers.push(resolve))
  }
  const queue = createSwitchQueue({ send, onChange: () => {}, quietMs: 100, maxMs: 500 })
  const answerAll = async () => {
    for (const done of answers.splice(0)) done()
    await vi.advanceTimersByTimeAsync(0)
  }
  return { ...queue, sent, answerAll }
}

test('quick clicks are sent together, without switches that are back in place', async () => {
  const { set, sent } = openQueue()
  set('a', true, false)
  set('b', true, false)
  set('c', true, false)
  set('b', false, false)
  await vi.advanceTimersByTimeAsync(99)
  expect(sent).toEqual([])
  await vi.advanceTimersByTimeAsync(1)
  expect(sent).toEqual(['+a +c'])
})

test('a pause is sent at once, unless an earlier request for the ad is unanswered', async () => {
  const { set, sent, flush, answerAll } = openQueue()
  set('a', true, false)
  void flush()
  set('b', false, true)
  set('a', false, false)
  expect(sent).toEqual(['+a', '-b'])
  await answerAll()
  expect(sent).toEqual(['+a', '-b', '-a'])
})

test('ten quick presses end in what was pressed last, after two requests at most', async () => {
  const { set, sent, answerAll } = openQueue()
  for (let press = 1; press <= 10; press += 1) {
    set('a', press % 2 === 1, false)
    await vi.advanceTimersByTimeAsync(press === 5 ? 100 : 20)
  }
  expect(sent).toEqual(['+a'])
  await vi.advanceTimersByTimeAsync(1000)
  // Meta has not answered yet, and an ad is never in two requests at the same time.
  expect(sent).toEqual(['+a'])
  await answerAll()
  await vi.advanceTimersByTimeAsync(100)
  expect(sent).toEqual(['+a', '-a'])
})

test('steady clicking does not delay the request forever', async () => {
  const { set, sent } = openQueue()
  for (let press = 0; press < 11; press += 1) {
    set(`ad${press}`, true, false)
    await vi.advanceTimersByTimeAsync(50)
  }
  expect(sent).toHaveLength(1)
})
