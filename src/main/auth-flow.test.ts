import { randomBytes } from 'node:crypto'
import { join } from 'node:path'
import type { PlivanSessionState } from '@plivan/contract/bridge.ts'
import { expect, test, vi } from 'vitest'
import { keyEncryption } from '../runtime/key-store.ts'
import { createAuthFlow } from './auth-flow.ts'
import { redeemLoginCode } from './maker-account.ts'
import { createSessionStore } from './session-store.ts'
import { memoryLog, newFolder, readText, sendJson, serve } from './testing/stand-ins.ts'

const USER = { id: 'u1', email: 'ada@fern.example', name: 'Ada', avatar: null }

/** The address to which the maker's sign-in page redirects the browser after a sign-in. */
function callbackOf(signInPage = '') {
  const { port, secret } = Object.fromEntries(new URL(signInPage).searchParams)
  return `http://127.0.0.1:${port}/callback?code=login-code&secret=${secret}`
}

/** One server stands in for the maker's and for our own. Each answer can be delayed or replaced. */
async function setUp({
  session = {
    status: 200,
    body: { sessionToken: 'session-1', user: USER, created: true } as unknown,
  },
  suspended = false,
  redeeming = async () => {},
  opening = async () => {},
  leaving = async () => {},
} = {}) {
  const calls: string[] = []
  const url = await serve(async (request, response) => {
    const text = await readText(request)
    calls.push(`${request.url} ${request.headers.authorization ?? text}`)
    if (request.url === '/graphql') {
      await redeeming()
      const me = { user: { ...USER, suspended } }
      sendJson(response, 200, { data: { redeemLoginCode: { token: 'maker-token', me } } })
    } else if (request.url === '/auth/desktop/session') {
      await opening()
      if (typeof session.body === 'string') response.writeHead(session.status).end(session.body)
      else sendJson(response, session.status, session.body)
    } else {
      await leaving()
      // A sign-out never gets an answer here.
      response.destroy()
    }
  })

  const { log, lines } = memoryLog()
  const filePath = join(await newFolder(), 'session.json')
  const encryption = keyEncryption(randomBytes(32))
  const browser = vi.fn<(page: string) => Promise<void>>(async (page) => {
    void fetch(callbackOf(page)).catch(() => {})
  })
  const makeFlow = () =>
    createAuthFlow({
      serverUrl: url,
      zorvelApiOrigin: url,
      store: createSessionStore({ filePath, encryption, log }),
      openExternal: browser,
      redeem: (origin, code) => redeemLoginCode(origin, code, '1.0'),
      log,
    })
  const flow = makeFlow()
  const states: PlivanSessionState[] = []
  flow.onChange((state) => states.push(state))
  return { flow, states, browser, calls, lines, makeFlow }
}

test('two simultaneous sign-ins share one attempt in the browser', async () => {
  const { flow, states, browser, makeFlow, lines } = await setUp()
  const [first, second] = await Promise.all([flow.signIn(), flow.signIn()])
  expect(first).toEqual({
    status: 'signed-in',
    signedIn: true,
    persistent: true,
    error: null,
    user: USER,
    created: true,
  })
  expect(second).toEqual(first)
  expect(browser).toHaveBeenCalledTimes(1)
  const [page] = browser.mock.lastCall ?? []
  expect(states).toMatchObject([
    { status: 'signing-in' },
    { status: 'signing-in', signInPage: page },
    { status: 'signed-in' },
  ])
  expect(makeFlow().status()).toMatchObject({ status: 'signed-in', persistent: true })
  expect(lines.join()).not.toMatch(/session-1|maker-token|login-code/)
})

test('a cancel while the browser is open leaves everybody signed out, without an error', async () => {
  const { flow, browser } = await setUp()
  browser.mockResolvedValue()
  const signingIn = flow.signIn()
  await expect.poll(() => browser).toHaveBeenCalled()
  await flow.cancel()
  expect(await signingIn).toMatchObject({ status: 'signed-out', error: null })
  await expect(fetch(callbackOf(browser.mock.lastCall?.[0]))).rejects.toThrow('fetch failed')
})

test('a page left open in the browser cannot sign in after another way has succeeded', async () => {
  const { flow, browser } = await setUp()
  browser.mockResolvedValue()
  const signingIn = flow.signIn()
  await expect.poll(() => browser).toHaveBeenCalled()
  await flow.adoptUpstreamToken('maker-token')
  expect(await signingIn).toMatchObject({ status: 'signed-in', error: null, user: USER })
  await expect(fetch(callbackOf(browser.mock.lastCall?.[0]))).rejects.toThrow('fetch failed')
})

test.each([
  ['redeeming', '/graphql'],
  // The server created the session too late, so it has to be ended there as well.
  ['opening', '/auth/logout Bearer session-1'],
])('a cancel during %s stores no session', async (stage, lastCall) => {
  let go = () => {}
  const held = vi.fn<() => Promise<void>>(() => new Promise((resolve) => (go = resolve)))
  const { flow, calls } = await setUp({ [stage]: held })
  const signingIn = flow.signIn()
  await expect.poll(() => held).toHaveBeenCalled()
  await flow.cancel()
  expect(await signingIn).toMatchObject({ status: 'signed-out', error: null })
  go()
  await new Promise((resolve) => setTimeout(resolve, 50))
  expect(calls.at(-1)).toContain(lastCall)
  expect(flow.status()).toMatchObject({ status: 'signed-out', signedIn: false })
})

const refused = (message: string) => ({ error: { code: 'FORBIDDEN', message } })

test.each([
  [200, { sessionToken: '', user: USER }, /could not be read/],
  [200, { sessionToken: 'line\nfeed', user: USER }, /could not be read/],
  [200, '<html>Welcome</html>', /could not be read/],
  [401, '<html>Log in to the router</html>', /answered with HTTP 401, but it is not the server/],
  [403, refused('Your company has no seat left.'), /^Your company has no seat left.$/],
  [401, refused(''), /did not accept/],
  [503, refused(' '), /could not reach Zorvel/],
  [418, 'tea', /^Sign-in failed \(HTTP 418\)$/],
])('a session answer %s %o fails with a readable message', async (status, body, message) => {
  const { flow, lines } = await setUp({ session: { status, body } })
  expect(await flow.signIn()).toMatchObject({
    status: 'error',
    signedIn: false,
    error: expect.stringMatching(message),
  })
  expect(lines.join()).not.toContain('maker-token')
})

test('a suspended account gets no session', async () => {
  const { flow, calls } = await setUp({ suspended: true })
  expect((await flow.signIn()).error).toMatch(/suspended/)
  expect(calls).toHaveLength(1)
})

test('a browser that cannot be opened is reported at once', async () => {
  const { flow, browser } = await setUp()
  browser.mockRejectedValue(new Error('no browser here'))
  expect((await flow.signIn()).error).toBe('Could not open the browser: no browser here')
})

test('a session survives a failed attempt to sign in again, and ends only once', async () => {
  const { flow, states, browser } = await setUp()
  flow.replaceToken('too late')
  expect(flow.token()).toBeNull()
  flow.endSession('nobody was here')
  expect(states).toEqual([])

  await flow.adoptUpstreamToken('maker-token')
  flow.replaceToken('session-2')
  expect(flow.token()).toBe('session-2')
  browser.mockRejectedValue(new Error('no browser here'))
  expect(await flow.signIn()).toMatchObject({ status: 'signed-in', error: null })

  flow.endSession()
  flow.endSession('again')
  expect(flow.status()).toMatchObject({ status: 'error', error: expect.stringMatching(/ended/) })
})

test('a sign-out does not wait for the server, and does not end the next session', async () => {
  let answer = () => {}
  const leaving = () => new Promise<void>((resolve) => (answer = resolve))
  const { flow, calls, makeFlow } = await setUp({ leaving })
  await flow.adoptUpstreamToken('maker-token')
  const signingOut = flow.signOut()
  // The window may close now, and the next start must not find the session.
  expect(makeFlow().status()).toMatchObject({ status: 'signed-out', signedIn: false })

  await expect.poll(() => calls.at(-1)).toBe('/auth/logout Bearer session-1')
  await flow.adoptUpstreamToken('maker-token')
  answer()
  await signingOut
  expect(flow.status()).toMatchObject({ status: 'signed-in', signedIn: true })
})
