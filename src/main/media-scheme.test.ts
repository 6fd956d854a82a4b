import { buffer } from 'node:stream/consumers'
import { gzipSync } from 'node:zlib'
import { expect, test, vi } from 'vitest'
import { createMediaHandler } from './media-scheme.ts'
import { memoryLog, serve } from './testing/stand-ins.ts'

async function setUp(answer: Parameters<typeof serve>[0], timeoutMs = 5000) {
  const { log, lines } = memoryLog()
  const serverUrl = await serve(answer)
  const handle = createMediaHandler({ serverUrl, getToken: () => 'token-1', timeoutMs, log })
  const ask = async (url: string, init = {}) => {
    const signal = new AbortController().signal
    const { body, ...head } = await handle({ url, method: 'GET', headers: {}, signal, ...init })
    return { ...head, text: body && (await buffer(body)).toString() }
  }
  return { ask, handle, lines }
}

const FILE = 'plivan-media://server/api/files/a.mp4?v=1'

test('forwards a range with the token, and returns the requested part', async () => {
  const { ask } = await setUp((request, response) => {
    const { range, authorization, cookie } = request.headers
    response.writeHead(206, { 'content-range': 'bytes 0-1/9', 'x-secret': 's' })
    response.end(`${request.url} ${range} ${authorization} ${cookie}`)
  })
  const answer = await ask(FILE, { headers: { range: 'bytes=0-1', cookie: 'c' } })
  expect(answer).toMatchObject({
    status: 206,
    headers: { 'content-range': 'bytes 0-1/9' },
    text: '/api/files/a.mp4?v=1 bytes=0-1 Bearer token-1 undefined',
  })
  expect(answer.headers).not.toHaveProperty('x-secret')
})

test.each([
  ['plivan-media://server/auth/session', 'GET', 403],
  ['plivan-media://server/api/../auth/session', 'GET', 403],
  ['plivan-media://server/api/a\tb', 'GET', 403],
  ['plivan-media://other/api/a', 'GET', 403],
  ['plivan-media://server/auth/session', 'POST', 403],
  [FILE, 'POST', 405],
])('%s by %s is answered %i without asking the server', async (url, method, status) => {
  const answer = vi.fn<() => void>()
  const { ask } = await setUp(answer)
  expect((await ask(url, { method })).status).toBe(status)
  expect(answer).not.toHaveBeenCalled()
})

test.each([
  ['HEAD', 200],
  ['GET', 304],
  ['GET', 204],
])('%s with %i has no body', async (method, status) => {
  const { ask } = await setUp((_, response) => response.writeHead(status).end())
  expect(await ask(FILE, { method })).toMatchObject({ status, text: null })
})

test('a compressed answer arrives decompressed, without its compressed length', async () => {
  const { ask } = await setUp((_, response) => {
    response.writeHead(200, { 'content-encoding': 'gzip' }).end(gzipSync('svg'))
  })
  const answer = await ask(FILE)
  expect(answer.text).toBe('svg')
  expect(answer.headers).not.toHaveProperty('content-length')
})

test('a server that goes silent causes a 502 before its answer, and a failed body within it', async () => {
  const { ask, lines } = await setUp((request, response) => {
    if (request.url?.endsWith('half')) response.writeHead(200).write('half')
  }, 300)
  expect((await ask(FILE)).status).toBe(502)
  expect(lines.join()).not.toContain('token-1')
  await expect(ask('plivan-media://server/api/half')).rejects.toThrow('went quiet')
})

test('a paused reader loses nothing', async () => {
  const { handle } = await setUp((_, response) => response.end(Buffer.alloc(3_000_000)), 1500)
  const { signal } = new AbortController()
  const { body } = await handle({ url: FILE, method: 'GET', headers: {}, signal })
  let size = 0
  for await (const piece of body ?? []) {
    if (size === 0) await new Promise((resolve) => setTimeout(resolve, 2000))
    size += piece.length
  }
  expect(size).toBe(3_000_000)
})

test('a request that the page aborts also ends at the server', async () => {
  const closed = vi.fn<() => void>()
  const { handle } = await setUp((_, response) => {
    response.on('close', closed).writeHead(200).write('a')
  })
  const gone = new AbortController()
  await handle({ url: FILE, method: 'GET', headers: {}, signal: gone.signal })
  gone.abort()
  await expect.poll(() => closed).toHaveBeenCalled()
})
