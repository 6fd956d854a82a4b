import type { AppInfo } from '@plivan/contract/bridge.ts'

const MEDIA_ROOT = 'plivan-media://server/'

/**
 * The page may not fetch from the server itself. Its files come through the media scheme, to which
 * the main process adds the session.
 */
export function fileUrlOf(path: string, { serverUrl }: Pick<AppInfo, 'serverUrl'>) {
  if (/^[a-z][a-z\d+.-]*:/i.test(path)) return path
  const rooted = path.startsWith('/') ? path : `/${path}`
  if (isMediaPath(rooted)) return new URL(rooted, MEDIA_ROOT).href
  return serverUrl.replace(/\/+$/, '') + rooted
}

const isMediaPath = (path: string) => path.startsWith('/api/') && !/[\0\r\n\t]/.test(path)
