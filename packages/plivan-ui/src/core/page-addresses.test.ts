import { expect, test } from 'vitest'
import { pageTemplate } from './analytics/page-templates.ts'
import { specRoute } from './legacy-address.ts'
import { isProjectsPath, projectIdOfPath, returnAddressOf } from './page-addresses.ts'
import { ROUTES } from './routes.ts'

test('an id in an address stays one segment', () => {
  expect(ROUTES.adSet('a/b', 'c', '#d')).toBe('/campaigns/a%2Fb/c/%23d')
})

test.each([
  ['', '/'],
  ['#home/ideas', '/home/ideas'],
  ['#data/ask?q=1', '/data/ask?q=1'],
  ['#data/other', '/data'],
  ['#marketing', '/plivan'],
  ['#marketing/nowhere/x', '/plivan'],
  ['#marketing/tasks/t1', '/generate/t1'],
  ['#marketing/campaigns/history', '/campaigns/activity'],
  ['#marketing/campaigns/g/c/a', '/campaigns/g/c/a'],
  ['#/retargeting/rt-back', '/retargeting/rt-back'],
  ['#settings/integrations', '/settings/connections'],
  ['#settings/brand', '/settings/account'],
  ['/library?kind=video', '/library?kind=video'],
  ['#elsewhere', '/'],
])('the older address %j leads to %j', (hash, path) => {
  expect(specRoute(hash)).toBe(path)
})

test.each([
  ['/library?kind=video', '/library?kind=video'],
  ['//evil.example', null],
  ['/\\evil.example', null],
  ['https://evil.example', null],
  ['/login?x=1', null],
  ['/reset-password#x', null],
])('a sign-in that came from %j returns to %j', (from, path) => {
  expect(returnAddressOf({ from, userId: 'mara' }, 'mara')?.to ?? null).toBe(path)
})

test('a user is not returned to the address of another one', () => {
  expect(returnAddressOf({ from: '/generate/7', userId: 'mara' }, 'theo')).toBeNull()
})

test.each([
  ['/generate/p/spring%20sale/x', 'spring sale', true],
  ['/generate/p/%E0%A4%A', '%E0%A4%A', true],
  ['/generate/p/', null, true],
  ['/generate/projects', null, true],
  ['/generate/plan', null, false],
])('%s opens project %j', (path, id, projects) => {
  expect([projectIdOfPath(path), isProjectsPath(path)]).toEqual([id, projects])
})

test.each([
  ['/generate/new', '/generate/new'],
  ['/generate/42?tab=x', '/generate/:id'],
  ['/library/text/42', '/library/text/:assetId'],
  ['/brands/x/y', '/brands/*'],
  ['/tasks/12', '/tasks/:id'],
  ['/start/company', '/start/company'],
  ['/no/such/page', '*'],
])('the address %s is reported as %s', (path, template) => {
  expect(pageTemplate(path)).toBe(template)
})
