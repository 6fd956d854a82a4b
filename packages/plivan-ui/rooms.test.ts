import { expect, test } from 'vitest'
import { refusalOf } from './rooms.mjs'

test.each([
  ['core/api/api.ts', 'lib/words.ts', true],
  ['core/api/api.ts', 'frame/face.ts', false],
  ['frame/face.ts', 'brand-new/entry/state.ts', false],
  ['brand-new/page.tsx', 'frame/face.ts', true],
  ['brand-new/page.tsx', 'library/entry/state.ts', true],
  ['brand-new/page.tsx', 'library/feed/state.ts', false],
  ['brand-new/page.tsx', 'shell/routes.tsx', false],
  ['shell/pages.ts', 'library/library-page.tsx', true],
  ['tasks/thread/bubble.tsx', 'tasks/model/steps.ts', true],
  ['tasks/model/steps.ts', 'tasks/thread/bubble.tsx', false],
  ['tasks/tasks-page.tsx', 'tasks/thread/bubble.tsx', true],
  ['lib/words.test.ts', 'testing/records.ts', true],
])('%s may import %s: %s', (file, imported, allowed) => {
  expect(refusalOf(file, imported) === null).toBe(allowed)
})
