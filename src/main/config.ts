import { readFileSync } from 'node:fs'
import { isAbsolute, join, resolve } from 'node:path'
import { log as mainLog, type Log } from './log.ts'
import { messageOf } from './message-of.ts'

export const APP_NAME = 'Zorvel Marketing'

/** The variables that decide how the application starts. */
export const ENV = {
  serverUrl: 'PLIVAN_SERVER_URL',
  zorvelApiOrigin: 'PLIVAN_ZORVEL_API_ORIGIN',
  userDataDir: 'PLIVAN_USER_DATA_DIR',
  saveDir: 'PLIVAN_SAVE_DIR',
  openFeatures: 'PLIVAN_FEATURES',
  demoFeatures: 'PLIVAN_DEMO',
}

export const DEV_SERVER_URL = 'http://127.0.0.1:4310'
export const PACKAGED_SERVER_URL_PLACEHOLDER = 'https://server.invalid'
export const PRODUCTION_ZORVEL_API_ORIGIN = 'https://account.zorvel.example'

const CONFIG_FILE = 'config.json'
export const SERVER_NOT_SET = `No server is set: write its address as "serverUrl" into resources/${CONFIG_FILE} beside the application and start it again.`

export interface DesktopConfig {
  appName: string
  version: string
  isPackaged: boolean
  /** May end in a base path, never in a slash. */
  serverUrl: string
  zorvelApiOrigin: string
  /** The local Zorvel origin that a packaged build refused to use, or null. */
  ignoredLocalOrigin: string | null
  userDataDir: string | null
  /** Only in an automated run: files are saved there without a dialog. */
  e2eSaveDir: string | null
  /** Names of features. Always empty in a packaged build. */
  openFeatures: string[]
  demoFeatures: string[]
}

export interface BundledConfig {
  serverUrl?: string
  zorvelApiOrigin?: string
}

interface ConfigInput {
  env: Record<string, string | undefined>
  packaged: boolean
  version: string
  bundled: BundledConfig | null
  log?: Log
}

/** Reads the settings that come with a packaged build. */
export function readBundledConfig(appPath: string, log: Log = mainLog): BundledConfig | null {
  const text = readText(join(appPath, 'resources', CONFIG_FILE))
  if (text === null) return null
  try {
    const value = JSON.parse(text)
    if (typeof value !== 'object' || value === null || Array.isArray(value)) return null
    const { serverUrl, zorvelApiOrigin } = value
    return {
      ...(typeof serverUrl === 'string' && { serverUrl }),
      ...(typeof zorvelApiOrigin === 'string' && { zorvelApiOrigin }),
    }
  } catch (error) {
    const fields = { error: messageOf(error) }
    log.warn('Bundled config.json is not valid JSON, ignoring it', fields)
    return null
  }
}

/** Never fails: a value that cannot be used is logged and replaced by a default. */
export function resolveDesktopConfig(input: ConfigInput): DesktopConfig {
  const { env, packaged, version, log = mainLog } = input
  // A variable that is set hides the file's value, even when it is invalid.
  const raw = (name: keyof BundledConfig) =>
    env[ENV[name]] ?? (packaged ? input.bundled?.[name] : undefined)
  const userDataDir = env[ENV.userDataDir]?.trim()
  const names = (name: string) =>
    packaged ? [] : (env[name] ?? '').split(',').flatMap((part) => part.trim() || [])

  return {
    appName: APP_NAME,
    version,
    isPackaged: packaged,
    serverUrl: resolveServerUrl(raw('serverUrl'), packaged, log),
    ...resolveZorvelOrigin(raw('zorvelApiOrigin'), packaged, log),
    userDataDir: userDataDir ? resolve(userDataDir) : null,
    e2eSaveDir: resolveSaveDir(env[ENV.saveDir]?.trim(), packaged, log),
    openFeatures: names(ENV.openFeatures),
    demoFeatures: names(ENV.demoFeatures),
  }
}

function resolveServerUrl(raw: string | undefined, packaged: boolean, log: Log) {
  const url = normaliseHttpUrl(raw)
  if (!url && raw?.trim()) log.warn('Ignoring an invalid server URL', { value: raw })
  const serverUrl = url ?? (packaged ? PACKAGED_SERVER_URL_PLACEHOLDER : DEV_SERVER_URL)
  if (packaged && serverUrl === PACKAGED_SERVER_URL_PLACEHOLDER) {
    log.warn(
      'No server URL was configured for this packaged build; using the placeholder, which is not a Marketing Plivan server',
      { serverUrl, hint: `set ${ENV.serverUrl} or bundle resources/${CONFIG_FILE}` },
    )
  }
  return serverUrl
}

function resolveZorvelOrigin(raw: string | undefined, packaged: boolean, log: Log) {
  const production = { zorvelApiOrigin: PRODUCTION_ZORVEL_API_ORIGIN, ignoredLocalOrigin: null }
  const origin = normaliseHttpUrl(raw, true)
  if (!origin) {
    if (raw?.trim()) log.warn('Ignoring an invalid Zorvel origin', { value: raw })
    return production
  }
  // A program that listens on the operator's own machine must not intercept the sign-in.
  if (packaged && isLocalHost(new URL(origin).hostname)) {
    const message = 'A packaged build refuses a local Zorvel origin, using production'
    log.warn(message, { ignored: origin })
    return { ...production, ignoredLocalOrigin: origin }
  }
  return { zorvelApiOrigin: origin, ignoredLocalOrigin: null }
}

function resolveSaveDir(folder: string | undefined, packaged: boolean, log: Log) {
  if (!folder) return null
  if (!packaged && isAbsolute(folder)) return folder
  log.warn('Ignoring the e2e save directory (packaged build or relative path)')
  return null
}

/** Origin and path of a web address, without a trailing slash. */
function normaliseHttpUrl(raw: string | undefined, originOnly = false) {
  const text = raw?.trim()
  if (!text || !URL.canParse(text)) return null
  const { protocol, origin, pathname } = new URL(text)
  if (protocol !== 'http:' && protocol !== 'https:') return null
  return originOnly ? origin : origin + pathname.replace(/\/+$/, '')
}

export function isLocalHost(hostname: string) {
  const name = hostname.toLowerCase().replace(/^\[|\]$/g, '')
  return (
    ['localhost', '0.0.0.0', '::1', '::'].includes(name) ||
    /\.local(host)?$/.test(name) ||
    /^127(\.\d{1,3}){3}$/.test(name)
  )
}

function readText(path: string) {
  try {
    return readFileSync(path, 'utf8')
  } catch {
    return null
  }
}
