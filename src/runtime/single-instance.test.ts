import { createServer } from 'node:net'
import { expect, test, vi } from 'vitest'
import { claimFolder, portFor } from './single-instance.ts'

test('a second start activates the first, and a foreign program on the port is skipped', async () => {
  const folder = `/tmp/claim-${process.pid}`
  const foreign = createServer((socket) => socket.end('hello'))
  await new Promise<void>((resolve) => foreign.listen(portFor(folder), '127.0.0.1', resolve))
  const activated = vi.fn<() => void>()

  expect(await claimFolder(folder, activated)).toBe(true)
  expect(activated).not.toHaveBeenCalled()
  expect(await claimFolder(folder, () => {})).toBe(false)
  expect(activated).toHaveBeenCalledOnce()
  foreign.close()
})

test('a start waits for one whose window is just closing', async () => {
  const folder = `/tmp/closing-${process.pid}`
  const show = vi
    .fn<() => Promise<void>>()
    .mockRejectedValueOnce(new Error('the window is closed'))
    .mockResolvedValue()
  await claimFolder(folder, show)
  expect(await claimFolder(folder, () => {})).toBe(false)
  expect(show).toHaveBeenCalledTimes(2)
})

test('two folders that map to the same port do not block each other', async () => {
  const folders = new Map<number, string>()
  let folder = `/tmp/shared-${process.pid}`
  for (; !folders.has(portFor(folder)); folder += 'x') folders.set(portFor(folder), folder)
  const shown = vi.fn<() => void>()
  expect(await claimFolder(folders.get(portFor(folder)) ?? '', shown)).toBe(true)
  expect(await claimFolder(folder, shown)).toBe(true)
  expect(shown).not.toHaveBeenCalled()
})
