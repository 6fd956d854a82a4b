import { readdirSync } from 'node:fs'
import { expect, test, vi } from 'vitest'
import type { ServiceModule } from '../module.ts'
import { createModules } from '../modules.ts'
import { startTestService, temporaryFolder } from '../testing/test-service.ts'
import { makeFirstRecords, removeOldRecords } from './first-records.ts'
import { openStore } from './store.ts'
import { emptyTables } from './tables.ts'

test('only records that no longer fit are reset, and a copy of everything is kept', () => {
  const told = vi.spyOn(console, 'warn').mockImplementation(() => {})
  const folder = temporaryFolder()
  const modules = (notes: number): ServiceModule[] => [
    {
      name: 'notes',
      records: { edition: notes, tables: ['stateSlots'] },
      seed: (change) => change.put('stateSlots', { id: 'first', value: notes }),
      steps: { remind: () => {} },
    },
    { name: 'pins', records: { edition: 1, tables: ['ticketReads'], madeFrom: ['notes'] } },
    { name: 'sales', records: { edition: 1, tables: ['sales'] } },
  ]
  const start = (notes: number) => {
    const store = openStore({ folder, now: Date.now })
    removeOldRecords(store, modules(notes))
    makeFirstRecords(store, modules(notes))
    return store
  }
  start(1).commit((change) => {
    change.put('stateSlots', { id: 'own', value: 'a month of work' })
    change.put('ticketReads', { id: 'pin', readAt: change.at })
    change.put('sales', { id: '', name: '', line: '', tag: '', before: null, endsAt: '' })
    change.put('steps', { id: 'soon', kind: 'remind', subject: 'own', dueAt: change.at })
  })
  expect(start(1).all('stateSlots')).toHaveLength(2)
  expect(told).not.toHaveBeenCalled()

  const store = start(2)
  expect(store.all('stateSlots')).toMatchObject([{ id: 'first', value: 2 }])
  expect([store.all('ticketReads'), store.all('steps')]).toEqual([[], []])
  expect(store.all('sales')).toHaveLength(1)
  const copy = readdirSync(folder).find((name) => name.startsWith('service-before-'))
  expect(told.mock.calls).toEqual([[expect.stringContaining(copy ?? 'no copy')]])
  start(2)
  expect(told).toHaveBeenCalledOnce()
})

test('each table belongs to one module', async () => {
  const { service } = await startTestService()
  const tables = createModules(service).flatMap(({ records }) => records?.tables ?? [])
  expect([...tables, 'seeded', 'steps'].sort()).toEqual(Object.keys(emptyTables()).sort())
})
