import { expect, test } from 'vitest'
import { resetLocalState } from '../../core/sign-out.ts'
import { deferred } from '../../testing/deferred.ts'
import { answer, installServer, refusal } from '../../testing/stand-in-bridge.ts'
import { loadStorefront, setFormEnabled, useStorefrontStore } from './storefront.ts'

type Answer = ReturnType<typeof answer>

const storefront = (formEnabled: boolean) =>
  answer({ formEnabled, signups30d: 0, visitors30d: 0, shown30d: 0 })
const shown = () => useStorefrontStore.getState().storefront?.formEnabled

/** A server whose responses the test controls. */
function pressable() {
  const writes: { body: unknown; answer: ReturnType<typeof deferred<Answer>> }[] = []
  installServer((request, body) => {
    if (request.startsWith('GET')) return storefront(true)
    const write = { body, answer: deferred<Answer>() }
    writes.push(write)
    return write.answer.promise
  })
  return writes
}

test('quick presses are sent in order, and the switch never jumps back', async () => {
  const writes = pressable()
  await loadStorefront()
  const presses = [setFormEnabled(false), setFormEnabled(true)]
  expect(shown()).toBe(true)
  await expect.poll(() => writes.length).toBe(1)
  writes[0]?.answer.resolve(storefront(false))
  await presses[0]
  expect(shown()).toBe(true)
  // A read between the two responses returns the server's older state.
  await loadStorefront(true)
  expect(shown()).toBe(true)
  writes[1]?.answer.resolve(refusal(503, 'INTERNAL', 'Busy'))
  expect(await presses[1]).toMatchObject({ ok: false, message: 'Busy' })
  expect(writes.map(({ body }) => body)).toEqual([{ formEnabled: false }, { formEnabled: true }])
})

test('a refused press restores the confirmed state, a sign-out cancels waiting ones', async () => {
  const writes = pressable()
  await loadStorefront()
  const refused = setFormEnabled(false)
  expect(shown()).toBe(false)
  await expect.poll(() => writes.length).toBe(1)
  writes[0]?.answer.resolve(refusal(403, 'FORBIDDEN'))
  await refused
  expect(shown()).toBe(true)

  const presses = [setFormEnabled(false), setFormEnabled(true)]
  await expect.poll(() => writes.length).toBe(2)
  resetLocalState()
  writes[1]?.answer.resolve(storefront(false))
  expect(await Promise.all(presses)).toMatchObject([{ why: 'nothing' }, { why: 'nothing' }])
  expect(writes).toHaveLength(2)
  expect(shown()).toBeUndefined()
})
