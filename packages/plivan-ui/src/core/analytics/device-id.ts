const STORAGE_KEY = 'marketing-plivan:device-id'

let held: string | undefined

/** Identifies this device in reports. If storage is blocked, the id changes at every start. */
export const plivanDeviceId = () => (held ??= storedId())

function storedId() {
  const fresh = crypto.randomUUID()
  try {
    const stored = localStorage.getItem(STORAGE_KEY)
    if (stored) return stored
    localStorage.setItem(STORAGE_KEY, fresh)
  } catch {
    // Events are still sent, with an id that lasts until the window closes.
  }
  return fresh
}
