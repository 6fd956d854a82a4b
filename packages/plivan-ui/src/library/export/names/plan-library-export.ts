import type { LibraryExportSorting } from '@plivan/contract/records/library-actions.ts'
import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { groupBy } from '../../../lib/group-by.ts'
import { libraryFramesOf } from '../../items/item-kind.ts'
import { libraryExportFileName } from './export-file-name.ts'
import {
  type ExportCatalogue,
  type ExportProduct,
  libraryExportProductOf,
} from './export-product.ts'
import { libraryExportSegment } from './safe-segment.ts'

const LIBRARY_EXPORT_FOLDER_MAX = 80
const LIBRARY_EXPORT_FOLDER_BYTES = 160
const LIBRARY_EXPORT_TYPE_FOLDER = { image: 'Pictures', video: 'Videos' }
const LIBRARY_EXPORT_NO_PRODUCT = 'No product'

/** A file to write. */
export interface LibraryExportEntry {
  item: LibraryItem
  url: string
  folder: string | null
  name: string
  /** Relative to the new folder, with "/" as the separator. */
  path: string
}

interface PlanOptions {
  folders: LibraryExportSorting
  products: ExportCatalogue
  timeZone?: string
  /** Whether each key frame becomes a separate file. */
  frames?: boolean
}

/** Plans the path of every file. All paths are unique on every file system. */
export function planLibraryExport(
  items: readonly LibraryItem[],
  { folders, products, timeZone, frames = true }: PlanOptions,
): LibraryExportEntry[] {
  const spellings = new Map<string, string>()
  const taken = new Set<string>()

  /** Some systems treat folders whose names differ only in case as one folder. */
  function sameSpelling(folder: string) {
    const key = asKey(folder)
    const known = spellings.get(key) ?? folder
    spellings.set(key, known)
    return known
  }

  function claim(folder: string | null, wanted: string) {
    const dot = wanted.lastIndexOf('.')
    for (let copy = 1; ; copy += 1) {
      const name = copy === 1 ? wanted : `${wanted.slice(0, dot)}-${copy}${wanted.slice(dot)}`
      const path = folder === null ? name : `${folder}/${name}`
      if (taken.has(asKey(path))) continue
      taken.add(asKey(path))
      return { name, path }
    }
  }

  return items.flatMap((item) => {
    const product = libraryExportProductOf(item, products)
    const asked = exportFolderOf(item, product, folders)
    const folder = asked === null ? null : sameSpelling(asked)
    const drawn = frames ? libraryFramesOf(item) : []
    const files =
      drawn.length > 1
        ? drawn.map((frame) => ({
            url: frame.url,
            wanted: libraryExportFileName(item, product, timeZone, frame),
          }))
        : [{ url: item.url, wanted: libraryExportFileName(item, product, timeZone) }]
    return files.map(({ url, wanted }) => ({ item, url, folder, ...claim(folder, wanted) }))
  })
}

const asKey = (path: string) => path.normalize('NFC').toLowerCase()

function exportFolderOf(
  { media }: Pick<LibraryItem, 'media'>,
  product: ExportProduct | null,
  folders: LibraryExportSorting,
) {
  if (folders === 'none') return null
  if (folders === 'type') return LIBRARY_EXPORT_TYPE_FOLDER[media]
  return (
    (folders === 'category' && folderName(product?.category)) ||
    folderName(product?.name) ||
    LIBRARY_EXPORT_NO_PRODUCT
  )
}

const folderName = (text: string | null | undefined) =>
  libraryExportSegment(text ?? '', LIBRARY_EXPORT_FOLDER_MAX, LIBRARY_EXPORT_FOLDER_BYTES)

export interface LibraryExportBranch {
  folder: string | null
  names: string[]
}

/** The planned files by folder, for a preview. */
export function libraryExportTree(entries: readonly LibraryExportEntry[]): LibraryExportBranch[] {
  return [...groupBy(entries, ({ folder }) => folder)]
    .map(([folder, files]) => ({ folder, names: files.map(({ name }) => name) }))
    .sort((a, b) => lastOf(a) - lastOf(b) || compareNames(a.folder ?? '', b.folder ?? ''))
}

const lastOf = ({ folder }: LibraryExportBranch) => Number(folder === LIBRARY_EXPORT_NO_PRODUCT)

const compareNames = new Intl.Collator(undefined, { sensitivity: 'base' }).compare
