import { extname } from 'node:path'
import { withoutDeviceName } from '@plivan/contract/device-names.ts'
import type { LibraryExportSorting } from '@plivan/contract/records/library-actions.ts'
import type { StoredProduct } from '../../products/stored-product.ts'
import { nameOf, type StoredItem } from '../stored-item.ts'

const NAME_MAX = 100
const NO_PRODUCT = 'No product'
const TYPES = { image: 'Pictures', video: 'Videos' }

type Filed = Pick<StoredProduct, 'slug' | 'name' | 'category'>

/** Returns the name under which a row's file is saved. */
export const fileNameOf = (item: StoredItem) =>
  `${plainName(nameOf(item)) || 'creative'}${extname(new URL(item.url).pathname)}`

/** Returns the folder that a file is sorted into, or undefined for none. */
export function folderOf(item: StoredItem, sorting: LibraryExportSorting, products: Filed[]) {
  if (sorting === 'none') return undefined
  if (sorting === 'type') return TYPES[item.media]
  const product = products.find(({ slug }) => slug === item.product)
  const name = (sorting === 'category' && product?.category) || (product?.name ?? item.product)
  return plainName(name) || NO_PRODUCT
}

/** Numbers duplicate paths. Ignores case, because some file systems do. */
export function uniquePaths(paths: string[]) {
  const taken = new Set<string>()
  return paths.map((path) => {
    const ending = extname(path)
    const stem = path.slice(0, path.length - ending.length)
    let unique = path
    for (let count = 2; taken.has(unique.toLowerCase()); count += 1) {
      unique = `${stem}-${count}${ending}`
    }
    taken.add(unique.toLowerCase())
    return unique
  })
}

/** Removes everything that is not allowed in file names on every system. */
export const plainName = (text: string) =>
  withoutDeviceName(
    Array.from(text.replace(/[\p{Cc}<>:"/\\|?*]+/gu, ' ').replace(/\s+/g, ' '))
      .slice(0, NAME_MAX)
      .join('')
      .replace(/^[\s.]+|[\s.]+$/g, ''),
  )
