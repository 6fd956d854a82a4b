import { expect, test } from 'vitest'
import { taskPageOf } from './task-page.ts'

test.each([
  ['/generate/a%20b/more', 'a b'],
  ['/generate/new', null],
  ['/generate/new/x', null],
  ['/generate/newer', 'newer'],
  ['/generate/projects', null],
  ['/generate/p', null],
  ['/generate/p/1', null],
  ['/generate/%E0%A4%A', null],
  ['/generate', null],
  ['/library/a', null],
])('the address %s shows the chat %s', (path, id) => {
  expect(taskPageOf(path)).toBe(id)
})
