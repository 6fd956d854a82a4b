import { expect, test } from 'vitest'
import { PROXY_PATH_REFUSED, resolveProxyUrl } from './proxy-url.ts'

test.each([
  ['https://s.example', '/api/tickets?a=%2F', 'https://s.example/api/tickets?a=%2F'],
  ['https://s.example/base/', '/api/tickets', 'https://s.example/base/api/tickets'],
  ['https://s.example', '/api/../auth/logout', 'https://s.example/auth/logout'],
  ['https://s.example', '/api/state/org/a%2Fb..c', 'https://s.example/api/state/org/a%2Fb..c'],
])('%s with %s is %s', (server, path, url) => {
  expect(resolveProxyUrl(server, path).href).toBe(url)
})

test.each([
  ['https://s.example', '/api/../secret'],
  ['https://s.example', '/api/%2e%2e/secret'],
  ['https://s.example', '/api/..%2fsecret'],
  ['https://s.example', '/api\\..\\secret'],
  ['https://s.example/base', '/../api/tickets'],
  ['https://s.example', '//evil.example/api/tickets'],
  ['https://s.example', '.evil.example/api/tickets'],
  ['https://s.example', '@evil.example/api/tickets'],
  ['https://s.example', 'https://evil.example/api/tickets'],
  ['https://s.example', '/api/a\tb'],
  ['https://s.example', '/api'],
  ['https://s.example', 7],
])('%s with %s is refused', (server, path) => {
  expect(() => resolveProxyUrl(server, path)).toThrow(PROXY_PATH_REFUSED)
})
