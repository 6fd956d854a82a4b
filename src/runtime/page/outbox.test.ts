import { expect, test, vi } from 'vitest'
import { createOutbox } from './outbox.ts'

test('messages that come during a call travel together in the next one', async () => {
  const finish: (() => void)[] = []
  const pass = vi.fn<(messages: number[]) => Promise<void>>(
    () => new Promise((resolve) => void finish.push(resolve)),
  )
  const outbox = createOutbox(pass)
  for (const message of [1, 2, 3]) outbox.send(message)
  expect(pass.mock.calls).toEqual([[[1]]])
  finish[0]?.()
  await expect.poll(() => pass).toHaveBeenLastCalledWith([2, 3])
  finish[1]?.()
  await outbox.delivered()
  outbox.send(4)
  expect(pass).toHaveBeenLastCalledWith([4])
})

test('a failed call does not hold up later messages', async () => {
  const pass = vi.fn<() => Promise<void>>().mockRejectedValueOnce(new Error('gone'))
  const outbox = createOutbox(pass)
  outbox.send(1)
  await outbox.delivered()
  outbox.send(2)
  expect(pass).toHaveBeenCalledTimes(2)
})
