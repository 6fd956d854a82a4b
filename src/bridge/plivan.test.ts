import { PLIVAN_CHANNELS, type RelayMessage } from '@plivan/contract/bridge.ts'
import { expect, test, vi } from 'vitest'
import { createPlivan } from './plivan.ts'

const app = { isPackaged: false, platform: 'linux', version: '1.0.0', serverUrl: 'http://server' }

/** Anything that a main process may send, invalid values included. */
type Sent = ReturnType<typeof JSON.parse>

/** Opens a bridge to a main process that the test controls. */
function openBridge(call = vi.fn<(...args: unknown[]) => Promise<Sent>>(async () => {})) {
  const listeners = new Map<string, (message: Sent) => void>()
  const plivan = createPlivan({ call, on: (name, listener) => listeners.set(name, listener) }, app)
  // Discards the calls of the prefetched requests.
  call.mockClear()
  const send = (channel: string, message: unknown) => listeners.get(channel)?.(message)
  return { plivan, send, call }
}

test('the first listener gets the newest thousand routes that arrived before it', () => {
  const { plivan, send } = openBridge()
  send(PLIVAN_CHANNELS.notificationOpened, 7)
  for (let n = 0; n <= 1000; n += 1) send(PLIVAN_CHANNELS.notificationOpened, `/${n}`)
  const [first, second] = [vi.fn<(message: unknown) => void>(), vi.fn<(message: unknown) => void>()]
  const remove = plivan.notifications.onOpen(first)
  plivan.notifications.onOpen(second)

  expect(first).toHaveBeenCalledTimes(1000)
  expect(first.mock.calls[0]).toEqual(['/1'])
  expect(first.mock.lastCall).toEqual(['/1000'])
  expect(second).not.toHaveBeenCalled()

  remove()
  send(PLIVAN_CHANNELS.notificationOpened, '/later')
  expect(first).toHaveBeenCalledTimes(1000)
  expect(second.mock.calls).toEqual([['/later']])
})

test('a listener added while a message is delivered gets only the next one', () => {
  const { plivan, send } = openBridge()
  const late = vi.fn<(message: unknown) => void>()
  plivan.notifications.onOpen(() => plivan.notifications.onOpen(late))
  send(PLIVAN_CHANNELS.notificationOpened, '/a')
  expect(late).not.toHaveBeenCalled()
  send(PLIVAN_CHANNELS.notificationOpened, '/b')
  expect(late).toHaveBeenCalledOnce()
})

test('each stream gets its own messages until it is closed', () => {
  const { plivan, send, call } = openBridge()
  const [one, two] = [vi.fn<(message: unknown) => void>(), vi.fn<(message: unknown) => void>()]
  const close = plivan.activity.subscribe(0, one)
  plivan.activity.subscribe(5, two)
  const [firstId, secondId] = call.mock.calls.map((args) => args[1])
  const message: RelayMessage = { kind: 'open' }

  send(PLIVAN_CHANNELS.activityEvent, { subscriptionId: secondId, message })
  send(PLIVAN_CHANNELS.activityEvent, null)
  expect(one).not.toHaveBeenCalled()
  expect(two).toHaveBeenCalledExactlyOnceWith(message)

  close()
  send(PLIVAN_CHANNELS.activityEvent, { subscriptionId: firstId, message })
  expect(one).not.toHaveBeenCalled()
  expect(call).toHaveBeenLastCalledWith(PLIVAN_CHANNELS.activityUnsubscribe, firstId)
})

test('a refused stream closes for good, unless the page has left it', async () => {
  const { plivan } = openBridge(vi.fn<() => Promise<Sent>>().mockRejectedValue(new Error('No')))
  const [open, left] = [vi.fn<(message: unknown) => void>(), vi.fn<(message: unknown) => void>()]
  plivan.activity.subscribe(0, open)
  plivan.activity.subscribe(0, left)()
  await expect.poll(() => open).toHaveBeenCalled()
  expect(open.mock.calls).toEqual([[{ kind: 'closed', reason: 'No', retryInMs: null }]])
  expect(left).not.toHaveBeenCalled()
})

test('a download is cancelled by the id that it was started with', async () => {
  const { plivan, call } = openBridge()
  const leaving = new AbortController()
  const saving = plivan.download('/api/a', 'a.zip', undefined, leaving.signal)
  leaving.abort()
  const [[, ...asked] = []] = call.mock.calls
  expect(call).toHaveBeenLastCalledWith(PLIVAN_CHANNELS.downloadCancel, asked.at(-1))
  await saving
  const late = plivan.download('/api/a', 'a.zip', undefined, leaving.signal)
  await expect(late).rejects.toThrow('aborted')
  expect(call).toHaveBeenCalledTimes(2)
})
