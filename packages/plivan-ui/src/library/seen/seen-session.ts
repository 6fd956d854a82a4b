import { z } from 'zod'
import { onSignOut } from '../../core/sign-out.ts'
import { getStateStore } from '../../core/slots/server-state.ts'
import type { StateStore } from '../../core/slots/state-store.ts'
import { createUserStorage } from '../../core/storage/user-storage.ts'
import { LIBRARY_SEEN_KEY, LIBRARY_SEEN_SEND_MS } from '../library-constants.ts'
import {
  firstLibrarySeen,
  type LibrarySeen,
  librarySeenHolds,
  parseLibrarySeen,
  withLibrarySeen,
} from './seen-record.ts'

const MarksSchema = z.array(z.tuple([z.string(), z.int().nonnegative()]))

/** Marks that were not sent before the window closed. They are sent on the member's next visit. */
const unsentMarks = createUserStorage('library-seen-unsent', MarksSchema)

interface SessionDeps {
  store: Pick<StateStore, 'slot' | 'update'>
  now?: () => number
  unsent?: typeof unsentMarks
}

/** Collects what the member sees and adds it to the record on the server in batches. */
export function createLibrarySeenSession({
  store,
  now = Date.now,
  unsent = unsentMarks,
}: SessionDeps) {
  let pending = new Map<string, number>()
  let timer: ReturnType<typeof setTimeout> | undefined
  /** The initial record of a member who has none, until it is saved. */
  let first: LibrarySeen | null = null
  let hasAnswer = false

  /** Null until the server has answered. */
  function base() {
    const { status, value } = store.slot('user', LIBRARY_SEEN_KEY)
    if (status !== 'ready') return null
    const record = parseLibrarySeen(value)
    if (!hasAnswer) {
      hasAnswer = true
      if (record) bringBack(record)
    }
    return record ?? (first ??= firstLibrarySeen(now()))
  }

  /** Restores the marks that were not sent before the window was last closed. */
  function bringBack(record: LibrarySeen) {
    for (const [key, madeAt] of unsent.read() ?? []) {
      if (!librarySeenHolds(record, key, madeAt)) pending.set(key, madeAt)
    }
  }

  function current() {
    const record = base()
    return record && withLibrarySeen(record, pending)
  }

  async function send() {
    clearTimeout(timer)
    timer = undefined
    const record = base()
    if (!record || (pending.size === 0 && !first)) return
    const sent = new Map(pending)
    const asked = pending
    try {
      // Merged with marks that another device may have added in the meantime.
      await store.update('user', LIBRARY_SEEN_KEY, (value) => {
        const { since, seen } = withLibrarySeen(parseLibrarySeen(value) ?? record, sent)
        return { since, seen: { ...seen } }
      })
    } catch {
      // The marks stay pending and are sent with the next ones.
      return
    }
    // A sign-out replaces `pending`, which may now hold another member's marks.
    if (asked !== pending) return
    first = null
    for (const [key, madeAt] of sent) if (pending.get(key) === madeAt) pending.delete(key)
    if (pending.size === 0) unsent.write(null)
    else plan()
  }

  function plan() {
    timer ??= setTimeout(() => void send(), LIBRARY_SEEN_SEND_MS)
  }

  /**
   * Saves a member's initial record, and the marks that were not sent before the window was last
   * closed.
   */
  function begin() {
    if (base() && (first || pending.size > 0)) void send()
  }

  function mark(key: string, madeAt: number) {
    const record = current()
    if (!record || librarySeenHolds(record, key, madeAt)) return
    pending.set(key, madeAt)
    plan()
  }

  /** Stores the pending marks, in case the window closes before they are sent. */
  function keep() {
    if (pending.size > 0) unsent.write([...pending])
  }

  function reset() {
    clearTimeout(timer)
    timer = undefined
    pending = new Map()
    first = null
    hasAnswer = false
  }

  return { current, begin, mark, send, keep, reset }
}

export const librarySeen = createLibrarySeenSession({ store: getStateStore() })
onSignOut(librarySeen.reset)
