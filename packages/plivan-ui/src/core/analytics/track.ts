import type { Session } from '@plivan/contract/records/session.ts'
import { type AnalyticsConfig, NO_ANALYTICS } from '../analytics-config.ts'
import { isPlivanApiError } from '../errors/api-error.ts'
import { deviceId } from './device-id.ts'
import { pageTemplate } from './page-templates.ts'
import { publicAddress } from './public-address.ts'
import { createUnsentEvents, type EventClient, type ProductEvent } from './unsent-events.ts'

/** What is undefined or null is left out. */
export type EventProperties = Record<string, string | number | boolean | null | undefined>

const FAILURES_PER_MINUTE = 10
const MINUTE_MS = 60_000

let config: AnalyticsConfig = NO_ANALYTICS
let unsent: ReturnType<typeof createUnsentEvents> | undefined
let session: Session | null = null

export function configureAnalytics(next: AnalyticsConfig) {
  if (next === config) return
  config = next
  unsent?.dispose()
  unsent = next.panel.enabled ? createUnsentEvents() : undefined
}

export const getAnalyticsConfig = () => config

/** The analytics client is loaded; what waited for it goes out now. */
export const sendEventsTo = (client: EventClient) => unsent?.sendTo(client)

/** From now on events say whose they are. */
export function setAnalyticsSession(next: Session | null) {
  session = next
}

/** Counts something that the operator did. Does nothing while product analytics is off. */
export function track(name: string, properties: EventProperties = {}) {
  if (!unsent) return
  unsent.add({
    name,
    properties: present({ ...baseProperties(), ...properties }),
    at: Date.now(),
  })
}

const allowances = new Map<string, { from: number; sent: number }>()

/** Counts a failure, unless a flood of its kind has used up the minute. */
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
  device_id: deviceId(),
  signed_in: session !== null,
  platform: session?.platform,
  plan: session?.plan,
  subscription_status: session?.subscription?.status,
  org_id: session?.organizationId,
  is_admin: session ? session.admin === true : undefined,
})

/** The client would add where the window is when it sends, under the same two names. */
const placeProperties = (path: string) => ({
  path: pageTemplate(path),
  $current_url: publicAddress(path),
  $pathname: pageTemplate(path),
})

/** The desktop page keeps its address behind the "#". */
export const currentPath = () =>
  config.client === 'desktop'
    ? location.hash.replace(/^#/, '').replace(/\?.*$/s, '') || '/'
    : location.pathname

const present = (properties: EventProperties): ProductEvent['properties'] =>
  Object.fromEntries(
    Object.entries(properties).flatMap(([name, value]) => (value == null ? [] : [[name, value]])),
  )
