/** Runs it when the page is idle, or after `timeout` at the latest. Returns how to cancel. */
export function runWhenIdle(run: () => void, timeout: number) {
  const id = requestIdleCallback(run, { timeout })
  return () => cancelIdleCallback(id)
}
