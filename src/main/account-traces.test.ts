import { writeFileSync } from 'node:fs'
import { join } from 'node:path'
import type { PlivanSessionState } from '@plivan/contract/bridge.ts'
import { expect, test, vi } from 'vitest'
import { clearAccountTraces } from './account-traces.ts'
import { newFolder } from './testing/stand-ins.ts'

async function setUp({ signedIn = true, persistent = true, killed = false } = {}) {
  const marker = join(await newFolder(), 'traces')
  if (killed) writeFileSync(marker, '')
  let tell: (state: PlivanSessionState) => void = () => {}
  const state = (): PlivanSessionState => ({
    status: signedIn ? 'signed-in' : 'signed-out',
    signedIn,
    persistent,
    error: null,
  })
  const onChange = (listener: typeof tell) => (tell = listener)
  const clearCache = vi.fn<() => Promise<void>>(async () => {})
  const flow = { status: state, onChange }
  const traces = clearAccountTraces({ flow, clearCache, marker, delayMs: 10 })
  const change = (to: boolean) => {
    signedIn = to
    tell(state())
  }
  return { traces, change, clearCache }
}

const moment = () => new Promise((resolve) => setTimeout(resolve, 30))

test('a sign-out clears the traces once, even if another user signs in immediately', async () => {
  const { traces, change, clearCache } = await setUp()
  change(false)
  change(true)
  await moment()
  expect(clearCache).toHaveBeenCalledOnce()
  change(false)
  await moment()
  change(false)
  await moment()
  await traces.end()
  expect(clearCache).toHaveBeenCalledTimes(2)
})

test.each([
  ['keeps the traces of a session that goes on', { signedIn: true, persistent: true }, 0],
  ['clears those of a session that ends with it', { signedIn: true, persistent: false }, 1],
  ['clears nothing when nobody was signed in', { signedIn: false, persistent: true }, 0],
])('a window that closes %s', async (_, session, times) => {
  const { traces, clearCache } = await setUp(session)
  await traces.end()
  expect(clearCache).toHaveBeenCalledTimes(times)
})

test('a window that closes right after a sign-out leaves no traces', async () => {
  const { traces, change, clearCache } = await setUp()
  change(false)
  await traces.end()
  await moment()
  expect(clearCache).toHaveBeenCalledOnce()
})

test('traces left by a killed window are cleared at the next start', async () => {
  const { traces, clearCache } = await setUp({ signedIn: false, killed: true })
  await moment()
  await traces.end()
  expect(clearCache).toHaveBeenCalledOnce()
})
