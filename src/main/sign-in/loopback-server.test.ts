import { connect } from 'node:net'
import { expect, test, vi } from 'vitest'
import { memoryLog } from '../testing/stand-ins.ts'
import { startLoopbackServer } from './loopback-server.ts'

const SECRET = 'secret-of-this-sign-in'
const GOOD = `/callback?secret=${SECRET}&code=abcdef`

const start = (options: Partial<Parameters<typeof startLoopbackServer>[0]> = {}) =>
  startLoopbackServer({
    secret: SECRET,
    onCode: () => true,
    onExpire: () => {},
    log: memoryLog().log,
    ...options,
  })

test('the listener takes one code from the page that it was opened for, and nothing else', async () => {
  const onCode = vi.fn<(code: string) => boolean>(() => true)
  const { port, stop } = await start({ onCode })
  const ask = async (path: string, init: RequestInit = {}) =>
    (await fetch(`http://127.0.0.1:${port}${path}`, init)).status
  const askFor = (destination: string) => ask(GOOD, { headers: { 'sec-fetch-dest': destination } })

  expect(await ask(GOOD, { method: 'POST' })).toBe(404)
  expect(await ask('/favicon.ico')).toBe(404)
  expect(await ask(`/callback?secret=${SECRET}`)).toBe(400)
  expect(await ask(`/callback?secret=${SECRET}&code=%20`)).toBe(400)
  expect(await ask(`/callback?secret=${SECRET}&code=a%0Ab%3Cscript%3E`)).toBe(400)
  // Any website can send its own code, but does not know the secret.
  expect(await ask('/callback?code=abcdef')).toBe(400)
  expect(await ask('/callback?secret=guessed&code=abcdef')).toBe(400)
  for (const part of ['image', 'iframe', 'empty']) expect(await askFor(part)).toBe(400)
  expect(onCode).not.toHaveBeenCalled()

  // Browsers open spare connections, which must not keep the listener alive.
  const idle = connect(port, '127.0.0.1').on('error', () => {})
  expect(await askFor('document')).toBe(200)
  expect(onCode).toHaveBeenCalledExactlyOnceWith('abcdef')
  await stop()
  await expect(ask(GOOD)).rejects.toThrow('fetch failed')
  idle.destroy()
})

test('an invalid request line does no harm', async () => {
  const { port, stop } = await start()
  const answer = await new Promise<string>((resolve) => {
    const socket = connect(port, '127.0.0.1', () =>
      socket.write('GET // HTTP/1.1\r\nhost: a\r\n\r\n'),
    )
    socket.once('data', (data) => resolve(data.toString()))
  })
  expect(answer).toMatch(/^HTTP\/1.1 404/)
  await stop()
})

test('the listener closes before it reports that nobody signed in', async () => {
  const onExpire = vi.fn<() => void>()
  const { port } = await start({ onExpire, lifetimeMs: 20 })
  await expect.poll(() => onExpire).toHaveBeenCalledOnce()
  await expect(fetch(`http://127.0.0.1:${port}${GOOD}`)).rejects.toThrow('fetch failed')
})
