import { connect } from 'node:net'
import { expect, test, vi } from 'vitest'
import { memoryLog } from '../testing/stand-ins.ts'
import { startLoopbackServer } from './loopback-server.ts'

test('takes one well-formed code and nothing else', async () => {
  const onCode = vi.fn<(code: string) => boolean>(() => true)
  const { port, stop } = await startLoopbackServer({
    onCode,
    onExpire: () => {},
    log: memoryLog().log,
  })
  const ask = async (path: string, method = 'GET') =>
    (await fetch(`http://127.0.0.1:${port}${path}`, { method })).status

  expect(await ask('/callback?code=abcdef', 'POST')).toBe(404)
  expect(await ask('/favicon.ico')).toBe(404)
  expect(await ask('/callback')).toBe(400)
  expect(await ask('/callback?code=%20')).toBe(400)
  expect(await ask('/callback?code=a%0Ab%3Cscript%3E')).toBe(400)
  expect(onCode).not.toHaveBeenCalled()

  // Browsers open connections ahead; they must not keep the listener alive.
  const idle = connect(port, '127.0.0.1').on('error', () => {})
  expect(await ask('/callback?code=%20abcdef%20')).toBe(200)
  expect(onCode).toHaveBeenCalledExactlyOnceWith('abcdef')
  await stop()
  await expect(ask('/callback?code=abcdef')).rejects.toThrow('fetch failed')
  idle.destroy()
})

test('a request line that is no address does no harm', async () => {
  const { port, stop } = await startLoopbackServer({
    onCode: () => true,
    onExpire: () => {},
    log: memoryLog().log,
  })
  const answer = await new Promise<string>((resolve) => {
    const socket = connect(port, '127.0.0.1', () =>
      socket.write('GET // HTTP/1.1\r\nhost: a\r\n\r\n'),
    )
    socket.once('data', (data) => resolve(data.toString()))
  })
  expect(answer).toMatch(/^HTTP\/1.1 404/)
  await stop()
})

test('closes before it says that nobody came', async () => {
  const { log } = memoryLog()
  const onExpire = vi.fn<() => void>()
  const { port } = await startLoopbackServer({ onCode: () => true, onExpire, lifetimeMs: 20, log })
  await vi.waitFor(() => expect(onExpire).toHaveBeenCalledOnce())
  await expect(fetch(`http://127.0.0.1:${port}/callback?code=abcdef`)).rejects.toThrow(
    'fetch failed',
  )
})
