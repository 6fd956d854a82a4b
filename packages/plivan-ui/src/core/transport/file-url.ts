import type { AppInfo } from '@plivan/contract/bridge.ts'

const MEDIA_ROOT = 'plivan-media://server/'

/**
 * Returns the URL at which the page can load a server file. The page has no session, so files of
 * the API use the media scheme, where the main process adds the session.
 */
export function buildMediaUrl(path: string, { serverUrl }: Pick<AppInfo, 'serverUrl'>) {
  if (isAbsoluteUrl(path)) return path
  const rooted = path.startsWith('/') ? path : `/${path}`
  if (isMediaPath(rooted)) return new URL(rooted, MEDIA_ROOT).href
  return serverUrl.replace(/\/+$/, '') + rooted
}

const isAbsoluteUrl = (text: string) => /^[a-z][a-z\d+.-]*:/i.test(text)

const isMediaPath = (path: string) => path.startsWith('/api/') && !/[\0\r\n\t]/.test(path)
