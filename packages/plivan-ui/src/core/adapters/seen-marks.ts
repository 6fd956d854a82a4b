const STORAGE_KEY = 'marketing-plivan:seen'

/** What this device remembers to have shown, in case the server cannot keep it. */
export function readSeenMarks(): ReadonlySet<string> {
  try {
    return new Set(localStorage.getItem(STORAGE_KEY)?.split(' '))
  } catch {
    return new Set()
  }
}

export function storeSeenMarks(marks: ReadonlySet<string>) {
  try {
    if (marks.size > 0) localStorage.setItem(STORAGE_KEY, [...marks].join(' '))
    else localStorage.removeItem(STORAGE_KEY)
  } catch {
    // A blocked storage: the marks last until the window closes.
  }
}
