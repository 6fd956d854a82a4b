import { expect, test } from 'vitest'
import { logLine } from './log.ts'

test('a line ends with its fields, or with its message when there are none', () => {
  expect(logLine('Saved', { path: '/a b', size: 2 })).toBe(
    '[plivan] Saved {"path":"/a b","size":2}\n',
  )
  expect(logLine('Saved', {})).toBe('[plivan] Saved\n')
})
