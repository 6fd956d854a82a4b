import { expect, test } from 'vitest'
import { startTestService } from '../testing/test-service.ts'

async function newcomer(email = 'new@mail.example') {
  const service = await startTestService()
  const token = await service.signIn(email)
  const post = (path: string, body?: unknown) => service.post(`/api/account/${path}`, body, token)
  return {
    service,
    post,
    prove: async (address: string) => {
      const { challenge } = await post('work-email/start', { email: address })
      const { code } = await service.control('mail', { to: address })
      return post('work-email/complete', { challenge, code })
    },
  }
}

test('an account proves a work address and founds the company, which a colleague joins', async () => {
  const { post, prove, service } = await newcomer()
  expect(await prove('ada@shop.example')).toMatchObject({
    workEmail: 'ada@shop.example',
    company: { domain: 'shop.example', existing: false, member: false },
  })
  expect(await post('company', { name: ' Shop ', website: 'shop.example' })).toMatchObject({
    platform: 'enterprise',
  })

  // A founder who never received the answer presses again and is offered to join.
  await post('company/join')
  const owner = await service.signIn('new@mail.example')
  const alone = await (await service.get('/api/team', owner)).json()
  expect(alone).toMatchObject({ members: [{ isOwner: true }] })
  const credits = await (await service.get('/api/credits', owner)).json()
  expect(credits).toMatchObject({ balance: 40_000 })

  const colleague = await service.signIn('looking@mail.example')
  const ask = (path: string, body?: unknown) =>
    service.post(`/api/account/${path}`, body, colleague)
  const { challenge } = await ask('work-email/start', { email: 'bo@shop.example' })
  const { code } = await service.control('mail', { to: 'bo@shop.example' })
  expect(await ask('work-email/complete', { challenge, code })).toMatchObject({
    company: { name: 'Shop', existing: true, member: false },
  })
  await ask('company/join')
  const team = await (await service.get('/api/team', colleague)).json()
  expect(team).toMatchObject({ total: 2 })
})

test('the choice to work alone settles the platform', async () => {
  const { post } = await newcomer()
  expect(await post('just-me')).toMatchObject({ platform: 'ads', plan: 'free' })
})

const WEBSITE = { website: null }
test.each([
  [null, 'work-email/start', { email: 'ada@gmail.com' }, 'PERSONAL_EMAIL'],
  [null, 'work-email/start', { email: 'info@shop.example' }, 'ROLE_MAILBOX'],
  [null, 'work-email/start', { email: 'busy@shop.example' }, 'RATE_LIMITED'],
  [null, 'work-email/complete', { challenge: 'old', code: '1' }, 'WORK_EMAIL_EXPIRED'],
  [null, 'company', { name: 'Shop', ...WEBSITE }, 'WORK_EMAIL_PROOF_REQUIRED'],
  ['ada@shop.example', 'company', { name: ' ', ...WEBSITE }, 'VALIDATION'],
  ['ada@shop.example', 'company', { name: 'Taken', ...WEBSITE }, 'COMPANY_EXISTS'],
  ['ada@shop.example', 'company/join', {}, 'NO_COMPANY_FOR_DOMAIN'],
  ['ada@gone.example', 'company/join', {}, 'NO_COMPANY_FOR_DOMAIN'],
  ['ada@full.example', 'company/join', {}, 'SEAT_LIMIT_REACHED'],
])('with %s proven, %s %o is refused', async (address, path, body, code) => {
  const { post, prove } = await newcomer()
  if (address) await prove(address)
  expect(await post(path, body)).toMatchObject({ error: { code } })
})
