import type { PlivanResponse } from '@plivan/contract/bridge.ts'
import type { SignUpRouting } from '@plivan/contract/records/account.ts'
import { beforeEach, expect, test } from 'vitest'
import { createStore } from 'zustand'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { sessionOf } from '../../testing/records.ts'
import { answer, installServer, refusal } from '../../testing/stand-in-bridge.ts'
import { AUTH_COPY } from '../auth-copy.ts'
import type { SignInStep, Who } from './steps.ts'
import { NO_ANSWERS, type WhoState } from './who-state.ts'
import { createWhoSteps } from './who-steps.ts'

const COMPANY = { name: 'Fern', domain: 'fern.example', existing: false, member: false }
const routingOf = (more: Partial<SignUpRouting> = {}): SignUpRouting => ({
  kind: 'company',
  suggested: 'company',
  email: 'ada@fern.example',
  workEmail: null,
  company: COMPANY,
  ...more,
})

/** The company steps at "you", with a server that gives the specified answers. */
function branchOf(answers: Record<string, PlivanResponse>, state: Partial<WhoState> = {}) {
  const requests: string[] = []
  installServer((request) => {
    requests.push(request)
    return answers[request] ?? refusal(503, 'UPSTREAM_UNAVAILABLE')
  })
  const host: { step: SignInStep; who: Who | null } = { step: 'you', who: null }
  const store = createStore<WhoState>(() => ({ ...NO_ANSWERS, ...state }))
  const steps = createWhoSteps(store, {
    getState: () => host,
    setWho: (who) => void (host.who = who),
    goToStep: (step) => void (host.step = step),
    saveAnswers: async () => {},
  })
  return { host, steps, requests, state: store.getState }
}

beforeEach(() => usePlivan.setState({ session: sessionOf('ada'), sessionStatus: 'signed-in' }))

test('the server’s suggestion is preselected unless the person has chosen', async () => {
  const answers = { 'GET /api/account/sign-up': answer(routingOf()) }
  const fresh = branchOf(answers)
  await fresh.steps.readRouting()
  expect(fresh.host.who).toBe('company')

  const chosen = branchOf(answers)
  chosen.steps.chooseWho('me')
  await chosen.steps.readRouting()
  expect(chosen.host.who).toBe('me')
})

test('a member of a company continues with that company, whatever was chosen', async () => {
  const member = routingOf({ company: { ...COMPANY, existing: true, member: true } })
  const { steps, host } = branchOf({ 'GET /api/account/sign-up': answer(member) })
  steps.chooseWho('me')
  await steps.readRouting()
  expect(host).toEqual({ step: 'companyDone', who: 'company' })
})

test('a work address that was proven before needs no code', async () => {
  const routing = routingOf({ kind: 'personal', workEmail: 'ada@fern.example' })
  const { steps, host, requests } = branchOf({}, { routing, workEmail: 'Ada@Fern.example ' })
  steps.chooseWho('company')
  await steps.submitWho()
  expect(host.step).toBe('company')
  expect(requests).toEqual([])
})

test('the step asks for another address if the account’s own is not a work address', async () => {
  const { steps, host, state } = branchOf(
    {
      'POST /api/account/work-email/start': refusal(400, 'ROLE_MAILBOX', 'Several people read it.'),
    },
    { routing: routingOf({ company: null }) },
  )
  steps.chooseWho('company')
  await steps.submitWho()
  expect(host.step).toBe('you')
  expect(state()).toMatchObject({
    ownAddressRefused: true,
    error: 'Several people read it.',
    workEmailFocus: 1,
    busy: false,
  })
})

const gone = refusal(409, 'NO_COMPANY_FOR_DOMAIN', 'Nobody is there')
const taken = answer(
  { error: { code: 'COMPANY_EXISTS', message: 'Taken', details: { companyName: 'Fern Ltd' } } },
  409,
)

test('a company that a colleague has just set up can be joined, even if the server fails', async () => {
  const { steps, host, state } = branchOf(
    { 'POST /api/account/company': taken },
    { routing: routingOf(), companyName: 'Fern' },
  )
  await steps.submitCompany()
  expect(host.step).toBe('join')
  expect(state().routing?.company).toMatchObject({ name: 'Fern Ltd', existing: true })
  expect(state()).toMatchObject({ busy: false, error: null })
})

test('a company that no longer exists can be set up again, and the step says why', async () => {
  const { steps, host, state } = branchOf(
    { 'POST /api/account/company/join': gone },
    { routing: routingOf({ company: { ...COMPANY, existing: true } }) },
  )
  await steps.submitJoin()
  expect(host.step).toBe('company')
  expect(state().error).toBe(AUTH_COPY.who.refused.NO_COMPANY_FOR_DOMAIN)
})

test('a company whose first answer was lost is opened as a company', async () => {
  const member = routingOf({ company: { ...COMPANY, existing: true, member: true } })
  const { steps, host } = branchOf(
    {
      'POST /api/account/company': taken,
      'GET /api/account/sign-up': answer(member),
      'GET /api/session': answer(sessionOf('ada', { platform: 'enterprise' })),
    },
    { routing: routingOf(), companyName: 'Fern' },
  )
  await steps.submitCompany()
  expect(host.step).toBe('companyDone')
  expect(usePlivan.getState().session?.platform).toBe('enterprise')
})
