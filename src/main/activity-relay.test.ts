import type { ServerResponse } from 'node:http'
import type { RelayMessage } from '@plivan/contract/bridge.ts'
import { expect, test, vi } from 'vitest'
import { createActivityRelay } from './activity-relay.ts'
import { memoryLog, serve } from './testing/stand-ins.ts'

const WEB_PAGE = { 'content-type': 'text/html' }

type Asked = { cursor: string | null; lastId?: string | string[]; token?: string }

/** `answer` gets the number of the connection, counted from 1. */
async function setUp(
  answer: (response: ServerResponse, connection: number, asked: Asked) => void,
  more: Partial<Parameters<typeof createActivityRelay>[0]> = {},
) {
  const asked: Asked[] = []
  const serverUrl = await serve((request, response) => {
    const cursor = new URL(request.url ?? '', 'http://a').searchParams.get('cursor')
    const { 'last-event-id': lastId, authorization: token } = request.headers
    asked.push({ cursor, lastId, token })
    answer(response, asked.length, { cursor, lastId, token })
  })
  const session = { token: 'token-1' as string | null }
  const messages: RelayMessage[] = []
  const onSessionEnded = vi.fn<() => void>()
  const { log, lines } = memoryLog()
  const relay = createActivityRelay({
    serverUrl,
    getToken: () => session.token,
    send: (_, message) => messages.push(message),
    onSessionEnded,
    log,
    initialBackoffMs: 1,
    maxBackoffMs: 4,
    ...more,
  })
  return { relay, session, messages, asked, onSessionEnded, lines }
}

/** Returns random numbers that are the same in every run. */
function createRandom(seed: number) {
  let state = seed
  return (below: number) => {
    state = (state * 1_103_515_245 + 12_345) % 2 ** 31
    // The low bits of such numbers repeat after a few steps.
    return Math.floor(state / 2 ** 12) % below
  }
}

test.each([1, 2, 3])(
  'a stream that is cut at any byte neither loses nor repeats an event (%i)',
  async (seed) => {
    const random = createRandom(seed)
    const last = 150
    const blocks = Array.from({ length: last }, (_, index) => {
      const end = ['\n', '\r\n', '\r'][random(3)]
      const data = JSON.stringify({ id: index + 1, text: 'Müller 中 🎬'.repeat(random(4)) })
      return [`id: ${index + 1}`, 'event: ticket', `data: ${data}`, '', ''].join(end)
    })
    const { relay, messages } = await setUp((response, _, { cursor }) => {
      const all = Buffer.from(blocks.slice(Number(cursor)).join(''))
      const part = all.subarray(0, random(1500))
      response.writeHead(200, { 'content-type': 'text/event-stream' })
      const middle = random(part.length + 1)
      response.write(part.subarray(0, middle))
      setImmediate(() => {
        response.write(part.subarray(middle), () => {
          if (random(2)) response.end()
          else response.destroy()
        })
      })
    })

    const received = () =>
      messages.flatMap((message) => (message.kind === 'message' ? message : []))
    relay.subscribe(0)
    await expect.poll(() => received().at(-1)?.id).toBe(String(last))
    relay.closeAll()

    // An event that was cut off is incomplete, and must not count as received.
    const isWhole = ({ data }: { data: string }) => data.endsWith('}')
    const broken = received().filter((event) => !isWhole(event))
    expect(broken.filter(({ id }) => id !== null)).toEqual([])
    const whole = received()
      .filter(isWhole)
      .map(({ id, data }) => ({ id, data: JSON.parse(data) }))
    const once = whole.filter(
      ({ data }, at) => whole.findIndex((e) => e.data.id === data.id) === at,
    )
    expect(once.map(({ data }) => data.id)).toEqual(blocks.map((_, index) => index + 1))
    const numbered = whole.filter(({ id }) => id !== null)
    expect(numbered.map(({ id }) => Number(id))).toEqual(blocks.map((_, index) => index + 1))
  },
)

test('waits longer after each failure, and resumes after the last event', async () => {
  const { relay, messages, asked } = await setUp((response, connection) => {
    if (connection === 4) response.writeHead(200).end('id: a/7\ndata: x\n\n')
    else if (connection === 3) response.writeHead(200, WEB_PAGE).end('<p>Maintenance')
    else response.writeHead(connection === 2 ? 403 : 500).end()
  })
  relay.subscribe(3.9, 'mine')
  await expect.poll(() => asked.length).toBeGreaterThan(5)
  relay.unsubscribe('mine')
  expect(asked[0]).toEqual({ cursor: '3', lastId: undefined, token: 'Bearer token-1' })
  expect(asked[4]).toMatchObject({ cursor: 'a/7', lastId: 'a/7' })
  const told = messages.map((message) =>
    'retryInMs' in message ? message.retryInMs : message.kind,
  )
  expect(told.slice(0, 7)).toEqual([1, 2, 4, 'open', 'message', 1, 2])
  expect(relay.size()).toBe(0)
})

test('a server may ask for no delay, but one that is down is not retried without a pause', async () => {
  const { relay, messages } = await setUp((response, connection) => {
    if (connection === 1) response.writeHead(200).end('retry: 0\ndata: x\n\n')
    else response.writeHead(500).end()
  })
  relay.subscribe(0)
  const delays = () => messages.flatMap((m) => (m.kind === 'closed' ? m.retryInMs : []))
  await expect.poll(() => delays().length).toBeGreaterThan(3)
  relay.closeAll()
  expect(delays().slice(0, 4)).toEqual([0, 1, 2, 4])
})

test.each([
  ['a refused token', (response: ServerResponse) => response.writeHead(401).end()],
  [
    'the event',
    (response: ServerResponse) =>
      response.writeHead(200).write('event: session-ended\n\ndata: x\n\n'),
  ],
])('%s ends subscription and session', async (_, answer) => {
  const { relay, messages, onSessionEnded, asked, lines } = await setUp(answer)
  relay.subscribe(0)
  await expect.poll(() => onSessionEnded).toHaveBeenCalledOnce()
  expect(messages.at(-1)).toEqual({ kind: 'session-ended' })
  expect(relay.size()).toBe(0)
  await new Promise((resolve) => setTimeout(resolve, 20))
  expect(asked).toHaveLength(1)
  expect(lines.join()).not.toContain('token-1')
})

test('an older token that is refused does not end a newer session', async () => {
  const { relay, session, onSessionEnded, asked } = await setUp((response, connection) => {
    session.token = 'token-2'
    if (connection === 1) response.writeHead(401).end()
    else response.writeHead(200).write(': hello\n\n')
  })
  relay.subscribe(0)
  await expect.poll(() => asked).toHaveLength(2)
  expect(asked[1]?.token).toBe('Bearer token-2')
  expect(onSessionEnded).not.toHaveBeenCalled()
  relay.closeAll()
})

test('a second subscription with the same id silently replaces the first', async () => {
  const closed = vi.fn<() => void>()
  const { relay, messages } = await setUp((response) => {
    response.on('close', closed)
    response.writeHead(200).write(': hello\n\n')
  })
  relay.subscribe(0, 'page')
  await expect.poll(() => messages).toHaveLength(1)
  relay.subscribe(0, 'page')
  await expect.poll(() => closed).toHaveBeenCalledOnce()
  await expect.poll(() => messages).toEqual([{ kind: 'open' }, { kind: 'open' }])
  expect(relay.size()).toBe(1)
  relay.closeAll()
})

test.each([
  ['before its answer', () => {}],
  ['within its answer', (response: ServerResponse) => response.writeHead(200).write(': hello\n\n')],
])('the relay reconnects to a server that goes silent %s', async (_, goQuiet) => {
  const { relay, messages } = await setUp(
    (response, connection) => {
      if (connection === 1) goQuiet(response)
      else response.writeHead(200).write('data: news\n\n')
    },
    { silenceMs: 40 },
  )
  relay.subscribe(0)
  await expect.poll(() => messages.at(-1)).toMatchObject({ data: 'news' })
  relay.closeAll()
})

test('a heartbeat keeps a stream without events open', async () => {
  const { relay, asked } = await setUp(
    (response) => {
      const alive = setInterval(() => response.write(': still here\n\n'), 30)
      response.on('close', () => clearInterval(alive)).writeHead(200)
    },
    { silenceMs: 200 },
  )
  relay.subscribe(0)
  await new Promise((resolve) => setTimeout(resolve, 500))
  expect(asked).toHaveLength(1)
  relay.closeAll()
})

test('the server is read no faster than the page takes its events', async () => {
  let take = () => {}
  const taken = new Promise<void>((resolve) => {
    take = resolve
  })
  const delivered = vi.fn<() => Promise<void>>(() => taken)
  const { relay, messages } = await setUp(
    (response) => {
      response.writeHead(200).write(`data: first\n\n: ${'.'.repeat(300_000)}\n`)
      setTimeout(() => response.write('data: second\n\n'), 20)
    },
    { delivered },
  )
  relay.subscribe(0)
  await expect.poll(() => delivered).toHaveBeenCalled()
  await new Promise((resolve) => setTimeout(resolve, 60))
  expect(messages.at(-1)).toMatchObject({ data: 'first' })
  take()
  await expect.poll(() => messages.at(-1)).toMatchObject({ data: 'second' })
  relay.closeAll()
})

test('without a session there is no stream', async () => {
  const { relay, session, messages, onSessionEnded } = await setUp(() => {})
  session.token = null
  relay.subscribe(0)
  expect(messages).toEqual([{ kind: 'session-ended' }])
  expect(onSessionEnded).not.toHaveBeenCalled()
})
