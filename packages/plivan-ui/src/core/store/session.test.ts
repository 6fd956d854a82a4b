import { expect, test, vi } from 'vitest'
import { deferred } from '../../testing/deferred.ts'
import { cardOf, sessionOf, snapshotOf } from '../../testing/records.ts'
import { answer, installServer, refusal, standInBridge } from '../../testing/stand-in-bridge.ts'
import { api } from '../api/api.ts'
import { onSignOut, onUserLeft } from '../sign-out.ts'
import { usePlivan } from './plivan-store.ts'

const state = usePlivan.getState

test.each([
  ['signed in', answer(sessionOf('ada')), 'signed-in', null],
  ['without a session', refusal(401, 'UNAUTHENTICATED', 'Sign in'), 'signed-out', null],
  ['refused', refusal(403, 'FORBIDDEN', 'Suspended'), 'signed-out', 'Suspended'],
  ['broken', refusal(500, 'INTERNAL', 'Oh no'), 'error', 'Could not reach the server: Oh no'],
])(
  'the state after the first request for the session: %s',
  async (_, response, sessionStatus, sessionError) => {
    installServer(() => response)
    await state().boot()
    expect(state()).toMatchObject({ sessionStatus, sessionError })
  },
)

test('a cancelled browser sign-in leaves no error behind', async () => {
  const { auth } = standInBridge(() => answer(null)).bridge
  const browser = deferred<never>()
  installServer(() => refusal(401, 'UNAUTHENTICATED'), {
    auth: { ...auth, signIn: () => browser.promise },
  })
  const signIn = state().signIn()
  await state().cancelSignIn()
  browser.reject(new Error('Closed'))
  await signIn
  expect(state()).toMatchObject({ sessionStatus: 'signed-out', sessionError: null })
})

test('the next user gets no data of the former one, not even from a late answer', async () => {
  const late = deferred<void>()
  const serveLate = async (request: string) => {
    if (request === 'GET /api/session') return answer(sessionOf('ada'))
    await late.promise
    return request.startsWith('GET /api/tickets/')
      ? answer(snapshotOf('late'))
      : answer({ tickets: [cardOf('late')], cursor: 9 })
  }
  installServer(serveLate, { upload: () => serveLate('POST /api/uploads') })
  await state().boot()
  state().upsertTicket(cardOf('kept'))
  const waiting = [
    api.uploads.file(new File([], 'mug.png')),
    state().loadTicket('late'),
    state().loadBoard({ member: 'ada' }),
  ]

  await state().signOut()
  late.resolve()
  const aborted = { reason: { name: 'AbortError' } }
  expect(await Promise.allSettled(waiting)).toMatchObject([aborted, aborted, {}])
  const { tickets, snapshots, boardFilter } = state()
  expect({ tickets, snapshots, boardFilter }).toEqual({
    tickets: {},
    snapshots: {},
    boardFilter: {},
  })
  expect(state()).toMatchObject({ boardError: null, sessionEnded: false })
})

test('unsent changes are sent before a sign-out', async () => {
  installServer(() => answer(sessionOf('ada')))
  await state().boot()
  const page = new EventTarget()
  vi.stubGlobal('window', page)
  const sender = vi.fn<() => string | undefined>(() => state().session?.user.id)
  page.addEventListener('beforeunload', sender)
  await state().signOut()
  expect(sender).toHaveReturnedWith('ada')
})

test('each change of user empties the stores once', async () => {
  let user = 'ada'
  installServer(() => answer(sessionOf(user)))
  const reset = vi.fn<() => void>()
  const failing = onSignOut(() => {
    throw new Error('A store that fails')
  })
  const stop = onSignOut(reset)
  const forget = vi.fn<() => void>()
  const stopForgetting = onUserLeft(forget)
  const log = vi.spyOn(console, 'error').mockImplementation(() => {})

  await state().boot()
  await state().refreshSession()
  expect(reset).not.toHaveBeenCalled()

  state().upsertTicket(cardOf('of-ada'))
  user = 'ben'
  await state().refreshSession()
  expect(reset).toHaveBeenCalledTimes(1)
  expect(state().sessionStatus).toBe('signed-in')
  expect(state().tickets).toEqual({})

  const walk = { questionId: 'q', answers: {}, done: ['light'] }
  state().setWalk('a', walk)
  state().endSession('desktop_main')
  expect(reset).toHaveBeenCalledTimes(2)
  expect(state()).toMatchObject({ sessionStatus: 'signed-out', sessionEnded: true })
  expect(log).toHaveBeenCalled()

  // Only the user who lost the session gets the unsent text back.
  expect(forget).toHaveBeenCalledTimes(1)
  await state().boot()
  expect(forget).toHaveBeenCalledTimes(1)
  expect(state().walks).toEqual({ a: walk })
  state().endSession('desktop_main')
  user = 'cleo'
  await state().boot()
  expect(forget).toHaveBeenCalledTimes(2)
  expect(state().walks).toEqual({})
  stopForgetting()
  stop()
  failing()
})

test('reads that were running for the former user start again for the next one', async () => {
  let user = 'ada'
  const unanswered = deferred<never>()
  installServer((request) => {
    if (request === 'GET /api/session') return answer(sessionOf(user))
    if (user === 'ada') return unanswered.promise
    return request === 'GET /api/brand'
      ? answer({ name: 'Of Ben' })
      : answer({ tickets: [cardOf('of-ben')], cursor: 9 })
  })
  const load = () => Promise.all([state().loadBoard(), state().loadBrand()])
  await state().boot()
  void load()

  user = 'ben'
  const loaded = new Promise((done) => {
    // The frame also loads at this moment, when it renders the new user.
    const stop = usePlivan.subscribe(({ session }) => {
      if (session?.user.id !== 'ben') return
      stop()
      done(load())
    })
  })
  await state().refreshSession()
  await loaded
  expect(Object.keys(state().tickets)).toEqual(['of-ben'])
  expect(state().brand?.name).toBe('Of Ben')
})
