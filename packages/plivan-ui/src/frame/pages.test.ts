import { expect, test } from 'vitest'
import { activeNavKey, pathHidden, staysOnPage } from './pages.ts'

test.each([
  ['/brands', true],
  ['/retargeting/rt-back?tab=steps', true],
  ['/brandsmith', false],
  ['/library/brands', false],
])('only companies have the area of %s: %s', (path, companyOnly) => {
  expect(pathHidden(path, 'ads')).toBe(companyOnly)
  expect(pathHidden(path, null)).toBe(companyOnly)
  expect(pathHidden(path, 'enterprise')).toBe(false)
})

test.each([
  ['/', 'home'],
  ['/home/wall', 'home'],
  ['/tickets/7', 'tasks'],
  ['/library/review?x=/data', 'library'],
  ['/rules', 'settings'],
  ['/calendar', null],
  ['/constructor', null],
])('the address %s lights up the rail item %s', (path, key) => {
  expect(activeNavKey(path)).toBe(key)
})

test.each([
  ['/library', '/library/review/v1', true],
  ['/library/review/v1', '/library/text/a1', true],
  ['/library/review/v1', '/library/pending', true],
  ['/library', '/library/pending', false],
  ['/generate/a', '/generate/b', false],
  ['/data', '/library/review/v1', false],
  ['/no/such/page', '/library/review', false],
])('a move from %s to %s stays on the same page: %s', (from, to, stays) => {
  expect(staysOnPage(from, to)).toBe(stays)
})
