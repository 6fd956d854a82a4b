import { expect, test } from 'vitest'
import { refusalOf } from './page-server.ts'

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
  expect(refusalOf({ url, headers: { host, cookie: sent } }, 'app.localhost', cookie)).toBe(refusal)
})
