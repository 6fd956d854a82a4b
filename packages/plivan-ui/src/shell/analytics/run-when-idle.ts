/**
 * Calls `run` when the page is idle, or after `timeout` ms at the latest. Returns a function that
 * cancels the call.
 */
export function runWhenIdle(run: () => void, timeout: number) {
  const id = requestIdleCallback(run, { timeout })
  return () => cancelIdleCallback(id)
}
