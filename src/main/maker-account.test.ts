import { expect, test } from 'vitest'
import { parseRedeemed, redeemLoginCode, zorvelGraphql } from './maker-account.ts'
import { safeDetails, signInErrorMessage } from './sign-in/zorvel-api-error.ts'
import { readText, sendJson, serve } from './testing/stand-ins.ts'

const ask = (origin: string, timeoutMs = 5000) => {
  const operation = { document: 'query Q { a }', operationName: 'Q', variables: { a: 1 } }
  return zorvelGraphql(`${origin}/`, operation, { version: '1.2', platform: 'linux', timeoutMs })
}
const withError = (extensions: unknown, message = 'No.') => ({ errors: [{ message, extensions }] })
const invalidEmail = { code: 'BAD_USER_INPUT', reason: 'INVALID_EMAIL', field: 'email' }

test.each([
  [
    200,
    withError(invalidEmail),
    { code: 'BAD_USER_INPUT', reason: 'INVALID_EMAIL', details: { field: 'email' } },
  ],
  [429, withError({ code: 'NEW_CODE' }), { code: 'GRAPHQL', message: 'No.', retryable: false }],
  [500, withError(null, ''), { code: 'GRAPHQL', message: 'Request failed', retryable: true }],
  [429, {}, { code: 'RATE_LIMITED', message: 'Too many attempts', retryable: true }],
  [401, {}, { code: 'UNAUTHENTICATED', message: 'Session rejected' }],
  [502, '<html>', { code: 'SERVER', message: 'HTTP 502', retryable: true, status: 502 }],
  [404, '<html>', { code: 'HTTP', message: 'HTTP 404', retryable: false }],
  [200, '{"data":{}}', { code: 'PARSE', message: 'Empty GraphQL response' }],
  [200, { data: null }, { code: 'PARSE', message: 'Empty GraphQL response' }],
])('%s with %o fails as %o', async (status, body, failure) => {
  const origin = await serve((_, response) => {
    if (typeof body === 'string') response.writeHead(status).end(body)
    else sendJson(response, status, body)
  })
  await expect(ask(origin)).rejects.toMatchObject({ name: 'ZorvelApiError', ...failure })
})

test('broken JSON, a timeout and a refused connection are told apart', async () => {
  const broken = await serve((_, response) => {
    response.writeHead(200, { 'content-type': 'application/json' }).end('{"data":')
  })
  await expect(ask(broken)).rejects.toMatchObject({ code: 'PARSE', message: 'Malformed response' })
  const silent = await serve(() => {})
  await expect(ask(silent, 30)).rejects.toMatchObject({ code: 'TIMEOUT', retryable: true })
  const closed = ask('http://127.0.0.1:1')
  await expect(closed).rejects.toMatchObject({ code: 'NETWORK', reason: 'UNREACHABLE' })
})

test('redeems a login code, and identifies the application', async () => {
  const requests: unknown[] = []
  const origin = await serve(async (request, response) => {
    requests.push(request.headers['x-zorvel-client'], JSON.parse(await readText(request)))
    const me = { user: { id: 'u1', name: 'Ada', avatar: 7, suspended: 'yes' } }
    sendJson(response, 200, { data: { redeemLoginCode: { token: 't', me } } })
  })
  expect(await redeemLoginCode(origin, 'the-code', '1.2')).toEqual({
    token: 't',
    user: {
      id: 'u1',
      email: '',
      name: 'Ada',
      avatar: null,
      suspended: false,
      organizationId: null,
    },
  })
  expect(requests).toMatchObject([
    expect.stringContaining('1.2'),
    { operationName: 'RedeemLoginCode', variables: { code: 'the-code' } },
  ])
  const nobody = { redeemLoginCode: { token: 't', me: { user: { id: '' } } } }
  expect(() => parseRedeemed(nobody)).toThrow('Malformed identity response')
})

test('the details of a refusal are plain and short, and contain no secrets', () => {
  const details = safeDetails({
    code: 'X',
    accessToken: 'secret',
    newPassword: 'secret',
    long: 'a'.repeat(300),
    left: 2,
    endless: Infinity,
    nested: {},
    list: [],
    nothing: null,
  })
  expect(details).toEqual({ long: 'a'.repeat(200), left: 2, nothing: null })
  expect(Object.isFrozen(details)).toBe(true)
  expect(safeDetails(['a'])).toEqual({})
})

test('an error without a message still gets a sentence', () => {
  expect(signInErrorMessage(new Error(''))).toBe('Sign-in failed')
})
