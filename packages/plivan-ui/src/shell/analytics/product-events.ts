import { PostHog, type PostHogConfig } from 'posthog-js/dist/module.slim.no-external'
import type { AnalyticsConfig } from '../../core/analytics-config.ts'
import { publicAddress, withoutPrivateAddresses } from '../../core/analytics/public-address.ts'
import { currentPath, sendEventsTo } from '../../core/analytics/track.ts'
import { followSession, type Person } from './follow-session.ts'

/** The address with which the window was opened. */
const landing = publicAddress(currentPath())

const panelInitOptions = (apiHost?: string): Partial<PostHogConfig> => ({
  ...(apiHost && { api_host: apiHost }),
  persistence: 'localStorage',
  cross_subdomain_cookie: false,
  person_profiles: 'always',
  // Disables all automatic events. Only those that the application tracks are sent.
  autocapture: false,
  rageclick: false,
  capture_pageview: false,
  capture_pageleave: false,
  capture_performance: false,
  capture_heatmaps: false,
  capture_dead_clicks: false,
  capture_exceptions: false,
  disable_session_recording: true,
  disable_surveys: true,
  disable_external_dependency_loading: true,
  advanced_disable_flags: true,
  // Both options would store the full address with which the window was opened.
  save_referrer: false,
  save_campaign_params: false,
  get_current_url: () => publicAddress(currentPath()),
  // The main process controls the window, so the client would mistake it for a bot.
  opt_out_useragent_filter: true,
  before_send: (event) =>
    event && {
      ...event,
      properties: cleaned(event.properties),
      ...(event.$set && { $set: cleaned(event.$set) }),
      ...(event.$set_once && { $set_once: cleaned(event.$set_once) }),
    },
})

/** Removes private addresses from an event, including from the properties that the client adds. */
const cleaned = (properties: Record<string, unknown>) =>
  Object.fromEntries(
    Object.entries(properties).flatMap(([name, value]) => {
      if (value === location.host) return []
      return [[name, typeof value === 'string' ? withoutPrivateAddresses(value) : value]]
    }),
  )

/** Sends the product events, starting with those queued before the client was ready. */
export function sendProductEvents({ panel, client: kind }: AnalyticsConfig) {
  const client = new PostHog()
  client.init(panel.key, panelInitOptions(panel.apiHost))
  const stamp = () => client.register({ app: 'marketing-plivan', client: kind })
  stamp()

  function forgetOther(person: Person | null) {
    const isKnown = client.get_property('$user_state') === 'identified'
    if (!isKnown || client.get_distinct_id() === person?.id) return
    client.reset()
    stamp()
  }

  const stop = followSession((person) => {
    forgetOther(person)
    if (person) client.identify(person.id, person.traits, { $initial_current_url: landing })
  })
  sendEventsTo(client)
  return stop
}
