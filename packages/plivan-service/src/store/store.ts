import { randomBytes } from 'node:crypto'
import type { PlivanEventType } from '@plivan/contract/events.ts'
import type { JsonObject } from '@plivan/contract/records/shared.ts'
import { logged, type StoredEvent } from './event-log.ts'
import { NotStored, openJournal } from './journal.ts'
import { shiftTimes } from './shift-times.ts'
import { emptyTables, type Records, type Stamp, type Stored, type TableName } from './tables.ts'

/** The operations within a commit. Its writes can be read only after the commit. */
export interface Change {
  /** The commit's time, which all its records and events get. */
  readonly at: string
  /** Adds or replaces a record. First records may be `from` an earlier day. */
  put<Name extends TableName>(table: Name, record: Records[Name], from?: string): Stored<Name>
  remove(table: TableName, id: string): void
  /** Sends an event of a ticket to the organisation's pages. */
  emit(organizationId: string, event: TicketEvent, from?: string): void
  /** Sends the organisation's pages any other event, under one of the contract's names. */
  signal(organizationId: string, name: string, data: JsonObject): void
  /** Makes an id that no other record has: "ticket" gives "ticket-00001c". */
  newId(kind: string): string
}

interface TicketEvent {
  type: PlivanEventType
  ticketId?: string
  /** A sentence for the operator. */
  message?: string
  payload?: JsonObject
}

/** One commit, as a line of the journal. */
interface Entry {
  writes: { table: TableName; id: string; record?: Stored<TableName> }[]
  events: StoredEvent[]
  counts: typeof START
}

const START = {
  /** The number in the newest record id. */
  ids: 0,
  /** The newest event's id. It begins at 1, because pages without a cursor send 0. */
  events: 1,
  /** Pages with a cursor below this must read everything again. */
  resyncBelow: 1,
  /** All codes and tokens are derived from it. */
  seed: '',
}

interface StoreOptions {
  folder: string
  /** Makes codes and tokens the same in every run. */
  seed?: string | undefined
  now: () => number
}

export type Store = ReturnType<typeof openStore>

export function openStore({ folder, seed, now }: StoreOptions) {
  const journal = openJournal<Entry>(folder)
  const tables = emptyTables()
  let events: StoredEvent[] = []
  let counts = { ...START, seed: seed ?? randomBytes(24).toString('base64url') }
  const listeners = new Set<(events: StoredEvent[]) => void>()

  for (const entry of journal.read()) take(entry)

  function take(entry: Entry) {
    for (const { table, id, record } of entry.writes) {
      if (record) set(table, record)
      else tables[table]?.delete(id)
    }
    events = logged(events, entry.events)
    counts = entry.counts
  }

  function set<Name extends TableName>(table: Name, record: Stored<Name>) {
    // A journal may hold tables that the service no longer has.
    tables[table]?.set(record.id, record)
  }

  function everything(): Entry {
    const writes: Entry['writes'] = []
    for (const table of tableNames(tables)) {
      for (const record of tables[table].values()) writes.push({ table, id: record.id, record })
    }
    return { writes, events, counts }
  }

  /** If the disk has no room for a shorter journal, the long one stays in use. */
  function shorten() {
    try {
      journal.rewrite(everything())
    } catch (error) {
      if (!(error instanceof NotStored)) throw error
    }
  }

  const tell = (news: StoredEvent[]) => {
    for (const listener of listeners) listener(news)
  }

  return {
    get: <Name extends TableName>(table: Name, id: string): Stored<Name> | undefined =>
      tables[table].get(id),

    all: <Name extends TableName>(table: Name): Stored<Name>[] => [...tables[table].values()],

    /**
     * The only way to write. Events are sent after everything is stored. If `write` throws, nothing
     * is stored.
     */
    commit<Result>(write: (change: Change) => Result, time = new Date(now()).toISOString()) {
      const entry: Entry = { writes: [], events: [], counts: { ...counts } }
      const send = (organizationId: string, name: string, data: JsonObject, at: string) =>
        entry.events.push({ id: ++entry.counts.events, organizationId, at, name, data })

      const result = write({
        at: time,
        put(table, record, from = time) {
          const { revision = 0, createdAt = from } = tables[table].get(record.id) ?? {}
          const stamp: Stamp = { revision: revision + 1, createdAt, updatedAt: from }
          const stored = { ...record, ...stamp }
          entry.writes.push({ table, id: record.id, record: stored })
          return stored
        },
        remove: (table, id) => entry.writes.push({ table, id }),
        emit: (organizationId, { type, ticketId = '', message = '', payload = {} }, from = time) =>
          send(organizationId, 'message', { type, ticketId, message, payload }, from),
        signal: (organizationId, name, data) => send(organizationId, name, data, time),
        newId: (kind) => `${kind}-${(++entry.counts.ids).toString(36).padStart(6, '0')}`,
      })
      journal.append(entry)
      take(entry)
      if (journal.isLong()) shorten()
      tell(entry.events)
      return result
    },

    /**
     * Simulates the passing of time by making all records older. Open pages are told to reload
     * everything.
     */
    age(byMs: number) {
      const entry = shiftTimes(everything(), byMs)
      counts = { ...counts, events: counts.events + 1, resyncBelow: counts.events + 1 }
      events = []
      take({ ...entry, counts })
      journal.rewrite(everything())
      tell([])
    },

    /** Removes all records but keeps the counts, so that new events never reuse old ids. */
    clear() {
      for (const table of tableNames(tables)) tables[table].clear()
      events = []
      counts = { ...counts, events: counts.events + 1, resyncBelow: counts.events + 1 }
      journal.rewrite(everything())
      tell([])
    },

    /** Copies the whole store to another file in the same folder, and returns its path. */
    keepCopy: (name: string) => journal.keepCopy(name),

    events: () => events,
    newestEventId: () => counts.events,
    /** Pages with a cursor below this have missed events that the log no longer holds. */
    resyncBelow: () => Math.max(counts.resyncBelow, (events[0]?.id ?? 0) - 1),
    seed: () => counts.seed,

    /** Calls the listener after every commit with its events, and with none when time passes. */
    onCommit(listener: (events: StoredEvent[]) => void) {
      listeners.add(listener)
      return () => listeners.delete(listener)
    },
  }
}

const tableNames = (tables: ReturnType<typeof emptyTables>) =>
  Object.keys(tables).filter((name): name is TableName => name in tables)
