import { expect, test } from 'vitest'
import { partsAt } from './routes.tsx'

const PERSON = { company: false, productAds: false }

test.each([
  ['/generate/42', PERSON, 1],
  ['/settings/billing', PERSON, 2],
  ['/settings/team', PERSON, 0],
  ['/brands', PERSON, 0],
  ['/brands', { ...PERSON, company: true }, 1],
  ['/products', PERSON, 0],
  ['/products', { ...PERSON, productAds: true }, 1],
  ['/tasks/12', PERSON, 0],
])('at the address %s, the account %o sees %i nested parts', (path, account, parts) => {
  expect(partsAt(path, account)).toHaveLength(parts)
})
