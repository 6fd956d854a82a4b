/** Runs it when the page has nothing better to do, or after the wait. Gives the way to cancel. */
export function runWhenIdle(run: () => void, timeout: number) {
  const id = requestIdleCallback(run, { timeout })
  return () => cancelIdleCallback(id)
}
