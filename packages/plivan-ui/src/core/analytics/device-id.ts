const STORAGE_KEY = 'marketing-plivan:device-id'

let held: string | undefined

/** Tells this device's events from others'. With a blocked storage it lasts as long as the page. */
export const deviceId = () => (held ??= storedId())

function storedId() {
  const fresh = crypto.randomUUID()
  try {
    const stored = localStorage.getItem(STORAGE_KEY)
    if (stored) return stored
    localStorage.setItem(STORAGE_KEY, fresh)
  } catch {
    // The events still go out, under an id of this page alone.
  }
  return fresh
}
