import type { z } from 'zod'
import { onSignOut } from '../sign-out.ts'
import { usePlivan } from '../store/plivan-store.ts'
import { userKey } from './user-keys.ts'

/**
 * Stores a value for the signed-in user in local storage until they sign out. A stored value that
 * does not fit the schema reads as null.
 */
export function createUserStorage<Value>(name: string, schema: z.ZodType<Value>) {
  let held: { key: string; value: Value | null } | undefined
  onSignOut(() => {
    held = undefined
  })

  function currentKey() {
    const { session } = usePlivan.getState()
    return session && userKey(session.user.id, name)
  }

  function stored(key: string) {
    try {
      return schema.safeParse(JSON.parse(localStorage.getItem(key) ?? 'null')).data ?? null
    } catch {
      return null
    }
  }

  /** Returns the stored value or null. Returns the same object until a new value is written. */
  function read() {
    const key = currentKey()
    if (!key) return null
    if (held?.key !== key) held = { key, value: stored(key) }
    return held.value
  }

  /** Null removes the value. */
  function write(value: Value | null) {
    const key = currentKey()
    if (!key) return
    held = { key, value }
    try {
      if (value === null) localStorage.removeItem(key)
      else localStorage.setItem(key, JSON.stringify(value))
    } catch {
      // If storage is full or blocked, the value lasts until the window closes.
    }
  }

  return { read, write }
}
