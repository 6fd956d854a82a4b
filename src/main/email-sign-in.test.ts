import type { PlivanSessionState } from '@plivan/contract/bridge.ts'
import { expect, test, vi } from 'vitest'
import type { createAuthFlow } from './auth-flow.ts'
import { createEmailSignIn } from './email-sign-in.ts'
import type { zorvelGraphql } from './maker-account.ts'
import { SessionNotKept } from './sign-in/sign-in-error.ts'
import { ZorvelApiError } from './sign-in/zorvel-api-error.ts'
import { readText, sendJson, serve } from './testing/stand-ins.ts'

type AuthFlow = ReturnType<typeof createAuthFlow>

const USER = { id: 'u1', email: 'ada@fern.example', name: 'Ada', avatar: null }
const SIGNED_IN: PlivanSessionState = {
  status: 'signed-in',
  signedIn: true,
  persistent: true,
  error: null,
  user: USER,
  created: true,
}
const identity = (suspended = false) => ({
  token: 'maker-token',
  me: { user: { ...USER, suspended } },
})

function setUp() {
  let time = Date.parse('2026-05-04T10:00:00Z')
  const answers: Record<string, () => unknown> = {
    StartEmailSignIn: () => ({
      challenge: 'challenge-1',
      email: 'ada@fern.example',
      expiresAt: '2026-05-04T10:10:00Z',
    }),
    EmailSignInLinkOpened: () => true,
    CompleteEmailSignIn: () => identity(),
    LoginWithPassword: () => identity(),
  }
  const graphql = vi.fn<typeof zorvelGraphql>(async (_, { operationName }) => {
    const field = operationName.charAt(0).toLowerCase() + operationName.slice(1)
    return { [field]: await answers[operationName]?.() }
  })
  const adoptUpstreamToken = vi.fn<AuthFlow['adoptUpstreamToken']>(async () => SIGNED_IN)
  const signIn = createEmailSignIn({
    zorvelApiOrigin: 'https://maker.example',
    flow: { adoptUpstreamToken },
    version: '1',
    graphql,
    now: () => time,
  })
  const start = () => signIn.start({ email: 'ada@fern.example', name: null, password: null })
  const wait = (minutes: number) => (time += minutes * 60_000)
  return { signIn, start, answers, graphql, adoptUpstreamToken, wait }
}

const refusing =
  (code: string, reason: string | null, details = {}) =>
  () => {
    throw new ZorvelApiError(code, 'Their words.', { reason, details })
  }

test('a wrong code can be corrected, and the right one signs in', async () => {
  const { signIn, start, answers, graphql } = setUp()
  expect(await start()).toMatchObject({ ok: true, value: { email: 'ada@fern.example' } })
  expect(graphql.mock.calls[0]?.[1].variables.input).not.toHaveProperty('password')
  expect(await signIn.status()).toEqual({ ok: true, value: { linkOpened: true } })

  const { CompleteEmailSignIn: accept } = answers
  answers.CompleteEmailSignIn = refusing('BAD_USER_INPUT', 'EMAIL_CODE_INVALID', {
    attempts_left: 4,
  })
  const wrong = { code: 'SIGN_IN_CODE_INVALID', status: 400, details: { attemptsLeft: 4 } }
  expect(await signIn.complete({ code: '1' })).toMatchObject({ ok: false, error: wrong })

  if (accept) answers.CompleteEmailSignIn = accept
  const value = { user: USER, created: true }
  expect(await signIn.complete({ code: '2' })).toEqual({ ok: true, value })
  expect(await signIn.complete({ code: '2' })).toMatchObject({ error: { code: 'SIGN_IN_EXPIRED' } })
})

test('a code whose answer got lost is not reported as expired', async () => {
  const { signIn, start, answers } = setUp()
  await start()
  answers.CompleteEmailSignIn = refusing('NETWORK', null)
  expect(await signIn.complete({ code: '1' })).toMatchObject({
    error: { code: 'UPSTREAM_UNAVAILABLE' },
  })
  // The maker had accepted the code after all.
  const spent = refusing('BAD_USER_INPUT', 'EMAIL_SIGN_IN_INVALID')
  Object.assign(answers, { CompleteEmailSignIn: spent, EmailSignInLinkOpened: spent })
  const lost = { error: { code: 'SIGN_IN_EXPIRED', details: { answerLost: true } } }
  expect(await signIn.status()).toMatchObject(lost)
  expect(await signIn.complete({ code: '1' })).toMatchObject(lost)
  expect(await signIn.complete({ code: '1' })).toMatchObject(lost)
  await start()
  expect(await signIn.status()).toMatchObject({ error: { details: {} } })
})

test('a page that has lost the password can still request another code', async () => {
  const { signIn, graphql } = setUp()
  const email = 'ada@fern.example'
  await signIn.start({ email, password: 'fern-and-ember' })
  await signIn.start({ email })
  await signIn.start({ email: 'bo@fern.example' })
  signIn.cancel()
  await signIn.start({ email })
  const sent = graphql.mock.calls.map(([, { variables }]) => Object(variables.input).password)
  expect(sent).toEqual(['fern-and-ember', 'fern-and-ember', undefined, undefined])
})

test('a challenge expires', async () => {
  const { signIn, start, wait } = setUp()
  await start()
  wait(10)
  const error = { code: 'SIGN_IN_EXPIRED', status: 410 }
  expect(await signIn.status()).toMatchObject({ error })
  expect(await signIn.complete({ code: '1' })).toMatchObject({ error })
})

test.each([-12, 12])(
  'a code is valid although the computer’s clock is %i minutes off',
  async (minutes) => {
    const serverNow = Date.now() - minutes * 60_000
    const zorvelApiOrigin = await serve(async (request, response) => {
      const starts = (await readText(request)).includes('"StartEmailSignIn"')
      const expiresAt = new Date(serverNow + 10 * 60_000).toISOString()
      const data = starts
        ? { startEmailSignIn: { challenge: 'c', email: USER.email, expiresAt } }
        : { completeEmailSignIn: identity() }
      sendJson(response, 200, { data }, { date: new Date(serverNow).toUTCString() })
    })
    const flow = { adoptUpstreamToken: async () => SIGNED_IN }
    const signIn = createEmailSignIn({ zorvelApiOrigin, flow, version: '1' })
    await signIn.start({ email: USER.email })
    expect(await signIn.complete({ code: '1' })).toMatchObject({ ok: true })
  },
)

test('no second code is needed if the server fails after the maker has accepted the first', async () => {
  const { signIn, start, graphql, adoptUpstreamToken } = setUp()
  await start()
  adoptUpstreamToken.mockRejectedValueOnce(new Error('The server is full.'))
  expect(await signIn.complete({ code: '1' })).toMatchObject({
    error: {
      code: 'UPSTREAM_UNAVAILABLE',
      message: 'The server is full.',
      details: { retryable: true },
    },
  })
  const asked = graphql.mock.calls.length
  expect(await signIn.complete({ code: 'anything' })).toMatchObject({ ok: true })
  expect(graphql).toHaveBeenCalledTimes(asked)
})

test('a full disk is reported as such, not as a broken connection', async () => {
  const { signIn, adoptUpstreamToken } = setUp()
  const message = 'Could not store the session: The disk is full.'
  const cause = new SessionNotKept(message)
  adoptUpstreamToken.mockRejectedValueOnce(new Error(message, { cause }))
  const answer = await signIn.login({ email: 'ada@fern.example', password: 'p' })
  expect(answer).toMatchObject({ ok: false, error: { code: 'INTERNAL', message } })
})

test.each(['complete', 'login'] as const)('a cancel stops a running %s', async (step) => {
  const { signIn, start, answers, adoptUpstreamToken } = setUp()
  await start()
  const accept = async () => {
    signIn.cancel()
    return identity()
  }
  answers.CompleteEmailSignIn = accept
  answers.LoginWithPassword = accept
  const answer = await signIn[step]({ code: '1', email: 'ada@fern.example', password: 'p' })
  expect(answer).toMatchObject({ ok: false })
  expect(adoptUpstreamToken).not.toHaveBeenCalled()
})

test.each([
  ['BAD_USER_INPUT', 'INVALID_EMAIL', {}, 'VALIDATION', 400, { field: 'email' }],
  ['BAD_USER_INPUT', 'NAME_REQUIRED', {}, 'SIGN_IN_NO_ACCOUNT', 404, { field: 'email' }],
  ['BAD_USER_INPUT', 'EMAIL_CODE_INVALID', {}, 'SIGN_IN_CODE_INVALID', 400, { attemptsLeft: null }],
  [
    'BAD_USER_INPUT',
    'NO_PASSWORD',
    { google: 'yes', kind: 'company' },
    'SIGN_IN_NO_PASSWORD',
    409,
    { field: 'password', google: false, kind: 'company' },
  ],
  ['BAD_USER_INPUT', 'toString', {}, 'VALIDATION', 400, {}],
  ['FORBIDDEN', 'USER_SUSPENDED', {}, 'UPSTREAM_REJECTED', 403, {}],
  ['FORBIDDEN', 'OTHER', {}, 'UPSTREAM_REJECTED', 401, {}],
  ['RATE_LIMITED', null, {}, 'RATE_LIMITED', 429, {}],
  ['PARSE', null, {}, 'UPSTREAM_UNAVAILABLE', 503, { retryable: true }],
])('%s %s %o is refused as %s', async (code, reason, given, shown, status, details) => {
  const { signIn, answers } = setUp()
  answers.LoginWithPassword = refusing(code, reason, given)
  const answer = await signIn.login({ email: 'ada@fern.example', password: 'p' })
  expect(answer).toMatchObject({ ok: false, error: { code: shown, status } })
  expect(!answer.ok && answer.error.details).toEqual(details)
})

test('neither a suspended account nor an unreadable answer creates a session', async () => {
  const { signIn, answers, adoptUpstreamToken } = setUp()
  answers.LoginWithPassword = () => identity(true)
  const login = () => signIn.login({ email: 'ada@fern.example', password: 'p' })
  expect(await login()).toMatchObject({ error: { code: 'UPSTREAM_REJECTED', status: 403 } })
  answers.LoginWithPassword = () => ({})
  expect(await login()).toMatchObject({ error: { code: 'UPSTREAM_UNAVAILABLE' } })
  expect(adoptUpstreamToken).not.toHaveBeenCalled()
})
