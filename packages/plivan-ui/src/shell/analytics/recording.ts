import Tracker, { SanitizeLevel } from '@openreplay/tracker/class'
import type { AnalyticsConfig } from '../../core/analytics-config.ts'
import { deviceId } from '../../core/analytics/device-id.ts'
import {
  APPLICATION,
  publicAddress,
  withoutPrivateAddresses,
} from '../../core/analytics/public-address.ts'
import { currentPath } from '../../core/analytics/track.ts'
import { followSession, type Person } from './follow-session.ts'

/** Stylesheets become part of the recording, since nobody else can fetch them. */
const INLINE_CSS = 3
const HIDDEN_INPUT = 2

/**
 * Records the window for the maker while somebody is signed in, so that no recording has a sign-in
 * window in it and each one is of one person.
 */
export function recordWindow({ replay, client }: AnalyticsConfig) {
  const files = replay.resourceBaseHref ?? `${APPLICATION}/`
  nameWindowPublicly()
  const tracker = new Tracker({
    projectKey: replay.projectKey,
    ingestPoint: replay.ingestPoint,
    resourceBaseHref: files,
    inlineCss: INLINE_CSS,
    __DISABLE_SECURE_MODE: location.protocol !== 'https:',
    // Nothing that somebody types, shown or not.
    defaultInputMode: HIDDEN_INPUT,
    domSanitizer: (node) =>
      node.hasAttribute('data-private') ? SanitizeLevel.Hidden : SanitizeLevel.Plain,
    // What the page logs and asks for may name anything.
    consoleMethods: null,
    captureExceptions: false,
    captureResourceTimings: false,
    network: {
      disabled: true,
      capturePayload: false,
      captureInIframes: false,
      failuresOnly: true,
      ignoreHeaders: true,
      sessionTokenHeader: false,
    },
    // Keeps an attribute's name beside its value.
    disableStringDict: true,
  })
  tracker.use((app) => {
    if (!app) return
    const { send } = app
    app.send = (message, urgent) =>
      send(Object.assign(message, publicValues(message, files)), urgent)
  })

  /** Whose window it is, and so whom the recording is of. */
  let recorded: string | undefined
  let started = Promise.resolve()

  const stopFollowing = followSession(follow)
  return () => {
    stopFollowing()
    follow(null)
  }

  function follow(person: Person | null) {
    if (person && person.id === recorded) {
      for (const [name, value] of Object.entries(person.traits)) tracker.setMetadata(name, value)
      return
    }
    if (recorded !== undefined) tracker.stop()
    recorded = person?.id
    // Without an answer there is no recording, and nothing else is missing.
    if (person) started = started.then(() => record(person)).catch(() => {})
  }

  async function record({ id, traits }: Person) {
    if (id !== recorded) return
    const metadata = { ...traits, device_id: deviceId(), client, site: 'marketing-plivan' }
    await tracker.start({ userID: id, metadata, forceNew: true })
    // It begins once it has its answer, also when it was stopped before.
    if (id !== recorded) tracker.stop()
  }
}

/** The recorder reads the window's address in places that no setting reaches. */
function nameWindowPublicly() {
  Object.defineProperty(document, 'URL', {
    configurable: true,
    get: () => publicAddress(currentPath()),
  })
}

/** A change of the page as it may leave: without addresses, and without the ids of records. */
function publicValues(message: readonly unknown[], files: string) {
  const [, , name] = message
  const isData = typeof name === 'string' && name.startsWith('data-')
  return message.map((value) => {
    if (typeof value !== 'string') return value
    return isData && value !== name && RECORD_ID.test(value)
      ? ''
      : withoutPrivateAddresses(value, files)
  })
}

const RECORD_ID = /^(?=.*\d)[\w-]{8,}$/
