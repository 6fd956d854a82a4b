import type { LibraryItem } from '@plivan/contract/records/library.ts'
import type { Product } from '@plivan/contract/records/product.ts'
import type { Upload } from '@plivan/contract/records/upload.ts'
import { importMediaOf, importProblem } from './import-checks.ts'

/** More parallel uploads would only slow each other down. */
const IMPORTS_AT_ONCE = 4

export type ImportProduct = Pick<Product, 'slug' | 'name' | 'imageUrl'>

export type ImportState =
  | { status: 'waiting' | 'saving' }
  | { status: 'uploading'; progress: number }
  | { status: 'done'; item: LibraryItem }
  /** `refused`: the file was never uploaded and cannot be retried. */
  | { status: 'error'; error: string; refused: boolean }

/** A file that is being imported into the Library. */
export interface ImportRow {
  id: number
  file: File
  name: string
  product: ImportProduct | null
  media: 'image' | 'video' | undefined
  /** The local preview of a picture that is not uploaded yet. */
  preview: string | null
  /** The uploaded file, once the server has it. A retry continues from there. */
  upload?: Upload
  state: ImportState
}

export const importRows = (
  files: readonly File[],
  nextId: () => number,
  product: ImportProduct | null = null,
) =>
  files.map((file): ImportRow => {
    const error = importProblem(file)
    const media = importMediaOf(file)
    return {
      id: nextId(),
      file,
      name: fileTitle(file.name) || file.name,
      product,
      media,
      preview: media === 'image' && !error ? URL.createObjectURL(file) : null,
      state: error ? { status: 'error', error, refused: true } : { status: 'waiting' },
    }
  })

/** "first_cup-kitchen.mp4" becomes "first cup kitchen". */
const fileTitle = (name: string) =>
  name
    .normalize()
    .replace(/\.[^.]*$/, '')
    .replace(/[_\s-]+/g, ' ')
    .trim()

const isRunning = ({ state }: ImportRow) =>
  state.status === 'uploading' || state.status === 'saving'
const isWaiting = ({ state }: ImportRow) => state.status === 'waiting'

/** Whether the import has ended, successfully or not. */
export const isEnded = (row: ImportRow) => !isRunning(row) && !isWaiting(row)

export const pendingImportCount = (rows: readonly ImportRow[]) =>
  rows.filter((row) => !isEnded(row)).length

/** The waiting rows that may start now. */
export const importNext = (rows: readonly ImportRow[]) =>
  rows.filter(isWaiting).slice(0, Math.max(IMPORTS_AT_ONCE - rows.filter(isRunning).length, 0))
