import { expect, test } from 'vitest'
import { navItems, navTarget } from './nav-items.ts'

test.each([
  ['ads', false, 'Home Generate Library Plivan Campaigns Data Retargeting'],
  ['ads', true, 'Home Generate Library Plivan Products Campaigns Data Retargeting'],
  ['enterprise', false, 'Home AI create Library Plivan Brands Campaigns Data Retargeting'],
] as const)('the rail of "%s", with product ads: %s', (platform, productAds, labels) => {
  const items = navItems(platform, productAds)
  expect(items.map(({ label }) => label).join(' ')).toBe(labels)
  expect(items.at(-1)?.soonTitle).toBe('Retargeting is coming soon')
})

test('only the rail item for chats leads to the last chat', () => {
  const targets = navItems('ads').map((item) => navTarget(item, 'a b'))
  expect(targets).toContain('/generate/a%20b')
  expect(targets).toContain('/library')
})
