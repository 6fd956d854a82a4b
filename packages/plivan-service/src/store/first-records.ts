import type { ServiceModule } from '../module.ts'
import type { Store } from './store.ts'

/** Creates the first records of each module that has none yet. */
export function makeFirstRecords(store: Store, modules: ServiceModule[]) {
  for (const { name, records, seed } of modules) {
    if (store.get('seeded', name)) continue
    store.commit((change) => {
      seed?.(change)
      change.put('seeded', { id: name, edition: records?.edition ?? 1 })
    })
  }
}

/**
 * Removes the records of modules whose edition has changed, so that their first ones are created
 * again. Everything is copied first, and the console says where the copy is.
 */
export function removeOldRecords(store: Store, modules: ServiceModule[]) {
  const isOld = ({ name, records }: ServiceModule): boolean => {
    const seeded = store.get('seeded', name)
    if (!seeded || !records) return false
    const { edition, madeFrom = [] } = records
    return (
      (seeded.edition ?? 1) !== edition ||
      modules.some((other) => madeFrom.includes(other.name) && isOld(other))
    )
  }
  const old = modules.filter(isOld)
  if (old.length === 0) return

  const names = old.map(({ name }) => name).join(', ')
  const copy = store.keepCopy(`service-before-${new Date().toISOString().replaceAll(':', '-')}`)
  console.warn(
    `This version keeps other records of: ${names}. They begin again. What there was is in ${copy}`,
  )
  store.commit((change) => {
    for (const { name, records, steps = {} } of old) {
      for (const table of records?.tables ?? []) {
        for (const { id } of store.all(table)) change.remove(table, id)
      }
      for (const { id, kind } of store.all('steps')) {
        if (kind in steps) change.remove('steps', id)
      }
      change.remove('seeded', name)
    }
  })
}
