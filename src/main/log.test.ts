import { expect, test, vi } from 'vitest'
import { log, logLine } from './log.ts'

test('a line ends with its fields, or with its message when there are none', () => {
  expect(logLine('Saved', { path: '/a b', size: 2 })).toBe(
    '[plivan] Saved {"path":"/a b","size":2}\n',
  )
  expect(logLine('Saved', {})).toBe('[plivan] Saved\n')
})

test('a log reader that goes away causes no error', () => {
  vi.spyOn(process.stdout, 'write').mockReturnValue(true)
  log.info('Saved')
  expect(() => process.stdout.emit('error', new Error('EPIPE'))).not.toThrow()
})
