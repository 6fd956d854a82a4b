const STORAGE_KEY = 'marketing-plivan:signed-in-here'

/** Decides whether a signed-out window begins with the log-in or with the sign-up. */
export function hasSignedInHere() {
  try {
    return localStorage.getItem(STORAGE_KEY) !== null
  } catch {
    return false
  }
}

export function rememberSignedInHere() {
  try {
    localStorage.setItem(STORAGE_KEY, 'yes')
  } catch {
    // Without storage the window opens on the sign-up, which links to the log-in.
  }
}
