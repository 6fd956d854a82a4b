export const PROXY_PATH_REFUSED = 'This address is not one of the server’s own.'

const SERVER_PATHS = ['/api/', '/auth/']

/**
 * The server address of a path that the page names. Refuses any path that would send the session's
 * token to another host, or to a part of the server that is not meant for the page.
 */
export function resolveProxyUrl(serverUrl: string, path: unknown, prefixes = SERVER_PATHS) {
  const { origin, pathname } = new URL(serverUrl)
  const basePath = pathname.replace(/\/+$/, '')
  if (!isProxyPath(path) || !URL.canParse(origin + basePath + path)) {
    throw new Error(PROXY_PATH_REFUSED)
  }
  const url = new URL(origin + basePath + path)
  const allowed = prefixes.some((prefix) => url.pathname.startsWith(basePath + prefix))
  if (url.origin !== origin || !allowed || climbsWhenDecoded(url.pathname)) {
    throw new Error(PROXY_PATH_REFUSED)
  }
  return url
}

export const isProxyPath = (path: unknown): path is string =>
  typeof path === 'string' && path.startsWith('/') && !/[\0\r\n\t]/.test(path)

/** The URL parser resolves "..", but not "..%2F", which some servers decode first. */
const climbsWhenDecoded = (pathname: string) =>
  /(^|\/|%2f|%5c)(\.|%2e){2}(\/|%2f|%5c|$)/i.test(pathname)

/** The path that the route table knows: without the server's base path and without a query. */
export const routePath = (serverUrl: string, url: URL) =>
  url.pathname.slice(new URL(serverUrl).pathname.replace(/\/+$/, '').length)
