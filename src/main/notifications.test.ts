import { expect, test, vi } from 'vitest'
import type { Notice } from '../runtime/runtime.ts'
import type { Log } from './log.ts'
import { createNotifications, NOTIFICATION_INVALID, parseNotification } from './notifications.ts'

const videos = { title: 'Videos ready', body: '', route: '/library', tag: 'videos' }

test.each([
  [{ ...videos, title: '  ' }],
  [{ ...videos, body: undefined }],
  [{ ...videos, route: 'library' }],
  [{ ...videos, route: '//evil.example' }],
  [null],
])('%j is refused', (input) => {
  expect(parseNotification(input)).toBeNull()
})

/** Mock notices that report a close immediately, as the operating system does. */
function openNotifications(focusWindow = async () => {}) {
  const shown: { tell(event: string): void }[] = []
  const opened = vi.fn<(route: string) => void>()
  const create = (): Notice => {
    const listeners = new Map<string, () => void>()
    const tell = (event: string) => listeners.get(event)?.()
    shown.push({ tell })
    return {
      show() {},
      close: () => tell('close'),
      on: (event, listener) => void listeners.set(event, listener),
    }
  }
  const log = { info() {}, warn: vi.fn<Log['warn']>(), error() {} }
  return { shown, opened, log, ...createNotifications({ focusWindow, opened, create, log }) }
}

test('a notice replaces the one of its tag, and untagged ones stay', async () => {
  const { show, liveCount, shown, closeAll } = openNotifications()
  await show(videos)
  await show(videos)
  expect(liveCount()).toBe(1)
  await show({ ...videos, tag: undefined })
  await show({ ...videos, tag: undefined })
  expect(liveCount()).toBe(3)
  shown[1]?.tell('close')
  expect(liveCount()).toBe(2)
  await expect(show({})).rejects.toThrow(NOTIFICATION_INVALID)
  closeAll()
  expect(liveCount()).toBe(0)
})

test('a click opens the route once the window is in front, or could not be brought there', async () => {
  let arrive = () => {}
  const { show, shown, opened } = openNotifications(() => new Promise((done) => (arrive = done)))
  await show(videos)
  shown[0]?.tell('click')
  expect(opened).not.toHaveBeenCalled()
  arrive()
  await expect.poll(() => opened).toHaveBeenCalledWith('/library')

  const failing = openNotifications(() => Promise.reject(new Error('gone')))
  await failing.show(videos)
  failing.shown[0]?.tell('click')
  await expect.poll(() => failing.opened).toHaveBeenCalledWith('/library')
  expect(failing.log.warn).toHaveBeenCalledWith('Could not bring the window forward', {
    error: 'gone',
  })
})
