import type { MessageBox } from '../runtime/runtime.ts'
import { log as mainLog, type Log } from './log.ts'
import { messageOf } from './message-of.ts'

/** The variable that names another release feed. */
export const ENV_UPDATE_FEED_URL = 'PLIVAN_UPDATE_FEED_URL'
const UPDATE_INITIAL_DELAY_MS = 30_000
const UPDATE_CHECK_INTERVAL_MS = 4 * 60 * 60_000
const UPDATE_CHECK_TIMEOUT_MS = 60_000

/** Reads the release feed, fetches new releases and installs them. */
export interface UpdateEngine {
  /**
   * Called once, before anything else. Releases that are found later are downloaded automatically
   * and used from the next start on. Null means the feed that the engine was built with.
   */
  prepare: (feedUrl: string | null, report: (report: UpdateReport) => void) => void
  check: () => Promise<unknown>
  quitAndInstall: () => void
}

export type UpdateReport =
  | { kind: 'available' | 'none' | 'downloaded'; version: string }
  | { kind: 'error'; message: string }

interface UpdaterState {
  phase: 'idle' | 'checking' | 'available' | 'up-to-date' | 'downloaded' | 'error'
  version: string | null
}

interface UpdaterDeps {
  /** Without an engine, the application is never updated. */
  engine?: UpdateEngine
  packaged: boolean
  appName: string
  version: string
  env: Record<string, string | undefined>
  showMessageBox: (box: MessageBox) => Promise<number>
  checkTimeoutMs?: number
  log?: Log
}

/** Keeps an installed application up to date, and tells the operator on request whether it is. */
export function createUpdater(deps: UpdaterDeps) {
  const { appName, version: running, showMessageBox, log = mainLog } = deps
  const { checkTimeoutMs = UPDATE_CHECK_TIMEOUT_MS } = deps
  const engine = deps.packaged ? deps.engine : undefined

  let state: UpdaterState = { phase: 'idle', version: null }
  let offered: string | null = null
  let operatorWaits = false
  let first: NodeJS.Timeout | undefined
  let repeat: NodeJS.Timeout | undefined
  let silence: NodeJS.Timeout | undefined

  const tell = (message: string, detail: string, kind: MessageBox['kind'] = 'info') =>
    showMessageBox({ kind, message, detail, buttons: ['OK'] })

  /** Answers only checks that the operator started, and each of them only once. */
  function answer(message: string, detail: string, kind?: MessageBox['kind']) {
    if (operatorWaits) void tell(message, detail, kind)
    operatorWaits = false
  }

  function onReport(report: UpdateReport) {
    if (report.kind === 'error') {
      log.warn('Auto-update error', { error: report.message })
      fail(report.message)
      return
    }
    const { version } = report
    if (report.kind === 'available') {
      log.info('Update available, downloading', { version })
      state = { phase: 'available', version }
      const detail = 'It is downloading now. You will be asked to restart once it is ready.'
      answer(`${appName} ${version} is available`, detail)
    } else if (report.kind === 'none') {
      state = { phase: 'up-to-date', version }
      answer("You're up to date", `${appName} ${running} is the latest version.`)
    } else {
      log.info('Update downloaded', { version })
      state = { phase: 'downloaded', version }
      operatorWaits = false
      if (offered !== version) void offerRestart(version)
    }
  }

  function fail(message: string) {
    if (state.phase !== 'downloaded') state = { ...state, phase: 'error' }
    answer('Update check failed', message, 'warning')
  }

  /** Covers the failures that the engine does not report itself. */
  function giveUp(message: string) {
    if (state.phase === 'checking') fail(message)
  }

  async function offerRestart(version: string) {
    offered = version
    const pressed = await showMessageBox({
      kind: 'info',
      message: `${appName} ${version} is ready`,
      detail: 'The update installs when the app restarts.',
      buttons: ['Restart now', 'Later'],
    })
    if (pressed === 0) engine?.quitAndInstall()
  }

  async function check({ manual = false } = {}) {
    if (!engine) {
      const detail = `${appName} checks for updates only when installed from a packaged build.`
      if (manual) await tell('Updates are off in this build', detail)
      return
    }
    if (state.phase === 'downloaded' && state.version !== null) {
      if (manual) await offerRestart(state.version)
      return
    }
    operatorWaits ||= manual
    state = { ...state, phase: 'checking' }
    clearTimeout(silence)
    silence = setTimeout(giveUp, checkTimeoutMs, 'The update server does not answer.')
    try {
      await engine.check()
    } catch (error) {
      const message = messageOf(error)
      log.warn('Update check failed', { error: message })
      giveUp(message)
    }
  }

  return {
    check,
    state: () => state,
    start() {
      if (!engine) {
        log.info('Auto-update is off in an unpackaged run')
        return
      }
      const feedUrl = deps.env[ENV_UPDATE_FEED_URL]?.trim() || null
      engine.prepare(feedUrl, onReport)
      if (feedUrl) log.info('Auto-update reads a generic feed', { feedUrl })
      first = setTimeout(() => void check(), UPDATE_INITIAL_DELAY_MS)
      repeat = setInterval(() => void check(), UPDATE_CHECK_INTERVAL_MS)
      const times = { firstCheckMs: UPDATE_INITIAL_DELAY_MS, everyMs: UPDATE_CHECK_INTERVAL_MS }
      log.info('Auto-update scheduled', times)
    },
    stop() {
      clearTimeout(first)
      clearInterval(repeat)
      clearTimeout(silence)
    },
  }
}
