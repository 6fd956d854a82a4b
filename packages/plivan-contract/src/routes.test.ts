import { expect, test } from 'vitest'
import { API_TEMPLATES, apiTemplate, fillTemplate, findRoute } from './routes.ts'

test.each([
  ['GET', '/api/flows/results?range=last_7d', '/api/flows/results', undefined, false],
  ['PATCH', '/api/flows/f1', '/api/flows/:id', undefined, true],
  ['get', '/api/meta/insights', '/api/meta/insights', 120_000, false],
  ['POST', '/api/meta/ads', '/api/meta/ads', 180_000, true],
  ['DELETE', '/api/meta/ads', '/api/meta/ads', 60_000, true],
  ['POST', '/api/meta/check', '/api/meta/check', 120_000, false],
  ['POST', '/api/meta/login/select', '/api/meta/login/select', 120_000, true],
  ['POST', '/api/brand/logo-options', '/api/brand/logo-options', 660_000, true],
])('%s %s is served by %s', (method, path, template, serverWaitMs, write) => {
  const route = findRoute(method, path)
  expect(route).toMatchObject({ template, write })
  expect(route?.serverWaitMs).toBe(serverWaitMs)
})

test.each([
  ['GET', '/api/meta/insights/extra'],
  ['PUT', '/api/meta/insights'],
  ['GET', '/api/tickets/'],
])('%s %s is not a route', (method, path) => {
  expect(findRoute(method, path)).toBeUndefined()
})

test('a value never adds a segment to its path', () => {
  expect(fillTemplate('/api/state/:scope/:key', { scope: 'org', key: 'a/b c?' })).toBe(
    '/api/state/org/a%2Fb%20c%3F',
  )
})

test.each([
  ['https://shop.example/api/billing?x=1#y', '/api/billing'],
  ['/API/Brands/7', '/api/brands/:id'],
  ['/api/flows/results', '/api/flows/results'],
  ['/api/brands/7/extra', '/api/brands/*'],
  ['/api/library/assets/a1/versions/2/use', '/api/library/*'],
  ['/api/products/blue-mug', '/api/products/*'],
  ['/api/unheard/7', '/api/*'],
  ['/elsewhere', '*'],
  ['api/billing', '*'],
  ['', '*'],
])('%s is reported as %s', (address, template) => {
  expect(apiTemplate(address)).toBe(template)
})

test('failure reports list every named route once', () => {
  expect(API_TEMPLATES).toHaveLength(163)
})
