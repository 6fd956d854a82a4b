import { renameRules } from '../settings/standing-rules.ts'
import type { Change, Store } from '../store/store.ts'
import type { StoredProduct } from './stored-product.ts'

/** Renames a product. Its rules move to the new name, and the old name still refers to it. */
export function renameProduct(
  store: Store,
  change: Change,
  before: StoredProduct,
  changed: StoredProduct,
) {
  const { isUnnamed: _, ...named } = changed
  renameRules(store, change, before, changed.name)
  const former = { name: before.name, until: change.at }
  const formerNames = [...(before.formerNames ?? []), former]
  return change.put('products', { ...named, formerNames })
}
