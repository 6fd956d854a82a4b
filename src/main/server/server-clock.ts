export type ServerClock = ReturnType<typeof createServerClock>

/** Estimates the server's time, because this computer's clock may be wrong or change. */
export function createServerClock() {
  /** The server's time when this process started. */
  let origin = performance.timeOrigin

  return {
    now: () => origin + performance.now(),
    /** Sets the clock from the date of a server's answer. */
    learn(date: string | null) {
      const time = Date.parse(date ?? '')
      if (!Number.isNaN(time)) origin = time - performance.now()
    },
  }
}
