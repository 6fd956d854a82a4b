import { appendFileSync, type PathOrFileDescriptor, statSync } from 'node:fs'
import { join } from 'node:path'
import { expect, test } from 'vitest'
import { temporaryFolder } from '../testing/test-service.ts'
import { NotStored, openJournal } from './journal.ts'
import { openStore } from './store.ts'

const open = (folder: string) => openStore({ folder, seed: 'test', now: () => Date.parse(NOW) })
const NOW = '2026-03-02T09:00:00.000Z'

const slot = (value: string) => ({ id: 'user/notes', value })

test('a restart keeps all records and events, even when the last line is incomplete', () => {
  const folder = temporaryFolder()
  const first = open(folder)
  first.commit((change) => {
    change.put('stateSlots', slot('one'))
    change.emit('shop', { type: 'ticket.created', ticketId: 't' })
  })
  first.commit((change) => change.put('stateSlots', slot('two')))
  appendFileSync(join(folder, 'service.jsonl'), '{"writes":[{"table":"stateSl')

  const second = open(folder)
  expect(second.get('stateSlots', 'user/notes')).toMatchObject({
    value: 'two',
    revision: 2,
    createdAt: NOW,
  })
  second.commit((change) => change.emit('shop', { type: 'ticket.deleted', ticketId: 't' }))
  expect(
    open(folder)
      .events()
      .map(({ id }) => id),
  ).toEqual([2, 3])
})

test('the journal stays whole after the disk was full for a moment', () => {
  const folder = temporaryFolder()
  let room = Infinity
  const add = (path: PathOrFileDescriptor, line: string | Uint8Array) => {
    appendFileSync(path, line.slice(0, room))
    if (room < line.length) throw new Error('ENOSPC')
  }
  const journal = openJournal<number[]>(folder, add)
  journal.append([1])
  room = 3
  expect(() => journal.append([2, 2, 2])).toThrow(NotStored)
  room = Infinity
  journal.append([3])
  expect(openJournal(folder).read()).toEqual([[1], [3]])
})

test('a commit that fails stores nothing', () => {
  const store = open(temporaryFolder())
  const failing = () =>
    store.commit((change) => {
      change.put('stateSlots', slot('half'))
      change.emit('shop', { type: 'ticket.created' })
      throw new Error('no')
    })
  expect(failing).toThrow('no')
  expect([store.all('stateSlots'), store.events(), store.newestEventId()]).toEqual([[], [], 1])
})

test('the journal and the event log stay short after many changes', () => {
  const folder = temporaryFolder()
  const store = open(folder)
  const value = 'x'.repeat(2 ** 20)
  for (let round = 0; round < 70; round += 1) {
    store.commit((change) => {
      change.put('stateSlots', slot(value))
      for (let sent = 0; sent < 600; sent += 1) {
        change.emit('shop', { type: 'execution.progress' })
      }
    })
  }
  expect(statSync(join(folder, 'service.jsonl')).size).toBeLessThan(50 * 2 ** 20)
  expect(store.events().length).toBeLessThan(31_000)
  expect(store.events().at(-1)?.id).toBe(store.newestEventId())
  expect(open(folder).events().at(-1)).toEqual(store.events().at(-1))
})

test('letting time pass makes all times earlier, also those within values', () => {
  const folder = temporaryFolder()
  const store = open(folder)
  store.commit((change) => change.put('stateSlots', { ...slot(''), value: { seenAt: NOW, n: 1 } }))
  const seen = store.newestEventId()
  store.age(60_000)

  const minuteAgo = '2026-03-02T08:59:00.000Z'
  const aged = { createdAt: minuteAgo, value: { seenAt: minuteAgo, n: 1 } }
  expect(store.get('stateSlots', 'user/notes')).toMatchObject(aged)
  expect(open(folder).get('stateSlots', 'user/notes')).toMatchObject(aged)
  expect(store.resyncBelow()).toBeGreaterThan(seen)
})

test('clearing removes the records but keeps the counts', () => {
  const store = open(temporaryFolder())
  const write = () =>
    store.commit((change) => {
      change.emit('shop', { type: 'ticket.created' })
      return change.newId('ticket')
    })
  const id = write()
  const event = store.newestEventId()
  store.clear()
  expect(store.events()).toEqual([])
  expect(write()).not.toBe(id)
  expect(store.newestEventId()).toBeGreaterThan(event)
})
