import {
  EmailChallengeSchema,
  RulesSchema,
  SignInFactsSchema,
  TeamSchema,
} from '@plivan/contract/records/account.ts'
import { ApprovalPolicySchema } from '@plivan/contract/records/approval.ts'
import { MetaTreeSchema } from '@plivan/contract/records/meta-tree.ts'
import { SessionUserSchema } from '@plivan/contract/records/session.ts'
import { expect, test } from 'vitest'
import { z } from 'zod'
import { callsOf, openShopOf, readAs } from '../testing/open-shop.ts'
import { startTestService } from '../testing/test-service.ts'

type TestService = Awaited<ReturnType<typeof startTestService>>

/** Signs in to an account and returns helpers that call the service as its owner. */
async function ownAccount(accountId: string) {
  const service = await startTestService()
  const token = service.signInAs(accountId)
  const login = (email: string, password: string) =>
    service.ask('loginWithPassword', { input: { email, password } })
  return {
    service,
    login,
    get: async (path: string) => (await service.get(path, token)).json(),
    send: (method: string, path: string, body: object) => service.post(path, body, token, method),
  }
}

test('a new address is proven by its code, and the password stays', async () => {
  const { service, send, login } = await ownAccount('account-paying')
  const start = (email: string) => send('POST', '/api/account/email', { email })
  expect((await start('Looking@mail.example')).error).toMatchObject({
    code: 'EMAIL_TAKEN',
    details: { field: 'email' },
  })
  const { challenge } = readAs(EmailChallengeSchema, await start(' Mara@mail.example '))
  const confirm = (code: string) => send('POST', '/api/account/email/confirm', { challenge, code })
  expect((await confirm('000000')).error).toMatchObject({
    code: 'EMAIL_CHANGE_CODE_INVALID',
    details: { attemptsLeft: 4 },
  })
  const { code } = await service.control('mail', { to: 'mara@mail.example' })
  expect(readAs(SessionUserSchema, await confirm(code)).email).toBe('mara@mail.example')
  expect((await confirm(code)).error.code).toBe('EMAIL_CHANGE_EXPIRED')
  expect(await login('mara@mail.example', 'fern-and-ember')).toHaveProperty('token')
  expect(await login('paying@mail.example', 'fern-and-ember')).toMatchObject({
    reason: 'NO_ACCOUNT',
  })
})

test('setting a first password needs no old one, changing it does', async () => {
  const { send, login, get } = await ownAccount('account-codeonly')
  const choose = (current: string | null, next: string) =>
    send('POST', '/api/account/password', { current, next })
  expect(readAs(SignInFactsSchema, await get('/api/account')).hasPassword).toBe(false)
  expect((await choose(null, 'short')).error.details).toEqual({ field: 'next' })
  expect(readAs(SignInFactsSchema, await choose(null, 'slow evenings')).hasPassword).toBe(true)
  expect(await login('codeonly@mail.example', 'slow evenings')).toHaveProperty('token')
  expect((await choose('wrong', 'quiet mornings')).error).toMatchObject({
    code: 'PASSWORD_INCORRECT',
    details: { field: 'current' },
  })
  expect(await choose('slow evenings', 'quiet mornings')).toHaveProperty('hasPassword', true)
  expect(await login('codeonly@mail.example', 'slow evenings')).not.toHaveProperty('token')
})

test('a deleted account cannot sign in, and the owner of a company cannot be deleted', async () => {
  const { send, get, login } = await ownAccount('account-paying')
  expect((await send('DELETE', '/api/account', { email: 'a@b.example' })).error.code).toBe(
    'VALIDATION',
  )
  expect(await send('DELETE', '/api/account', { email: 'PAYING@mail.example' })).toBe('')
  expect(await get('/api/session')).toMatchObject({ error: { code: 'UNAUTHENTICATED' } })
  expect(await login('paying@mail.example', 'fern-and-ember')).toMatchObject({
    reason: 'NO_ACCOUNT',
  })

  const owner = await ownAccount('account-company')
  const email = 'company@fernandember.example'
  expect((await owner.send('DELETE', '/api/account', { email })).error.details).toEqual({
    companyName: 'Fern & Ember',
  })
})

test('a company manages its members on a web page, and may have more than the list shows', async () => {
  const { service, get } = await ownAccount('account-priya')
  const team = async () => readAs(TeamSchema, await get('/api/team'))
  const { members, manageUrl } = await team()
  expect(members.slice(0, 2)).toMatchObject([{ isOwner: true }, { role: 'manager' }])
  const change = (url: string, form: Record<string, string>) =>
    fetch(url, { method: 'POST', body: new URLSearchParams(form) })
  const jonas = async () => (await team()).members.find(({ id }) => id === 'account-jonas')

  const token = service.signInAs('account-jonas')
  const seen = readAs(TeamSchema, await (await service.get('/api/team', token)).json())
  const his = seen.manageUrl ?? ''
  await change(his, { act: 'role', member: 'account-jonas', role: 'admin' })
  expect((await jonas())?.role).toBe('member')
  await change(manageUrl ?? '', { act: 'suspend', member: 'account-jonas' })
  expect((await jonas())?.status).toBe('suspended')
  expect((await fetch(his)).status).toBe(404)

  await service.control('team/grow', { people: 40 })
  expect(await team()).toMatchObject({ total: 40, members: { length: 25 } })
})

/** Signs in to a company that Jonas is a member of. */
async function companyOfJonas() {
  const { service, get } = await ownAccount('account-company')
  const { manageUrl } = readAs(TeamSchema, await get('/api/team'))
  const change = (form: Record<string, string>) =>
    fetch(manageUrl ?? '', { method: 'POST', body: new URLSearchParams(form) })
  return { service, get, change, remove: () => change({ act: 'remove', member: 'account-jonas' }) }
}
const JONAS = { name: 'Jonas', email: 'jonas@fernandember.example' }

test.each(['deletes the account', 'is removed'])(
  'the owner finds the work of a member who %s',
  async (way) => {
    const { service, get, remove } = await companyOfJonas()
    const token = service.signInAs('account-jonas')
    const jonas = callsOf(service, token)
    const { id: projectId } = await service.post('/api/projects', { name: 'Gifts' }, token)
    const wish = { request: 'Two videos of the Stone teapot', projectId }
    const { id } = await service.post('/api/tickets', wish, token)
    await jonas.hurry(id)
    await service.post(`/api/tickets/${id}/read`, {}, token)
    const photo = await jonas.upload('Vase.png', 'image/png')
    const asset = await service.post(`/api/uploads/${photo.id}/library`, { name: 'Vase' }, token)
    if (way === 'is removed') await remove()
    else await service.post('/api/account', JONAS, token, 'DELETE')

    const chats = [{ id, needsInput: true, unreadCount: 0 }]
    expect(await get(`/api/projects/${projectId}`)).toMatchObject({ tickets: chats })
    const owner = callsOf(service, service.signInAs('account-company'))
    const { items } = await owner.library('createdBy=account-company&adsOnly=false&q=vase')
    expect(items.map((item) => item.id)).toContain(asset.id)
  },
)

async function signUp({ ask, control, tokenFor }: TestService, email: string) {
  const { challenge } = await ask('startEmailSignIn', { input: { email, name: 'Jonas' } })
  const { code } = await control('mail', { to: email })
  const { token } = await ask('completeEmailSignIn', { input: { challenge, code, name: null } })
  return tokenFor(token)
}

/** Changes an account's address, or adds a work address to it. */
async function prove(service: TestService, token: string, what: 'email' | 'work', email: string) {
  const [start, confirm] =
    what === 'email' ? ['email', 'email/confirm'] : ['work-email/start', 'work-email/complete']
  const { challenge } = await service.post(`/api/account/${start}`, { email }, token)
  const { code } = await service.control('mail', { to: email })
  await service.post(`/api/account/${confirm}`, { challenge, code }, token)
}

/** Deletes Jonas's account and signs him up again with his first address. */
async function beginAnew(service: TestService, email = JONAS.email) {
  await service.post('/api/account', { email }, service.signInAs('account-jonas'), 'DELETE')
  return signUp(service, JONAS.email)
}

type Company = Awaited<ReturnType<typeof companyOfJonas>>

test.each<[string, (company: Company) => Promise<string>]>([
  [
    'is removed and joins again',
    async ({ service, remove }) => {
      await remove()
      return service.signInAs('account-jonas')
    },
  ],
  [
    'is removed and makes a new account',
    async ({ service, remove }) => {
      await remove()
      return beginAnew(service)
    },
  ],
  [
    'changes the address, is removed and makes a new account with the old one',
    async ({ service, remove }) => {
      const moved = 'jonas@mail.example'
      await prove(service, service.signInAs('account-jonas'), 'email', moved)
      await remove()
      return beginAnew(service, moved)
    },
  ],
  [
    'is suspended and proves the address to another account',
    async ({ service, change }) => {
      await change({ act: 'suspend', member: 'account-jonas' })
      const token = await signUp(service, 'other@mail.example')
      await prove(service, token, 'work', JONAS.email)
      return token
    },
  ],
])('a member who %s stays out until they are let in again', async (_, tryAgain) => {
  const company = await companyOfJonas()
  const token = await tryAgain(company)
  const join = () => company.service.post('/api/account/company/join', {}, token)
  expect((await join()).error.code).toBe('FORBIDDEN')
  await company.change({ act: 'welcome', member: 'account-jonas' })
  await company.change({ act: 'add', ...JONAS })
  expect(await join()).toMatchObject({ organizationId: 'organization-company' })
})

test('a member who is added again starts afresh, unless they have a shop of their own by now', async () => {
  const { service, get, change, remove } = await companyOfJonas()
  const inTeam = async () =>
    readAs(TeamSchema, await get('/api/team')).members.find(({ id }) => id === 'account-jonas')
  await change({ act: 'role', member: 'account-jonas', role: 'admin' })
  await change({ act: 'suspend', member: 'account-jonas' })
  await remove()
  const token = await signUp(service, JONAS.email)
  await service.post('/api/account/just-me', {}, token)
  await change({ act: 'add', ...JONAS })
  expect(await inTeam()).toMatchObject({ role: 'member', status: 'active' })

  await remove()
  const own = service.signInAs('account-jonas')
  await service.post('/api/account/just-me', {}, own)
  await service.post('/api/tickets', { request: 'A video of my mug' }, own)
  const page = await change({ act: 'add', ...JONAS })
  expect(await page.text()).toContain('Somebody has this address already.')
  expect(await inTeam()).toBeUndefined()
})

test.each([
  ['products', '/api/products', { name: 'My mug' }],
  ['projects', '/api/projects', { name: 'My mug' }],
  ['credits', '/control/billing/credits', { email: JONAS.email, balance: 300 }],
])(
  'a former member with %s of their own keeps them and cannot be added again',
  async (_, path, body) => {
    const { service, change, remove } = await companyOfJonas()
    await remove()
    const own = service.signInAs('account-jonas')
    await service.post('/api/account/just-me', {}, own)
    await service.post(path, body, own)
    const page = await change({ act: 'add', ...JONAS })
    expect(await page.text()).toContain('Somebody has this address already.')
  },
)

test('a member whose address belongs to another company cannot set that company up', async () => {
  const { service, get, change } = await companyOfJonas()
  const kim = { name: 'Kim', email: 'kim@studio.example' }
  await change({ act: 'add', ...kim })
  const token = await signUp(service, kim.email)
  const studio = { name: 'Studio', website: null }
  const answer = await service.post('/api/account/company', studio, token)
  expect(answer.error.code).toBe('FORBIDDEN')
  expect(await get('/api/account/sign-up')).toMatchObject({ company: { name: 'Fern & Ember' } })
})

test('pages left open by a removed member can no longer change the company', async () => {
  const { service, get, remove } = await companyOfJonas()
  const token = service.signInAs('account-jonas')
  const pageOf = async (path: string) =>
    z.object({ manageUrl: z.string() }).parse(await (await service.get(path, token)).json())
      .manageUrl
  const pages = [await pageOf('/api/brand'), await pageOf('/api/connections/meta')]
  await remove()
  const look = async () => [await get('/api/brand'), await get('/api/connections/meta')]
  const before = await look()
  expect(before).toMatchObject([{}, { status: 'connected' }])
  for (const page of pages) {
    const body = new URLSearchParams({ tagline: 'Mine', id: 'meta', act: 'off' })
    await fetch(page, { method: 'POST', body })
  }
  expect(await look()).toEqual(before)
})

test('removing or adding a member twice on the team page is not an error', async () => {
  const { change, remove } = await companyOfJonas()
  const add = () => change({ act: 'add', ...JONAS })
  for (const press of [remove, remove, add, add]) {
    expect(await (await press()).text()).not.toContain('role="alert"')
  }
  const owner = await change({ act: 'remove', member: 'account-company' })
  expect(await owner.text()).toContain('role="alert"')
})

test('small budget increases need no approval, and an admin can approve a large one', async () => {
  const { service, get, send } = await ownAccount('account-priya')
  const owner = service.signInAs('account-company')
  const policy = { budgetNeedsApproval: true, budgetThreshold: 20, approverRole: 'admin' }
  const saved = await service.post('/api/approvals', policy, owner, 'PATCH')
  expect(readAs(ApprovalPolicySchema, saved)).toMatchObject(policy)

  const tree = MetaTreeSchema.parse(
    await get('/api/meta/campaigns?range=today&attribution=click_7d'),
  )
  const campaign = tree.campaigns.find(({ dailyBudget }) => dailyBudget !== null)
  const { id, dailyBudget: before } = campaign ?? {}
  const dailyBudget = before ?? 0
  const set = (budget: number) => send('POST', '/api/meta/budget', { id, dailyBudget: budget })
  expect(await set(dailyBudget + 15)).toMatchObject({ ok: true })
  const { error } = await set(dailyBudget + 45)
  expect(error.details).toMatchObject({ rule: 'budget', approverRole: 'admin' })
  await send('POST', '/api/approvals/approve', error.details)
  expect(await set(dailyBudget + 45)).toMatchObject({ ok: true })
  expect(await set(dailyBudget)).toMatchObject({ ok: true })
})

test('a run follows the rules for its product, and says so', async () => {
  const shop = await openShopOf()
  const save = (product: string | null, text: string) =>
    shop.post('/api/rules', { product, text }, shop.token, 'PUT')
  await save(null, 'Say the price last.')
  await save('stone TEAPOT', 'No captions.\nSay that we ship free.\n')
  await save('Hearth candle', 'The flame is lit.')
  const id = await shop.put('frames', { request: 'One video of the Stone teapot' })
  const notes = (await shop.eventsOf(id)).map(({ message }) => message)
  expect(notes).toContain('Following your rules: Say the price last. · No captions.')

  const asked = await shop.create({ request: 'One video of the Stone teapot' })
  await shop.hurry(asked.id)
  const question = (await shop.read(asked.id)).messages.at(-1)
  const told = { messageId: question?.id, selectedOptionIds: [], text: 'Tea for two' }
  await shop.act(asked.id, 'answer', told)
  await shop.hurry(asked.id)
  const [plan] = (await shop.read(asked.id)).plans
  // An empty list of lines removes all words from the film.
  expect(JSON.stringify(plan?.planSteps)).toContain('"lines":[]')
  expect(plan?.brief).toMatch(/^Of your rules, I cannot promise “Say that we ship free”\./)

  await save('Stone teapot', '')
  // The rules still apply after the product is renamed.
  const { slug } = await shop.post('/api/products', { name: 'Blue bowl' }, shop.token)
  await save('blue bowl', 'No faces.')
  await shop.post(`/api/products/${slug}`, { name: 'Sea bowl' }, shop.token, 'PATCH')
  const { rules } = readAs(RulesSchema, await (await shop.get('/api/rules', shop.token)).json())
  expect(rules.map(({ product, updatedBy }) => [product, updatedBy])).toEqual([
    [null, 'Mara Lind'],
    ['Hearth candle', 'Mara Lind'],
    ['Sea bowl', 'Mara Lind'],
  ])
})
