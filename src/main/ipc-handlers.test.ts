import {
  PLIVAN_CHANNELS as CHANNELS,
  type EmailSignInAnswer,
  type PlivanSessionState,
} from '@plivan/contract/bridge.ts'
import { expect, test, vi } from 'vitest'
import type { AnswerCall } from '../runtime/runtime.ts'
import {
  ACTIVITY_ID_REQUIRED,
  EMAIL_INPUT_INVALID,
  IPC_REFUSED,
  type IpcDeps,
  registerIpcHandlers,
} from './ipc-handlers.ts'
import { memoryLog } from './testing/stand-ins.ts'

type EmailSignIn = IpcDeps['emailSignIn']
type Relay = IpcDeps['relay']

const state: PlivanSessionState = {
  status: 'signed-out',
  signedIn: false,
  persistent: true,
  error: null,
}
const refused: EmailSignInAnswer<never> = {
  ok: false,
  error: { code: 'VALIDATION', status: 400, message: 'No', details: {} },
}
const answer = { status: 200, headers: {}, body: null }

function register() {
  const handlers = new Map<string, AnswerCall>()
  const { log, lines } = memoryLog()
  const start = vi.fn<EmailSignIn['start']>(async () => refused)
  const login = vi.fn<EmailSignIn['login']>(async () => refused)
  const subscribe = vi.fn<Relay['subscribe']>((_, id) => id ?? '')
  const unsubscribe = vi.fn<Relay['unsubscribe']>()

  registerIpcHandlers({
    handle: (channel, handler) => void handlers.set(channel, handler),
    flow: {
      signIn: async () => state,
      cancel: async () => {},
      signOut: async () => {},
      status: () => state,
    },
    emailSignIn: {
      start,
      login,
      status: async () => refused,
      complete: async () => refused,
      cancel: () => {},
    },
    proxy: {
      request: async () => answer,
      upload: async () => answer,
      addWrite: () => {},
      finishWrites: async () => {},
    },
    relay: { subscribe, unsubscribe },
    downloads: {
      download: async () => ({ canceled: true, path: null }),
      cancel: () => {},
      fetchBytes: async () => Buffer.alloc(0),
    },
    folders: { choose: async () => null, create: async () => '/new', write: async () => {} },
    notifications: { show: async () => {} },
    openExternal: async () => {},
    isMainWindow: ({ isMainPage }) => isMainPage,
    log,
  })
  const call = async (channel: string, args: unknown[], isMainPage = true) =>
    handlers.get(channel)?.({ isMainPage }, args)
  return { handlers, call, lines, start, login, subscribe, unsubscribe }
}

test('only the main window is served, on every channel', async () => {
  const { handlers, call, lines } = register()
  expect(handlers.size).toBe(21)
  for (const channel of handlers.keys()) {
    await expect(call(channel, [], false)).rejects.toThrow(IPC_REFUSED)
  }
  expect(lines).toEqual([])
})

test.each([
  [CHANNELS.authEmailStart, [], EMAIL_INPUT_INVALID],
  [CHANNELS.authEmailStart, [{ email: '  ' }], EMAIL_INPUT_INVALID],
  [CHANNELS.authEmailLogin, [{ email: 'a@b.example', password: 7 }], EMAIL_INPUT_INVALID],
  [CHANNELS.activitySubscribe, ['', 3], ACTIVITY_ID_REQUIRED],
])('%s with %j fails and is logged', async (channel, args, message) => {
  const { call, lines } = register()
  await expect(call(channel, args)).rejects.toThrow(message)
  expect(lines).toEqual([`IPC call failed${JSON.stringify({ channel, error: message })}`])
})

test('a password keeps its spaces, both when it is chosen and when it is used', async () => {
  const { call, start, login } = register()
  const input = { email: ' a@b.example ', password: ' secret ' }
  await call(CHANNELS.authEmailStart, [input])
  await call(CHANNELS.authEmailLogin, [input])
  await call(CHANNELS.authEmailLogin, [{ ...input, password: '' }])
  const email = 'a@b.example'
  expect(start).toHaveBeenCalledWith({ email, name: null, password: ' secret ' })
  expect(login.mock.calls).toEqual([[{ email, password: ' secret ' }], [{ email, password: '' }]])
})

test('a stream starts at 0 unless its cursor is a number, and ends by its id alone', async () => {
  const { call, subscribe, unsubscribe } = register()
  expect(await call(CHANNELS.activitySubscribe, ['sub-1', '12'])).toBe('sub-1')
  await call(CHANNELS.activitySubscribe, ['sub-2', 12])
  expect(subscribe.mock.calls).toEqual([
    [0, 'sub-1'],
    [12, 'sub-2'],
  ])
  await call(CHANNELS.activityUnsubscribe, [7])
  expect(unsubscribe).not.toHaveBeenCalled()
})
