const PREFIX = 'marketing-plivan:user:'

/** The key of a user's value in local storage. */
export const userKey = (userId: string, name: string) => `${PREFIX}${userId}:${name}`

/** Removes the stored values of all users but the given one. */
export function forgetUsersExcept(userId: string | undefined) {
  const kept = userId === undefined ? undefined : userKey(userId, '')
  try {
    for (const key of Object.keys(localStorage)) {
      if (key.startsWith(PREFIX) && !(kept && key.startsWith(kept))) localStorage.removeItem(key)
    }
  } catch {
    // Blocked storage has nothing to remove.
  }
}
