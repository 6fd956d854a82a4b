import Tracker, { SanitizeLevel } from '@openreplay/tracker/class'
import type { AnalyticsConfig } from '../../core/analytics-config.ts'
import { plivanDeviceId } from '../../core/analytics/device-id.ts'
import {
  APPLICATION,
  publicAddress,
  withoutPrivateAddresses,
} from '../../core/analytics/public-address.ts'
import { currentPath } from '../../core/analytics/track.ts'
import { followSession, type Person } from './follow-session.ts'

/** Embeds stylesheets in the recording, because the recording service cannot fetch them. */
const INLINE_CSS = 3
const HIDDEN_INPUT = 2

/**
 * Records the window only while a person is signed in, so that no recording shows the sign-in. Each
 * person gets a new recording.
 */
export function startReplay({ replay, client }: AnalyticsConfig) {
  const files = replay.resourceBaseHref ?? `${APPLICATION}/`
  hideWindowAddress()
  const tracker = new Tracker(replayOptions(replay, files))
  tracker.use((app) => {
    if (!app) return
    const { send } = app
    app.send = (message, urgent) =>
      send(Object.assign(message, redactValues(message, files)), urgent)
  })

  /** The id of the person in the current recording. */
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
    // If the service does not respond, nothing is recorded.
    if (person) started = started.then(() => record(person)).catch(() => {})
  }

  async function record({ id, traits }: Person) {
    if (id !== recorded) return
    const metadata = { ...traits, device_id: plivanDeviceId(), client, site: 'marketing-plivan' }
    await tracker.start({ userID: id, metadata, forceNew: true })
    // The tracker starts when its service responds, even if it was stopped before that.
    if (id !== recorded) tracker.stop()
  }
}

const replayOptions = (
  { projectKey, ingestPoint }: AnalyticsConfig['replay'],
  files: string,
): ConstructorParameters<typeof Tracker>[0] => ({
  projectKey,
  ingestPoint,
  resourceBaseHref: files,
  inlineCss: INLINE_CSS,
  __DISABLE_SECURE_MODE: location.protocol !== 'https:',
  // Hides all text typed into fields.
  defaultInputMode: HIDDEN_INPUT,
  domSanitizer: (node) =>
    node.hasAttribute('data-private') ? SanitizeLevel.Hidden : SanitizeLevel.Plain,
  // Logs and requests may contain private data.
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
  // Sends attribute names together with their values, because `redactValues` needs both.
  disableStringDict: true,
})

/** Hides the window's address from the recorder, which has no option for this. */
function hideWindowAddress() {
  Object.defineProperty(document, 'URL', {
    configurable: true,
    get: () => publicAddress(currentPath()),
  })
}

/** Removes private addresses and record ids from a recorded change. */
function redactValues(message: readonly unknown[], files: string) {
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
