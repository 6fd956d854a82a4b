import { expect, test } from 'vitest'
import { findBrowser, programBehind } from './find-browser.mjs'

test.each([
  ['linux', { PATH: '/opt/bin' }, '/opt/bin/google-chrome'],
  ['linux', { PATH: '' }, '/snap/bin/chromium'],
  [
    'darwin',
    { HOME: '/Users/ida' },
    '/Applications/Microsoft Edge.app/Contents/MacOS/Microsoft Edge',
  ],
  ['win32', { 'PROGRAMFILES(X86)': 'C:\\P' }, 'C:\\P\\Microsoft\\Edge\\Application\\msedge.exe'],
])('%s: finds what stands at %s', (platform, env, place) => {
  expect(findBrowser(env, platform, (file) => file === place)).toBe(place)
  expect(findBrowser(env, platform, () => false)).toBeNull()
  expect(findBrowser({ ...env, CHROMIUM: '/mine' }, platform, () => true)).toBe('/mine')
})

test('Chromium serves where Linux has no other', () => {
  expect(findBrowser({ PATH: '/usr/bin' }, 'linux', () => true)).toBe('/usr/bin/google-chrome')
})

test('the program is started without the script in front of it, where both are there', () => {
  const program = '/usr/lib/chromium/chromium'
  expect(programBehind('/usr/bin/chromium', (file) => file === program)).toBe(program)
  expect(programBehind('/usr/bin/chromium', () => false)).toBe('/usr/bin/chromium')
  expect(programBehind('/opt/chromium', () => true)).toBe('/opt/chromium')
})
