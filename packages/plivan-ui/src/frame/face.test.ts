import { expect, test } from 'vitest'
import { chatPageName, faceOf, pathHidden, platformOf, settingsSectionShown } from './face.ts'
import { activeNavKey } from './nav-key.ts'

test('a session without a platform shows the smaller face, and still has no platform', () => {
  expect(platformOf({})).toBeNull()
  expect(faceOf({})).toBe('ads')
  expect(chatPageName(faceOf(null))).toBe('Generate')
  expect(chatPageName('enterprise')).toBe('AI create')
})

test.each([
  ['/brands', true],
  ['/retargeting/rt-back?tab=steps', true],
  ['/brandsmith', false],
  ['/library/brands', false],
])('%s belongs to the company alone: %s', (path, companyOnly) => {
  expect(pathHidden(path, 'ads')).toBe(companyOnly)
  expect(pathHidden(path, null)).toBe(companyOnly)
  expect(pathHidden(path, 'enterprise')).toBe(false)
})

test('only a company has a team and rules in its settings', () => {
  const sections = ['account', 'team', 'rules']
  const shown = (platform: 'ads' | 'enterprise') =>
    sections.filter((id) => settingsSectionShown(id, platform))
  expect(shown('ads')).toEqual(['account'])
  expect(shown('enterprise')).toEqual(sections)
})

test.each([
  ['/', 'home'],
  ['/home/wall', 'home'],
  ['/tickets/7', 'tasks'],
  ['/library/review?x=/data', 'library'],
  ['/rules', 'settings'],
  ['/calendar', null],
  ['/constructor', null],
])('%s lights %s', (path, key) => {
  expect(activeNavKey(path)).toBe(key)
})
