import { findRoute } from '@plivan/contract/routes.ts'

export const REQUEST_TIMEOUT_MS = 30_000
/** Lets the server give up first, so that its own message reaches the operator. */
const ROUTE_TIMEOUT_MARGIN_MS = 15_000

const READ_METHODS = new Set(['GET', 'HEAD', 'OPTIONS'])

/** How long a request may take, and whether it may have changed something when it times out. */
export function routeTimeout(method: string, path: string, defaultMs = REQUEST_TIMEOUT_MS) {
  const route = findRoute(method, path)
  const serverWaitMs = route?.serverWaitMs
  return {
    timeoutMs: serverWaitMs
      ? Math.max(defaultMs, serverWaitMs + ROUTE_TIMEOUT_MARGIN_MS)
      : defaultMs,
    write: route?.write ?? !READ_METHODS.has(method.toUpperCase()),
  }
}
