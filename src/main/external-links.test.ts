import { expect, test, vi } from 'vitest'
import { OPEN_EXTERNAL_REFUSED, openExternal } from './external-links.ts'
import type { Log } from './log.ts'

const log = { info() {}, warn: vi.fn<Log['warn']>(), error() {} }

test.each([
  ['file:///etc/passwd', 'file'],
  ['plivan-media://server/api/a?key=1', 'plivan-media'],
  ['no address', 'no address'],
  [7, 'number'],
])('%s is refused and logged by its scheme alone', async (url, protocol) => {
  const shellOpen = vi.fn<() => Promise<void>>()
  await expect(openExternal(url, { log, shellOpen })).rejects.toThrow(OPEN_EXTERNAL_REFUSED)
  expect(log.warn).toHaveBeenLastCalledWith('Refused to open external URL', { protocol })
  expect(shellOpen).not.toHaveBeenCalled()
})

test('a double press on a web address opens one page', async () => {
  vi.useFakeTimers()
  const shellOpen = vi.fn<() => Promise<void>>(async () => {})
  const press = () => openExternal('https://shop.example/a?b=c', { log, shellOpen })
  await Promise.all([press(), press()])
  expect(shellOpen.mock.calls).toEqual([['https://shop.example/a?b=c']])
  vi.advanceTimersByTime(1000)
  await press()
  expect(shellOpen).toHaveBeenCalledTimes(2)
  vi.useRealTimers()
})
