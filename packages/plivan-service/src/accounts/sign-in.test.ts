import { expect, test } from 'vitest'
import { startTestService } from '../testing/test-service.ts'

const EMAIL = 'paying@mail.example'

async function begin(email = EMAIL, name: string | null = null) {
  const service = await startTestService()
  const start = () => service.ask('startEmailSignIn', { input: { email, name } })
  const complete = (challenge: string, code: string | null) =>
    service.ask('completeEmailSignIn', { input: { challenge, code, name: null } })
  const { challenge } = await start()
  const { code, link } = await service.control('mail', { to: email })
  return { service, start, complete, challenge, code, link }
}

test('a mailed code works once', async () => {
  const { service, complete, challenge, code } = await begin()
  const { token, me } = await complete(challenge, `${code.slice(0, 3)} ${code.slice(3)}`)
  expect(me.user).toMatchObject({ email: EMAIL, suspended: false })
  expect((await service.get('/api/session', await service.tokenFor(token))).status).toBe(200)
  expect(await complete(challenge, code)).toMatchObject({ reason: 'EMAIL_SIGN_IN_INVALID' })
  expect(await service.post('/auth/desktop/session', { upstreamToken: token })).toMatchObject({
    error: { code: 'UNAUTHENTICATED' },
  })
})

test('five wrong codes end a sign-in', async () => {
  const { complete, challenge, code } = await begin()
  const wrong = code === '000000' ? '111111' : '000000'
  for (const left of [4, 3, 2, 1, 0]) {
    expect(await complete(challenge, wrong)).toEqual({
      code: 'BAD_USER_INPUT',
      reason: 'EMAIL_CODE_INVALID',
      attempts_left: left,
    })
  }
  expect(await complete(challenge, code)).toMatchObject({ reason: 'EMAIL_SIGN_IN_INVALID' })
})

test('a sign-in ends after ten minutes, or when a newer one starts', async () => {
  const { service, start, complete, challenge, code } = await begin()
  const newer = await start()
  expect(await complete(challenge, code)).toMatchObject({ reason: 'EMAIL_SIGN_IN_INVALID' })
  await service.control('time', { minutes: 9 })
  const linkOpened = () => service.ask('emailSignInLinkOpened', { challenge: newer.challenge })
  expect(await linkOpened()).toBe(false)
  await service.control('time', { minutes: 1 })
  expect(await linkOpened()).toMatchObject({ reason: 'EMAIL_SIGN_IN_INVALID' })
})

test('the mailed link replaces the code, and a name makes a new account', async () => {
  const { service, complete, challenge, link } = await begin('ada@mail.example', 'Ada')
  expect(await complete(challenge, null)).toMatchObject({ reason: 'EMAIL_LINK_PENDING' })
  expect((await service.get(link.path)).status).toBe(200)
  const { token } = await complete(challenge, null)
  expect(await service.post('/auth/desktop/session', { upstreamToken: token })).toMatchObject({
    created: true,
    user: { name: 'Ada' },
  })
})

const PASSWORD = 'long enough'
test.each([
  ['startEmailSignIn', { email: 'nobody', name: null }, { reason: 'INVALID_EMAIL' }],
  ['startEmailSignIn', { email: 'a@mail.example', name: ' b ' }, { reason: 'INVALID_NAME' }],
  ['startEmailSignIn', { email: 'a@mail.example', name: null }, { reason: 'NO_ACCOUNT' }],
  [
    'startEmailSignIn',
    { email: 'a@mail.example', name: 'Ada', password: 'short' },
    { reason: 'PASSWORD_TOO_SHORT' },
  ],
  [
    'startEmailSignIn',
    { email: 'a@mail.example', name: 'Ada', password: 'x'.repeat(200) },
    { reason: 'PASSWORD_TOO_LONG' },
  ],
  [
    'startEmailSignIn',
    { email: 'a@shop.example', name: 'Ada', password: PASSWORD },
    { reason: 'COMPANY_EMAIL_NO_PASSWORD' },
  ],
  [
    'startEmailSignIn',
    { email: EMAIL, name: 'Ada', password: PASSWORD },
    { reason: 'ACCOUNT_EXISTS' },
  ],
  [
    'startEmailSignIn',
    { email: 'suspended@mail.example', name: null },
    { code: 'FORBIDDEN', reason: 'USER_SUSPENDED' },
  ],
  ['startEmailSignIn', { email: 'busy@mail.example', name: null }, { code: 'RATE_LIMITED' }],
  ['loginWithPassword', { email: EMAIL, password: 'wrong' }, { reason: 'INVALID_CREDENTIALS' }],
  ['loginWithPassword', { email: 'a@mail.example', password: 'x' }, { reason: 'NO_ACCOUNT' }],
  [
    'loginWithPassword',
    { email: 'google@mail.example', password: 'x' },
    { reason: 'NO_PASSWORD', google: true, kind: 'personal' },
  ],
  [
    'loginWithPassword',
    { email: 'company@fernandember.example', password: 'x' },
    { reason: 'NO_PASSWORD', google: false, kind: 'company' },
  ],
])('%s with %o is refused', async (operation, input, refusal) => {
  const service = await startTestService()
  expect(await service.ask(operation, { input })).toMatchObject(refusal)
})

test('the browser brings back a code that works once', async () => {
  const service = await startTestService()
  const answer = await fetch(`${service.url}/desktop/sign-in`, {
    method: 'POST',
    body: new URLSearchParams({ port: '41390', secret: 'a+b', account: EMAIL }),
    redirect: 'manual',
  })
  const back = new URL(answer.headers.get('location') ?? '')
  expect(back.origin + back.pathname).toBe('http://127.0.0.1:41390/callback')
  expect(back.searchParams.get('secret')).toBe('a+b')
  const code = back.searchParams.get('code')
  expect(await service.ask('redeemLoginCode', { code })).toMatchObject({
    me: { user: { email: EMAIL } },
  })
  expect(await service.ask('redeemLoginCode', { code })).toMatchObject({
    reason: 'INVALID_LOGIN_CODE',
  })
})

test('a mailed link changes a forgotten password, and works once', async () => {
  const service = await startTestService()
  const send = (path: string, form: Record<string, string>) =>
    fetch(service.url + path, { method: 'POST', body: new URLSearchParams(form) })
  await send('/forgot-password', { email: EMAIL })
  const { link } = await service.control('mail', { to: EMAIL })
  const token = new URL(link.path, service.url).searchParams.get('t') ?? ''
  expect((await send('/reset-password', { token, password: PASSWORD })).status).toBe(200)
  expect((await send('/reset-password', { token, password: 'another one' })).status).toBe(410)
  expect((await fetch(`${service.url}${link.path}`)).status).toBe(410)
  const login = { input: { email: EMAIL, password: PASSWORD } }
  expect(await service.ask('loginWithPassword', login)).toHaveProperty('token')
})
