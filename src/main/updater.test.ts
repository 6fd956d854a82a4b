import { expect, test, vi } from 'vitest'
import type { MessageBox } from '../runtime/runtime.ts'
import { memoryLog } from './testing/stand-ins.ts'
import {
  createUpdater,
  ENV_UPDATE_FEED_URL,
  type UpdateEngine,
  type UpdateReport,
} from './updater.ts'

function setUp({ packaged = true, feed = ' ' } = {}) {
  let report: (report: UpdateReport) => void = () => {}
  const engine = {
    prepare: vi.fn<UpdateEngine['prepare']>((_, listen) => void (report = listen)),
    check: vi.fn<UpdateEngine['check']>(async () => {}),
    quitAndInstall: vi.fn<() => void>(),
  }
  const showMessageBox = vi.fn<(box: MessageBox) => Promise<number>>(async () => 1)
  const updater = createUpdater({
    engine,
    packaged,
    appName: 'Zorvel',
    version: '1.0',
    env: { [ENV_UPDATE_FEED_URL]: feed },
    showMessageBox,
    checkTimeoutMs: 30,
    log: memoryLog().log,
  })
  updater.start()
  const boxes = () => showMessageBox.mock.calls.map(([box]) => box.message)
  return { updater, engine, showMessageBox, boxes, report: (what: UpdateReport) => report(what) }
}

test('a release is offered once, and again only when the operator asks', async () => {
  const { updater, engine, boxes, report, showMessageBox } = setUp()
  expect(engine.prepare.mock.calls[0]?.[0]).toBeNull()
  await updater.check()
  report({ kind: 'available', version: '2.0' })
  expect(boxes()).toEqual([])
  report({ kind: 'downloaded', version: '2.0' })
  report({ kind: 'downloaded', version: '2.0' })
  report({ kind: 'error', message: 'late' })
  await updater.check()
  expect(boxes()).toEqual(['Zorvel 2.0 is ready'])
  expect(engine.check).toHaveBeenCalledOnce()
  expect(updater.state()).toEqual({ phase: 'downloaded', version: '2.0' })

  showMessageBox.mockResolvedValue(0)
  await updater.check({ manual: true })
  expect(engine.quitAndInstall).toHaveBeenCalledOnce()
  updater.stop()
})

test.each<[UpdateReport, string]>([
  [{ kind: 'available', version: '2.0' }, 'Zorvel 2.0 is available'],
  [{ kind: 'none', version: '1.0' }, "You're up to date"],
  [{ kind: 'error', message: 'No feed' }, 'Update check failed'],
])('a manual check reports %o', async (what, message) => {
  const { updater, boxes, report } = setUp()
  await Promise.all([updater.check({ manual: true }), updater.check({ manual: true })])
  report(what)
  report(what)
  expect(boxes()).toEqual([message])
  updater.stop()
})

test.each([
  ['fails without a report', async () => Promise.reject(new Error('No network'))],
  ['never answers', () => new Promise<void>(() => {})],
])('a manual check that %s still ends', async (_, check) => {
  const { updater, engine, boxes } = setUp()
  engine.check.mockImplementation(check)
  void updater.check({ manual: true })
  await expect.poll(boxes).toEqual(['Update check failed'])
  expect(updater.state().phase).toBe('error')
  updater.stop()
})

test('an unpackaged run never updates and says so', async () => {
  const { updater, engine, boxes } = setUp({ packaged: false })
  await updater.check()
  await updater.check({ manual: true })
  expect(boxes()).toEqual(['Updates are off in this build'])
  expect(engine.prepare).not.toHaveBeenCalled()
  expect(engine.check).not.toHaveBeenCalled()
})
