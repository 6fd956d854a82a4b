import type { PlivanBridge, RelayMessage } from '@plivan/contract/bridge.ts'
import { expect, test, vi } from 'vitest'
import { answer, standInBridge } from '../../testing/stand-in-bridge.ts'
import { createDesktopTransport } from './desktop-transport.ts'
import { subscribeLibraryAssetChanges } from './server-news.ts'

const transportOver = (more: Partial<PlivanBridge>) =>
  createDesktopTransport(standInBridge(() => answer(null), more).bridge)

test('an aborted request still reaches the main process', async () => {
  const request = vi.fn<PlivanBridge['request']>(async () => answer('late'))
  const transport = transportOver({ request })
  await expect(
    transport.request('/api/brand', { signal: AbortSignal.abort() }),
  ).rejects.toMatchObject({ name: 'AbortError', message: 'The request was aborted' })
  expect(request).toHaveBeenCalledOnce()
})

test('without an answer the call fails with the message of the main process', async () => {
  const transport = transportOver({
    request: () => Promise.reject(new Error('The server did not answer')),
    downloadBytes: () => Promise.reject(new Error('Download failed (HTTP 404)')),
    download: () => Promise.reject(new Error('')),
  })
  await expect(transport.request('/api/brand')).rejects.toMatchObject({
    code: 'UPSTREAM_UNAVAILABLE',
    status: 0,
    message: 'The server did not answer',
  })
  await expect(transport.fetchBytes('/api/x')).rejects.toMatchObject({
    code: 'NOT_FOUND',
    status: 404,
  })
  await expect(transport.download('/api/x', 'x')).rejects.toMatchObject({
    status: 0,
    message: 'Download failed',
  })
})

test('a web page with status 200 does not count as the answer of the server', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  const transport = transportOver({ request: async () => answer('<!doctype html><p>Maintenance') })
  const sent = transport.request('/api/tickets/t-1', { method: 'DELETE' })
  await expect(sent).rejects.toMatchObject({ code: 'UPSTREAM_UNAVAILABLE' })
})

test.each([
  ['https://cdn.example/a.png', 'https://cdn.example/a.png'],
  ['api/files/a b', 'plivan-media://server/api/files/a%20b'],
  ['/auth/x', 'https://server.example/base/auth/x'],
  ['/api/a\tb', 'https://server.example/base/api/a\tb'],
])('the file %j has the address %j', (path, address) => {
  const { bridge } = standInBridge(() => answer(null))
  const app = { ...bridge.app, serverUrl: 'https://server.example/base/' }
  expect(createDesktopTransport({ ...bridge, app }).fileUrl(path)).toBe(address)
})

test('the page for a forgotten password keeps the path of the server', async () => {
  const openExternal = vi.fn<PlivanBridge['openExternal']>(async () => {})
  const { bridge } = standInBridge(() => answer(null), { openExternal })
  const app = { ...bridge.app, serverUrl: 'https://host.example/base' }
  await createDesktopTransport({ ...bridge, app }).emailSignIn.forgot({ email: 'a+b@c.d' })
  expect(openExternal).toHaveBeenCalledWith(
    'https://host.example/base/forgot-password?e=a%2Bb%40c.d',
  )
})

test('a refused sign-in keeps a known error code, and replaces an unknown one', async () => {
  const { bridge } = standInBridge(() => answer(null))
  const refuse = (code: string) =>
    createDesktopTransport({
      ...bridge,
      auth: {
        ...bridge.auth,
        email: {
          ...bridge.auth.email,
          login: async () => ({
            ok: false,
            error: { code, status: 409, message: 'No', details: { google: true } },
          }),
        },
      },
    }).emailSignIn.login({ email: 'a@b.c', password: 'x' })
  const details = { google: true }
  await expect(refuse('SIGN_IN_NO_PASSWORD')).rejects.toMatchObject({
    code: 'SIGN_IN_NO_PASSWORD',
    details,
  })
  await expect(refuse('NEWER_CODE')).rejects.toMatchObject({ code: 'CONFLICT', details })
})

function subscribed() {
  const { bridge, streams } = standInBridge(() => answer(null))
  const heard: unknown[] = []
  const stop = createDesktopTransport(bridge).subscribe(
    7,
    (event) => heard.push(event.type),
    (status) => heard.push(status),
  )
  const [stream] = streams
  if (!stream) throw new Error('No stream')
  return { heard, stream, stop }
}

const message = (event: string, data: unknown): RelayMessage => ({
  kind: 'message',
  id: null,
  event,
  data: typeof data === 'string' ? data : JSON.stringify(data),
})

test('the stream separates events, resyncs and changes of Library items', () => {
  const { heard, stream } = subscribed()
  const changed: unknown[] = []
  const stops = [
    subscribeLibraryAssetChanges(() => {
      throw new Error('A listener that fails')
    }),
    subscribeLibraryAssetChanges((change) => changed.push(change)),
  ]
  vi.spyOn(console, 'error').mockImplementation(() => {})

  stream.send({ kind: 'open' })
  stream.send(message('message', { id: 8, type: 'ticket.created', at: '2026-03-02T09:00:00Z' }))
  stream.send(message('message', '{"id": 9, "ty'))
  stream.send(message('resync', { id: 8 }))
  stream.send(message('library-asset-changed', { id: 'a' }))
  stream.send({ kind: 'closed', reason: 'Cut', retryInMs: 500 })

  expect(heard).toEqual(['connecting', 'open', 'ticket.created', 'resync', 'connecting'])
  expect(changed).toEqual([{ id: 'a', textStatus: null }])
  for (const stop of stops) stop()
})

test('a stream that has ended reports it once and nothing afterwards', () => {
  const { heard, stream, stop } = subscribed()
  stream.send({ kind: 'closed', reason: 'Gone', retryInMs: null })
  stream.send({ kind: 'open' })
  stop()
  expect(heard).toEqual(['connecting', 'closed'])
  expect(stream.closed).toBe(true)
})
