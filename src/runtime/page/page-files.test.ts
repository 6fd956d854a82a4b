import { expect, test } from 'vitest'
import { pagePath } from './page-files.ts'

test.each([
  ['/', '/index.html'],
  ['/?fresh=1', '/index.html'],
  ['/assets/main%20part.js?v=2', '/assets/main part.js'],
  ['/../../etc/passwd', '/etc/passwd'],
  ['/assets/%2e%2e/%2e%2e/%2e%2e/etc/passwd', '/etc/passwd'],
  ['/assets/..%2f..%2f..%2fetc/passwd', '/etc/passwd'],
  ['/%ff', null],
])('%s stays below the page: %s', (url, path) => {
  expect(pagePath(url)).toBe(path)
})
