/** Short enough for the window to draw its next frame in time. */
const SLICE_MS = 8

/**
 * Keeps the window responsive during long work. Await the returned function between two steps: once
 * the work has run for a while, it lets the window handle other events.
 */
export function createYielder() {
  let end = performance.now() + SLICE_MS
  return async () => {
    if (performance.now() < end) return
    await nextTask()
    end = performance.now() + SLICE_MS
  }
}

/** A timer would wait longer, up to a second while the window is hidden. */
const nextTask = () =>
  new Promise<void>((resolve) => {
    const { port1, port2 } = new MessageChannel()
    port1.onmessage = () => {
      port1.close()
      resolve()
    }
    port2.postMessage(null)
  })
