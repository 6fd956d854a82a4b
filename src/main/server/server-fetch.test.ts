import { createServer } from 'node:http'
import { type AddressInfo, connect } from 'node:net'
import { afterEach, expect, onTestFinished, test, vi } from 'vitest'
import { serve } from '../testing/stand-ins.ts'

/** The client reads the environment when its module loads. */
async function start(proxy: string) {
  vi.stubEnv('http_proxy', proxy)
  vi.resetModules()
  return (await import('./server-fetch.ts')).serverFetch
}
afterEach(() => vi.unstubAllEnvs())

test('a proxy is used for other computers, but not for this one', async () => {
  const address = await serve((_, response) => response.end('answer'))
  const asked: unknown[] = []
  const proxy = createServer().listen(0, '127.0.0.1')
  onTestFinished(() => void proxy.close())
  proxy.on('connect', ({ url }, socket) => {
    asked.push(url)
    const onward = connect(Number(new URL(address).port), '127.0.0.1')
    socket.write('HTTP/1.1 200 OK\r\n\r\n')
    socket.pipe(onward).pipe(socket)
  })
  await vi.waitUntil(() => proxy.listening)
  const serverFetch = await start(`http://127.0.0.1:${(proxy.address() as AddressInfo).port}`)
  const byName = address.replace('127.0.0.1', 'localhost')
  for (const wanted of ['http://shop.example/', address, byName]) {
    expect(await (await serverFetch(wanted)).text()).toBe('answer')
  }
  expect(asked).toEqual(['shop.example:80'])
})

test('an invalid proxy address is ignored', async () => {
  const address = await serve((_, response) => response.end('answer'))
  const serverFetch = await start('proxy.example:8080')
  expect(await (await serverFetch(address)).text()).toBe('answer')
})
