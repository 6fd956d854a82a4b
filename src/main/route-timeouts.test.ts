import { expect, test } from 'vitest'
import { routeTimeout } from './route-timeouts.ts'

test.each([
  ['GET', '/api/meta/insights?days=7', 135_000, false],
  ['GET', '/api/meta/insights/extra', 30_000, false],
  ['POST', '/api/meta/ads', 195_000, true],
  ['delete', '/api/meta/ads', 75_000, true],
  ['POST', '/api/meta/ads/123/copy', 75_000, true],
  ['POST', '/api/creative/scripts', 135_000, false],
  ['POST', '/api/brand/logo-options', 675_000, true],
  ['POST', '/api/unheard', 30_000, true],
  ['HEAD', '/api/unheard', 30_000, false],
])('%s %s may take %i ms', (method, path, timeoutMs, write) => {
  expect(routeTimeout(method, path)).toEqual({ timeoutMs, write })
})
