import { expect, test } from 'vitest'
import { deepLinkOf } from './deep-link.ts'

test.each([
  ['/library', null],
  ['/library/approve///', { kind: 'approve' }],
  ['/library/pending', { kind: 'pending' }],
  ['/library/review/', { kind: 'review' }],
  ['/library/review/abc%2Fdef', { kind: 'review', variantId: 'abc/def' }],
  ['/library/review/%E0%A4%A', { kind: 'review' }],
  ['/library/text/a1', { kind: 'text', assetId: 'a1' }],
  ['/library/text/', null],
  ['/library/text/%E0%A4%A', null],
  ['/library/reviews', null],
])('%s opens %j', (pathname, link) => {
  expect(deepLinkOf(pathname)).toEqual(link)
})
