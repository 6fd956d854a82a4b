import { openAddress } from '../runtime/browser/open-address.mjs'
import { log as mainLog, type Log } from './log.ts'

export const OPEN_EXTERNAL_REFUSED = 'This address cannot be opened in the browser.'

/** Two presses within this time are one double press. */
const DOUBLE_PRESS_MS = 600

interface OpenExternalDeps {
  log?: Log
  /** Hands the address to the system browser. */
  shellOpen?: (url: string) => Promise<void>
}

const openings = new Map<string, Promise<void>>()

/** Opens a web address in the system browser. A double press opens one page. */
export async function openExternal(
  url: unknown,
  { log = mainLog, shellOpen = openAddress }: OpenExternalDeps = {},
) {
  if (typeof url !== 'string' || !isAllowedExternalUrl(url)) {
    // Logs only the scheme, because the address may contain a secret.
    const protocol = typeof url === 'string' ? url.split(':', 1)[0] : typeof url
    log.warn('Refused to open external URL', { protocol })
    throw new Error(OPEN_EXTERNAL_REFUSED)
  }
  await (openings.get(url) ?? open(url, shellOpen))
}

function open(url: string, shellOpen: (url: string) => Promise<void>) {
  const opening = shellOpen(url)
  openings.set(url, opening)
  setTimeout(() => openings.delete(url), DOUBLE_PRESS_MS).unref()
  return opening
}

/** Operators open their own sites as well as ours, so the scheme decides, not the host. */
export function isAllowedExternalUrl(url: string) {
  return URL.canParse(url) && ['http:', 'https:'].includes(new URL(url).protocol)
}
