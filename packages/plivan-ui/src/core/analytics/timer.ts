/** Starts a timer. The returned function returns the elapsed milliseconds. */
export function startTimer() {
  const start = performance.now()
  return () => Math.round(performance.now() - start)
}
