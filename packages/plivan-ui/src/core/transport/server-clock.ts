/** How far the server's clock is ahead of this computer's, which may be set wrongly. */
let aheadMs = 0

/**
 * The `Date` header has only whole seconds and arrives late. Following smaller differences would
 * make clocks jump.
 */
const UNSURE_MS = 3000

/** Updates the clock difference from the `Date` header of an answer. */
export function followServerClock({ date = '' }: Readonly<Record<string, string>>) {
  const ahead = Date.parse(date) - Date.now()
  if (Math.abs(ahead - aheadMs) > UNSURE_MS) aheadMs = ahead
}

/**
 * The server's time, accurate to a few seconds. Use it for times that other members compare with
 * their own.
 */
export const serverTime = (now = Date.now()) => now + aheadMs

/** Converts a server time to this computer's clock. */
export const localTime = (time: number) => time - aheadMs

/** The time stamp for data that all members read, such as a log entry. */
export const timeStamp = () => new Date(serverTime()).toISOString()
