import { expect, test } from 'vitest'
import { FEATURE_LATER } from '../../core/feature-later.ts'
import { cardOf } from '../../testing/records.ts'
import { buildSearchIndex, searchSections } from './search-index.ts'
import { staticSearchEntries } from './static-entries.ts'

const NOW = Date.parse('2026-03-02T12:00:00Z')
const ARCHIVED = { archivedAt: '2026-03-01T12:00:00Z' }
const EMPTY = { tickets: [], archived: [], platform: 'ads', adSetRoute: null, now: NOW } as const

type Searched = Parameters<typeof buildSearchIndex>[0]

const found = (query: string, more: Partial<Searched> = {}) =>
  searchSections(buildSearchIndex({ ...EMPTY, ...more }), query).map(({ name, items }) => [
    name,
    ...items.map(({ title }) => title),
  ])

test.each([
  [
    'ads',
    ['Home', 'Creative plivan', 'Generate', 'Projects', 'Library', 'Campaigns', 'Data', 'Settings'],
  ],
  [
    'enterprise',
    [
      'Home',
      'Creative plivan',
      'AI create',
      'Projects',
      'Library',
      'Brands',
      'Campaigns',
      'Retargeting',
      'Data',
      'Settings',
    ],
  ],
] as const)('the search on the platform "%s" finds the pages that it has', (platform, pages) => {
  const found = staticSearchEntries(platform).filter(({ group }) => group === 'Pages')
  expect(found.map(({ title }) => title)).toEqual(pages)
})

test('no action leads to an area that is not open yet', () => {
  const ways = (retargeting: boolean) =>
    staticSearchEntries('enterprise', { ...FEATURE_LATER, retargeting }).map(({ route }) => route)
  expect(ways(false)).not.toContain('/retargeting/form')
  expect(ways(true)).toContain('/retargeting/form')
})

test('an empty query suggests five actions and four pages', () => {
  expect(found('  ')).toEqual([
    [
      'Suggested',
      'Create a video creative',
      'Make product images',
      'Upload a creative to a campaign',
      'Create a campaign automatically',
      'Start a chat',
    ],
    ['Go to', 'Home', 'Creative plivan', 'Generate', 'Projects'],
  ])
})

const CHATS = {
  tickets: [
    cardOf('a', { number: 12, title: 'Summer mug', updatedAt: '2026-03-01T09:00:00Z' }),
    cardOf('b', { number: 120, title: 'Lamp', updatedAt: '2026-03-02T09:00:00Z' }),
  ],
  archived: [
    cardOf('c', { number: 127, title: 'Old lamp', ...ARCHIVED }),
    cardOf('d', { number: 128, title: 'A job', parentRemoteId: 'r', ...ARCHIVED }),
  ],
}

test.each([
  ['ad make', [['Actions', 'Create a video creative']]],
  ['make ad', []],
  [' #12 ', [['Generate', 'Lamp', 'Summer mug', 'Old lamp']]],
  ['SUMMER', [['Generate', 'Summer mug']]],
  ['archived yesterday', [['Generate', 'Old lamp']]],
  ['ad set', []],
])('"%s" finds %j', (query, sections) => {
  expect(found(query, CHATS)).toEqual(sections)
})

test('a creative can be published once there is an ad set', () => {
  const [section] = searchSections(buildSearchIndex({ ...EMPTY, adSetRoute: '/ad-set' }), 'ad set')
  expect(section?.items).toMatchObject([{ route: '/ad-set' }])
})

test.each([
  ['the archive is newer', 4, 5, true],
  ['both are as new', 5, 5, undefined],
])('a chat in both lists is found once: %s', (_which, board, archive, archived) => {
  const index = buildSearchIndex({
    ...EMPTY,
    tickets: [cardOf('a', { revision: board })],
    archived: [cardOf('a', { revision: archive, ...ARCHIVED })],
  })
  const chats = index.filter(({ group }) => group === 'Generate')
  expect(chats.map((chat) => chat.archived)).toEqual([archived])
})
