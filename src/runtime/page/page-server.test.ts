import { expect, test } from 'vitest'
import { isHarmless, refusalOf } from './page-server.ts'

const cookie = { name: 'window', value: 'secret' }

test.each([
  ['the page itself', 'app.localhost', '/', undefined, null],
  ['another name for the port', 'evil.example', '/', undefined, 421],
  ['media without the cookie', 'app.localhost', '/~media/api/a', undefined, 403],
  [
    'media with a cookie that only begins alike',
    'app.localhost',
    '/~media/api/a',
    'window=secrets',
    403,
  ],
  ['media for the window', 'app.localhost', '/~media/api/a', 'a=b; window=secret', null],
])('%s', (_, host, url, sent, refusal) => {
  const headers = { host, cookie: sent, 'sec-fetch-dest': 'image' }
  expect(refusalOf({ url, headers }, 'app.localhost', cookie)).toBe(refusal)
})

test.each([
  [200, 'image/svg+xml', true],
  [206, 'video/mp4', true],
  [200, 'application/octet-stream', true],
  [200, 'text/javascript', false],
  [200, 'text/html; charset=utf-8', false],
  [200, undefined, false],
  [403, 'text/plain', true],
])('a file that comes with %i as %s may be kept: %s', (status, type, kept) => {
  expect(isHarmless({ status, headers: type ? { 'content-type': type } : {} })).toBe(kept)
})

test.each(['script', 'style', 'iframe', 'document', 'worker', 'empty'])(
  'media are not served as %s',
  (use) => {
    const headers = { host: 'app.localhost', cookie: 'window=secret', 'sec-fetch-dest': use }
    expect(refusalOf({ url: '/~media/api/a', headers }, 'app.localhost', cookie)).toBe(403)
  },
)
