import { expect, test } from 'vitest'
import { isMainPage } from './page-contexts.ts'
import { decideRequest } from './page-requests.ts'

const rules = {
  origin: 'http://app.localhost',
  mediaPrefix: 'media://server/',
  hosts: [{ origin: 'https://files.example', target: 'http://127.0.0.1:5000' }],
}

test.each([
  ['Document', 'main', 'http://app.localhost/?fresh#/library', { kind: 'continue' }],
  ['Document', 'main', 'http://app.localhost/~once/a1', { kind: 'continue' }],
  ['Document', 'main', 'http://app.localhost/elsewhere', { kind: 'leave' }],
  ['Document', 'main', 'http://app.localhost.example/', { kind: 'leave' }],
  ['Document', 'frame', 'https://preview.example/', { kind: 'continue' }],
  ['Image', 'main', 'media://server/api/a', { url: 'http://app.localhost/~media/api/a' }],
  ['Media', 'main', 'https://files.example/v.mp4', { url: 'http://127.0.0.1:5000/v.mp4' }],
] as const)('%s of %s: %s', (resourceType, frameId, url, decision) => {
  const request = { url, method: 'GET', headers: {} } as const
  const paused = {
    request: { ...request, initialPriority: 'High', referrerPolicy: 'origin' },
    resourceType,
    frameId,
  } as const
  expect(decideRequest(paused, 'main', rules)).toMatchObject(decision)
})

test.each([
  ['the page', { frameId: 'main', isDefault: true }, true],
  ['a frame within it', { frameId: 'frame', isDefault: true }, false],
  ['another world of its frame', { frameId: 'main', isDefault: false }, false],
  ['a page that is gone', undefined, false],
])('%s may call: %s', (_, context, allowed) => {
  expect(isMainPage(context, 'main')).toBe(allowed)
})
