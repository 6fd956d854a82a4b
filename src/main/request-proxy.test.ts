import { Readable } from 'node:stream'
import { buffer } from 'node:stream/consumers'
import { NOT_SENT } from '@plivan/contract/bridge.ts'
import { SESSION_TOKEN_HEADER } from '@plivan/contract/records/session.ts'
import { expect, test, vi } from 'vitest'
import {
  createRequestProxy,
  SERVER_TOO_SLOW,
  SERVER_UNREACHABLE,
  UPLOAD_SOURCE_REFUSED,
  WRITE_CUT_OFF,
  WRITE_OUTCOME_UNKNOWN,
} from './request-proxy.ts'
import type { Fetch } from './server/server-fetch.ts'
import { memoryLog, readText, sendJson, serve } from './testing/stand-ins.ts'

type Answer = Parameters<typeof serve>[0]

async function setUp(answer: Answer, { timeoutMs = 5000, userAgent = 'Window/1' } = {}) {
  const session = { token: 'token-1' as string | null }
  const { log, lines } = memoryLog()
  const onUnauthorized = vi.fn<() => void>(() => (session.token = null))
  const proxy = createRequestProxy({
    serverUrl: `${await serve(answer)}/base/`,
    getToken: () => session.token,
    onUnauthorized,
    onSessionToken: (token) => (session.token = token),
    userAgent,
    timeoutMs,
    log,
  })
  return { proxy, session, onUnauthorized, lines }
}

const echo: Answer = async (request, response) => {
  const { method, url, headers } = request
  sendJson(response, 200, { method, url, headers, text: await readText(request) })
}

test.each([
  [
    undefined,
    { method: 'GET', text: '' },
    { accept: 'application/json', 'user-agent': 'Window/1' },
  ],
  [
    { method: 'post', body: null },
    { method: 'POST', text: 'null' },
    { 'content-type': 'application/json' },
  ],
  [{ method: 'P0ST', headers: 7 }, { method: 'GET', text: '' }, {}],
  [
    {
      method: 'PUT',
      headers: { Accept: 'text/plain', AUTHORIZATION: 'Bearer mine', 'x-a': 7 },
      body: { a: 1 },
    },
    { method: 'PUT', text: '{"a":1}' },
    { accept: 'text/plain' },
  ],
])('sends %o', async (init, sent, headers) => {
  const { proxy } = await setUp(echo)
  const { status, body } = await proxy.request('/api/tickets?a=1', init)
  expect(status).toBe(200)
  expect(body).toMatchObject({ url: '/base/api/tickets?a=1', ...sent })
  expect(body).toMatchObject({ headers: { authorization: 'Bearer token-1', ...headers } })
  expect(body).not.toHaveProperty('headers.x-a')
})

test.each([
  ['application/json', '{"a":', '{"a":'],
  ['application/problem+JSON', 'null', null],
  ['text/plain', '{"a":1}', '{"a":1}'],
  ['text/html', '<h1>Bad gateway</h1>', '<h1>Bad gateway</h1>'],
  ['application/json', '', null],
])('reads %s "%s"', async (type, text, body) => {
  const { proxy } = await setUp((_, response) => {
    response.writeHead(502, { 'content-type': type }).end(text)
  })
  expect(await proxy.request('/api/brand')).toMatchObject({ status: 502, body })
})

test('adopts a renewed token, which the page never sees', async () => {
  const { proxy, session } = await setUp((_, response) => {
    sendJson(response, 200, {}, { [SESSION_TOKEN_HEADER]: 'token-2' })
  })
  const answer = await proxy.request('/api/brand')
  expect(session.token).toBe('token-2')
  expect(JSON.stringify(answer)).not.toContain('token-2')
})

test('a refused token ends the session, and its renewal is dropped', async () => {
  const { proxy, session, onUnauthorized, lines } = await setUp((_, response) => {
    sendJson(response, 401, {}, { [SESSION_TOKEN_HEADER]: 'token-2' })
  })
  expect((await proxy.request('/api/brand')).status).toBe(401)
  expect(session.token).toBeNull()
  expect((await proxy.request('/api/brand')).status).toBe(401)
  expect(onUnauthorized).toHaveBeenCalledOnce()
  expect(lines.join()).not.toContain('token-')
})

test.each([200, 401])('a late %i leaves the session of a newer sign-in alone', async (status) => {
  const { proxy, session } = await setUp((_, response) => {
    session.token = 'newer'
    sendJson(response, status, {}, { [SESSION_TOKEN_HEADER]: 'renewed' })
  })
  await proxy.request('/api/brand')
  expect(session.token).toBe('newer')
})

const silent: Answer = () => {}
const hangingUp: Answer = (request) => request.socket.destroy()
const stoppingMidBody: Answer = (_, response) => {
  response.writeHead(200, { 'content-length': 100 })
  response.write('half', () => response.destroy())
}

test.each([
  ['GET', silent, SERVER_TOO_SLOW],
  ['POST', silent, WRITE_OUTCOME_UNKNOWN],
  ['GET', hangingUp, SERVER_UNREACHABLE],
  ['POST', hangingUp, WRITE_CUT_OFF],
  ['GET', stoppingMidBody, SERVER_UNREACHABLE],
  ['POST', stoppingMidBody, WRITE_CUT_OFF],
])('%s to a server that is %o fails with a sentence', async (method, answer, message) => {
  const { proxy, lines } = await setUp(answer, { timeoutMs: answer === silent ? 60 : 10_000 })
  await expect(proxy.request('/api/projects', { method })).rejects.toThrow(message)
  expect(lines).toHaveLength(1)
  expect(lines.join()).not.toContain('token-1')
})

const noneAnswers = () =>
  Promise.reject(new TypeError('fetch failed', { cause: new AggregateError([]) }))

test.each([
  ['http://127.0.0.1:49151'],
  ['http://nowhere.invalid'],
  ['http://two-addresses.example', noneAnswers],
])('a write to %s has certainly changed nothing', async (serverUrl, fetchFn?: Fetch) => {
  const { log } = memoryLog()
  const proxy = createRequestProxy({ serverUrl, getToken: () => null, fetchFn, log })
  await expect(proxy.request('/api/projects', { method: 'POST' })).rejects.toMatchObject({
    message: SERVER_UNREACHABLE,
    code: NOT_SENT,
  })
})

test('finishing waits until the server has answered a change', async () => {
  let save: (() => void) | undefined
  const { proxy } = await setUp((_, response) => {
    save = () => response.end()
  })
  void proxy.request('/api/projects', { method: 'POST' })
  const finished = vi.fn<() => void>()
  const finishing = proxy.finishWrites().then(finished)
  await expect.poll(() => save).toBeDefined()
  expect(finished).not.toHaveBeenCalled()
  save?.()
  await finishing
})

test('a user agent that is not a valid header is left out', async () => {
  const { proxy, lines } = await setUp(echo, { userAgent: 'Fenster\n中' })
  expect((await proxy.request('/api/brand')).status).toBe(200)
  expect(lines).toHaveLength(1)
})

test.each([
  ['../../x/photo "1".jpg', 'image/jpeg', 'photo "1".jpg', 'image/jpeg'],
  ['C:\\x\\пример.png', '', 'пример.png', 'application/octet-stream'],
  ['Gru\u0308n.png', 'image/png', 'Gr\u00FCn.png', 'image/png'],
  [' ', 'a\r\nx: y', 'upload', 'application/octet-stream'],
])('uploads %s', async (name, mime, sentName, sentType) => {
  const { proxy } = await setUp(async (request, response) => {
    const headers = { 'content-type': request.headers['content-type'] ?? '' }
    const form = await new Response(await buffer(request), {
      headers,
    }).formData()
    const file = form.get('file')
    const text = file instanceof File ? await file.text() : ''
    sendJson(response, 200, file instanceof File && { name: file.name, type: file.type, text })
  })
  const stream = Object.assign(Readable.from([Buffer.from('ab'), Buffer.from('c')]), { size: 3 })
  for (const file of [Buffer.from('abc'), stream]) {
    const { body } = await proxy.upload(file, name, mime)
    expect(body).toEqual({ name: sentName, type: sentType, text: 'abc' })
  }
})

test('refuses to upload anything but bytes', async () => {
  const { proxy } = await setUp(echo)
  await expect(proxy.upload('/etc/passwd', 'a', 'b')).rejects.toThrow(UPLOAD_SOURCE_REFUSED)
})

test('returns a refusal that arrives before the upload has ended', async () => {
  const { proxy } = await setUp((_, response) => sendJson(response, 413, { too: 'large' }))
  const file = {
    size: 50_000_000,
    async *[Symbol.asyncIterator]() {
      for (let sent = 0; sent < 50; sent += 1) yield new Uint8Array(1_000_000)
    },
  }
  expect(await proxy.upload(file, 'a', 'b')).toMatchObject({ status: 413, body: { too: 'large' } })
})

test('a large file passes through in pieces', async () => {
  const { proxy } = await setUp((request, response) => {
    request.resume().on('end', () => response.end())
  })
  const pieces = 3000
  let held = 0
  async function* read() {
    for (let sent = 0; sent < pieces; sent += 1) {
      held = Math.max(held, process.memoryUsage().arrayBuffers)
      yield Buffer.alloc(2 ** 16)
    }
  }
  const before = process.memoryUsage().arrayBuffers
  await proxy.upload(Object.assign(read(), { size: pieces * 2 ** 16 }), 'a.mp4', 'video/mp4')
  expect(held - before).toBeLessThan((pieces * 2 ** 16) / 2)
})
