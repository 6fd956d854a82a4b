/** Leaves room for a frame of the window to be drawn in time. */
const SLICE_MS = 8

/**
 * For long work: awaited between two pieces, it lets the window answer its operator whenever the
 * work has gone on for a while.
 */
export function createSlices() {
  let end = performance.now() + SLICE_MS
  return async () => {
    if (performance.now() < end) return
    await nextTask()
    end = performance.now() + SLICE_MS
  }
}

/** Timers would wait longer, up to a second while the window is hidden. */
const nextTask = () =>
  new Promise<void>((resolve) => {
    const { port1, port2 } = new MessageChannel()
    port1.onmessage = () => {
      port1.close()
      resolve()
    }
    port2.postMessage(null)
  })
