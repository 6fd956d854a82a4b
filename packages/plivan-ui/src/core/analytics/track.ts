import type { Session } from '@plivan/contract/records/session.ts'
import { type AnalyticsConfig, NO_ANALYTICS } from '../analytics-config.ts'
import { isPlivanApiError } from '../errors/api-error.ts'
import { plivanDeviceId } from './device-id.ts'
import { pageTemplate } from './page-templates.ts'
import { publicAddress } from './public-address.ts'
import { createUnsentEventBuffer, type EventClient, type ProductEvent } from './unsent-events.ts'

/** Undefined and null values are not sent. */
export type EventProperties = Record<
  string,
  string | number | boolean | string[] | null | undefined
>

const FAILURES_PER_MINUTE = 10
const MINUTE_MS = 60_000

let config: AnalyticsConfig = NO_ANALYTICS
let unsent: ReturnType<typeof createUnsentEventBuffer> | undefined
let session: Session | null = null

export function configureAnalytics(next: AnalyticsConfig) {
  if (next === config) return
  config = next
  unsent?.dispose()
  unsent = next.panel.enabled ? createUnsentEventBuffer() : undefined
}

export const getAnalyticsConfig = () => config

/** Sends the queued events, now that the analytics client is loaded. */
export const sendEventsTo = (client: EventClient) => unsent?.sendTo(client)

/** Adds the data of this session to later events. */
export function setSessionContext(next: Session | null) {
  session = next
}

/** Reports an action of the operator. Does nothing if product analytics is off. */
export function track(name: string, properties: EventProperties = {}) {
  if (!unsent) return
  unsent.add({
    name,
    properties: present({ ...baseProperties(), ...properties }),
    at: Date.now(),
  })
}

const allowances = new Map<string, { from: number; sent: number }>()

/** Reports a failure, at most ten with the same name per minute. Returns whether it was reported. */
export function trackFailure(name: string, properties?: EventProperties) {
  const now = Date.now()
  const held = allowances.get(name)
  const running = held && now >= held.from && now - held.from < MINUTE_MS
  const allowance = running ? held : { from: now, sent: 0 }
  allowances.set(name, allowance)
  if (allowance.sent >= FAILURES_PER_MINUTE) return false
  allowance.sent += 1
  track(name, properties)
  return true
}

export const errorCodeOf = (error: unknown) => (isPlivanApiError(error) ? error.code : undefined)

const baseProperties = (): EventProperties => ({
  ...placeProperties(currentPath()),
  app: 'marketing-plivan',
  client: config.client,
  release: config.release,
  device_id: plivanDeviceId(),
  signed_in: session !== null,
  platform: session?.platform,
  plan: session?.plan,
  subscription_status: session?.subscription?.status,
  org_id: session?.organizationId,
  is_admin: session ? session.admin === true : undefined,
})

/** Overrides the client's own fields, which would contain the page at the time of sending. */
const placeProperties = (path: string) => ({
  path: pageTemplate(path),
  $current_url: publicAddress(path),
  $pathname: pageTemplate(path),
})

/** In the desktop application, the page's address follows the "#". */
export const currentPath = () =>
  config.client === 'desktop'
    ? location.hash.replace(/^#/, '').replace(/\?.*$/s, '') || '/'
    : location.pathname

const present = (properties: EventProperties): ProductEvent['properties'] =>
  Object.fromEntries(
    Object.entries(properties).flatMap(([name, value]) => (value == null ? [] : [[name, value]])),
  )
