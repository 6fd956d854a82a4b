import { ConnectionsSchema } from '@plivan/contract/records/connections.ts'
import { expect, test } from 'vitest'
import { FEATURE_LATER } from '../../core/feature-later.ts'
import { setupRows } from './setup-rows.ts'

const NOW = Date.parse('2026-03-02T09:00:00Z')
const META = { status: 'connected', accountName: 'Fern & Ember', adAccountHint: '4821' }

const rowsOf = (answer: object, more: { admin?: boolean; platform?: 'ads' | 'enterprise' } = {}) =>
  setupRows({
    connections: ConnectionsSchema.parse({ meta: META, ...answer }),
    admin: true,
    platform: 'ads',
    now: NOW,
    ...more,
  })
const idsOf = (...input: Parameters<typeof rowsOf>) => rowsOf(...input).map(({ id }) => id)
const rowOf = (id: string, ...input: Parameters<typeof rowsOf>) =>
  rowsOf(...input).find((row) => row.id === id)

test('each platform lists the connections that it can use', () => {
  expect(idsOf({})).toEqual(['meta', 'shopify'])
  expect(idsOf({ videoProvider: 'bytedance' }, { platform: 'enterprise' })).toEqual([
    'meta',
    'shopify',
    'bytedance',
  ])
})

test('a connection names its account and its last synchronisation', () => {
  const shopify = { status: 'connected', manageUrl: 'https://shop.example', shopName: 'Fern' }
  const seen = (lastVerifiedAt: string) =>
    rowOf('shopify', { shopify: { ...shopify, lastVerifiedAt } })
  expect(rowOf('meta', {})?.sub).toBe('Fern & Ember · ad account …4821')
  expect(rowOf('meta', { meta: { status: 'connected' } })?.sub).toBe('Connected')
  expect(seen('2026-03-02T08:20:00Z')?.sub).toBe('Fern · Synced 40m ago')
  expect(seen('last spring')?.sub).toBe('Fern · last spring')
  expect(seen('Mar 5')?.sub).toBe('Fern · Mar 5')
})

test('a missing connection links to the page that makes it', () => {
  const manageUrl = 'https://shop.example/manage'
  expect(rowOf('shopify', { shopify: { status: 'invalid', manageUrl } })).toMatchObject({
    on: false,
    href: manageUrl,
  })
  expect(rowOf('shopify', {})).toMatchObject({ on: false, to: '/settings/connections' })
})

test('an installed form counts as connected, and only administrators set up the provider', () => {
  const emailSms = { subscribers: 0, emailOptIns: 0, smsOptIns: 0 }
  const installed = { emailSms: { ...emailSms, status: 'installed_no_events' } }
  expect(rowOf('email', installed, { platform: 'enterprise' })?.on).toBe(true)
  const missing = { emailSms: { ...emailSms, status: 'not_installed' } }
  expect(rowOf('email', missing, { platform: 'enterprise' })).toBeUndefined()
  FEATURE_LATER.retargeting = true
  expect(rowOf('email', missing, { platform: 'enterprise' })?.action).toBe('Install')
  FEATURE_LATER.retargeting = false

  expect(rowOf('bytedance', { videoProvider: 'bytedance' }, { admin: false })?.on).toBe(true)
  expect(rowOf('bytedance', { videoProvider: 'bytedance' })?.on).toBe(false)
})
