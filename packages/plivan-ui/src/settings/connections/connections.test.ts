import type { Connections, MetaCheck } from '@plivan/contract/records/connections.ts'
import { expect, test } from 'vitest'
import { FEATURE_LATER } from '../../core/feature-later.ts'
import { DAY } from '../../lib/times.ts'
import { installServer, refusal } from '../../testing/stand-in-bridge.ts'
import { checkedAgo, syncedAt } from './ages.ts'
import { connectionLines, type LinesInput } from './connection-lines.ts'
import { checkHeadline, metaRowsOf, reconnectReason } from './meta-link.ts'
import { defaultChoiceOf, fetchLoginEnd, pageChoice } from './meta-login.ts'
import { metaReturnOf } from './meta-return.ts'

// In the local time zone, because the texts contain local dates.
const NOW = Date.parse('2026-03-09T12:00:00')

const lineOf = (id: string, connections: Partial<Connections>, more: Partial<LinesInput> = {}) => {
  const all: Connections = { meta: { status: 'connected', manageUrl: '' }, ...connections }
  const input = { connections: all, samples: [], admin: true, company: true, now: NOW, ...more }
  const line = connectionLines(input).find((candidate) => candidate.id === id)
  return line && [line.sub, line.state, ...(line.actions ?? []).map(({ kind }) => kind)].join(' | ')
}

test.each([
  [{ status: 'connected' }, 'not checked yet | connected | manage'],
  [
    { status: 'connected', login: { lastCheckedAt: '2026-03-09T11:48:00' } },
    'checked 12 min ago | connected | manage',
  ],
  [
    { status: 'connected', login: { missingPermissions: ['ads_management'] } },
    'not checked yet · may read ads, not change them | connected | manage',
  ],
  [
    { status: 'invalid', lastError: 'unauthorized' },
    'last check: unauthorized | refused | reconnect | manage',
  ],
  [{ status: 'unknown' }, 'Publish ads and read their numbers | askAdmin'],
])('the line for Meta with %j', (meta, words) => {
  expect(lineOf('meta', { meta: { manageUrl: '', ...meta } })).toContain(words)
})

test('email is installed on the website, and only companies have it', () => {
  const emailSms = {
    status: 'installed_no_events',
    subscribers: 12,
    emailOptIns: 9,
    smsOptIns: 3,
  } as const
  expect(lineOf('email', { emailSms }, { sendMode: 'log' })).toBe(
    '12 subscribers, 3 by SMS · records messages | builtIn | install',
  )
  expect(lineOf('email', { emailSms }, { company: false })).toBeUndefined()
  const missing = { ...emailSms, status: 'not_installed' } as const
  expect(lineOf('email', { emailSms: missing })).toMatch(/coming soon \| notConnected$/)
  expect(lineOf('bytedance', {})).toBeUndefined()
  expect(lineOf('bytedance', { videoProvider: 'bytedance' }, { admin: false })).toContain('builtIn')
})

test('a sample shop can connect a future platform once its feature is switched on', () => {
  const login = { permissions: [], domain: 'google.com' }
  const google = { id: 'google', name: 'Google', sub: 'Ads', on: false, login } as const
  const line = (more: object = {}) => lineOf('google', {}, { samples: [{ ...google, ...more }] })
  expect(line()).toBe('Ads | notConnected')
  FEATURE_LATER.connectGoogle = true
  expect(line()).toBe('Ads | notConnected | connect')
  expect(line({ on: true })).toBe('Ads | connected | manage')
  expect(line({ login: null })).toBe('Ads | notConnected')
  FEATURE_LATER.connectGoogle = false
})

test.each([
  [-5, 'just now'],
  [59 * 60 + 59, '59 min ago'],
  [23.9 * 3600, '23 h ago'],
  [24 * 3600, 'yesterday'],
  [47 * 3600, 'yesterday'],
  [96 * 3600, 'Mar 5'],
])('a check %i seconds ago was %s', (seconds, words) => {
  expect(checkedAgo(new Date(NOW - seconds * 1000).toISOString(), NOW)).toBe(words)
})

const checkOf = (...statuses: string[]): MetaCheck => ({
  ok: !statuses.includes('fail'),
  ranAt: new Date(2026, 2, 9, 9, 5).toISOString(),
  rows: statuses.map((status, at) => ({ id: `row ${at}`, status, call: '' })),
})

test.each([
  [['ok', 'ok'], 2, 'All 2 work, checked at 9:05'],
  [['ok', 'warn', 'skipped'], 3, '2 of 3 work, 1 not tried, 1 with a note · checked at 9:05'],
  [['fail', 'ok'], 3, '1 of 3 work, 1 failed, 1 not tried · checked at 9:05'],
  [['ok'], 1, 'All 1 work, checked at Mar 9, 9:05', NOW + DAY],
])('the summary of a check that found %j', (statuses, total, words, now = NOW) => {
  const { verdict, rest } = checkHeadline(checkOf(...statuses), total, now)
  expect(`${verdict}, ${rest}`).toBe(words)
})

test('the summary of a failed check says so, even if every row worked', () => {
  expect(checkHeadline({ ...checkOf('ok', 'ok'), ok: false }, 2).verdict).toBe('Something failed')
})

test.each([
  [refusal(409, 'CONFLICT'), { waits: true }],
  [refusal(503, 'UPSTREAM_UNAVAILABLE'), { waits: true }],
  [refusal(404, 'NOT_FOUND'), { refusal: { kind: 'error', reason: 'expired' } }],
  [refusal(403, 'FORBIDDEN', 'Ask an owner'), { refusal: { message: 'Ask an owner' } }],
])('the state of a login after the answer %j', async (refused, end) => {
  installServer(() => refused)
  const found = await fetchLoginEnd('attempt', new AbortController().signal)
  expect(found === 'waiting' ? { waits: true } : found).toMatchObject(end)
})

test('a shop connection without a page to manage it has no button', () => {
  const shopify = { status: 'disconnected', manageUrl: '' }
  expect(lineOf('shopify', { shopify })).toMatch(/ \| notConnected$/)
})

test.each([
  ['2026-03-09T09:05:00', '9:05'],
  ['2026-03-08T23:40:00', 'Mar 8'],
  ['2025-12-24T10:00:00', 'Dec 24, 2025'],
  ['soon', ''],
])('the time shown for a shop that was read at %s', (iso, words) => {
  expect(syncedAt(iso, NOW)).toBe(words)
})

test('a check shows its known rows first, and those of a newer server after them', () => {
  const check = checkOf('ok')
  const lines = metaRowsOf({
    ...check,
    rows: [
      { id: 'reels', status: 'warn', call: 'GET /reels' },
      { id: 'token', status: 'fail', call: '' },
    ],
  })
  expect(lines[0]).toMatchObject({ title: 'Access', state: 'fail', call: 'GET /me' })
  expect(lines[1]).toMatchObject({ title: 'Ad account', state: 'idle' })
  expect(lines.at(-1)).toMatchObject({ title: 'reels', state: 'warn' })
  const link = { status: 'connected', connectedAt: '', source: 'login', missingPermissions: [] }
  const refused = { ...check, rows: [{ id: 'token', status: 'fail', call: '' }] }
  expect(
    [
      { ...link, lastCheck: refused },
      { ...link, lastCheck: check },
    ].map(reconnectReason),
  ).toEqual(['refused', null])
})

test.each([
  ['?attempt=%20abc%20', { attempt: 'abc' }],
  ['?attempt=%20', {}],
  ['?meta=denied&attempt=abc', { refusal: { kind: 'denied', reason: '' } }],
  ['?meta=error&reason=<b>no "ads"</b>', { refusal: { kind: 'error', reason: 'bno adsb' } }],
  ['?meta=fine', {}],
])('the outcome of a login is read from %s', (search, found) => {
  expect(metaReturnOf(search)).toEqual(found)
})

test('the first asset of each kind is preselected, a Page with its Instagram account', () => {
  const asset = (id: string) => ({ id, name: id })
  const assets = {
    businesses: [asset('b')],
    adAccounts: [asset('a1'), asset('a2')],
    pages: [{ ...asset('p1'), instagramUserId: 'i1' }, asset('p2')],
    pixels: [],
  }
  const choice = { businessId: 'b', adAccountId: 'a1', pageId: 'p1', instagramUserId: 'i1' }
  expect(defaultChoiceOf(assets)).toEqual(choice)
  expect(pageChoice(assets, 'p2')).toEqual({ pageId: 'p2', instagramUserId: undefined })
})
