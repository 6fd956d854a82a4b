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
])('%s: finds the browser at %s', (platform, env, place) => {
  expect(findBrowser(env, platform, (file) => file === place)).toBe(place)
  expect(findBrowser(env, platform, () => false)).toBeNull()
  expect(findBrowser({ ...env, CHROMIUM: '/mine' }, platform, () => true)).toBe('/mine')
})

test('Chromium is used only where Linux has no other browser', () => {
  expect(findBrowser({ PATH: '/usr/bin' }, 'linux', () => true)).toBe('/usr/bin/google-chrome')
})

test('Chromium itself is started instead of its wrapper script, where both exist', () => {
  const program = '/usr/lib/chromium/chromium'
  expect(programBehind('/usr/bin/chromium', (file) => file === program)).toBe(program)
  expect(programBehind('/usr/bin/chromium', () => false)).toBe('/usr/bin/chromium')
  expect(programBehind('/opt/chromium', () => true)).toBe('/opt/chromium')
})
