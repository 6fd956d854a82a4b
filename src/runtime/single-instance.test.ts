import { createServer } from 'node:net'
import { expect, test, vi } from 'vitest'
import { claimFolder, portFor } from './single-instance.ts'

test('the second start tells the first, and a foreign program on the port is passed by', async () => {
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
