import type { LibraryItem } from '@plivan/contract/records/library.ts'
import type { Upload } from '@plivan/contract/records/upload.ts'
import { create } from 'zustand'
import { track } from '../../core/analytics/track.ts'
import { api } from '../../core/api/api.ts'
import { errorMessage } from '../../core/errors/api-error.ts'
import { onSignOut } from '../../core/sign-out.ts'
import { toast } from '../../kit/layers/toast.tsx'
import { TooSlowError } from '../../kit/media/frame-reader.ts'
import { mediaSize } from '../../kit/media/media-size.ts'
import { showFailure } from '../../work/answers/show-result.ts'
import { withFileType } from '../entry/with-file-type.ts'
import { LIBRARY_COPY } from '../library-copy.ts'
import { importFilesAdded } from './import-checks.ts'
import { IMPORT_COPY as COPY } from './import-copy.ts'
import {
  importNext,
  pendingImportCount,
  type ImportProduct,
  type ImportRow,
  importRows,
  type ImportState,
  isEnded,
} from './import-rows.ts'
import { noteRunningImports } from './interrupted-imports.ts'
import { videoFormatOf } from './video-format.ts'

interface LibraryImport {
  rows: readonly ImportRow[]
  /** Whether the import window is open. */
  open: boolean
  /** Whether the window was closed after every file had ended, so that it opens empty next time. */
  finished: boolean
}

const NOTHING: LibraryImport = { rows: [], open: false, finished: false }

/**
 * The files that are being imported into the Library. The import continues while the operator is on
 * other pages.
 */
export const useLibraryImport = create<LibraryImport>()(() => NOTHING)

useLibraryImport.subscribe(({ rows }) => noteRunningImports(rows))

let lastId = 0
const nextId = () => (lastId += 1)
/** The ids of the rows that were started since the import was last idle. */
let currentBatch = new Set<number>()

const held = () => useLibraryImport.getState().rows
const show = (rows: readonly ImportRow[]) => useLibraryImport.setState({ rows })

function drop(isDropped: (row: ImportRow) => boolean) {
  for (const { preview } of held().filter(isDropped)) if (preview) URL.revokeObjectURL(preview)
  show(held().filter((row) => !isDropped(row)))
}

/** Does nothing if the row no longer exists, for example after a sign-out. */
const change = (id: number, next: (state: ImportState) => ImportState) =>
  show(held().map((row) => (row.id === id ? { ...row, state: next(row.state) } : row)))

export const importActions = {
  open: () => {
    if (useLibraryImport.getState().finished) drop(isEnded)
    useLibraryImport.setState({ open: true, finished: false })
  },

  /** Only closes the window. Running imports continue. */
  close: () =>
    useLibraryImport.setState({ open: false, finished: pendingImportCount(held()) === 0 }),

  /**
   * Called when the operator leaves the page. The rows stay, so that failed files can still be
   * retried.
   */
  leave: () => useLibraryImport.setState({ open: false }),

  add(files: readonly File[], product?: ImportProduct | null) {
    if (files.length === 0) return
    track('library_import_files_added', importFilesAdded(files))
    show([...held(), ...importRows(files, nextId, product)])
    startNext()
  },

  /**
   * Also applies to files that were added before the product was chosen, even if they are already
   * saved.
   */
  async chooseProduct(product: ImportProduct) {
    const early = held().filter((row) => !row.product)
    show(held().map((row) => (early.includes(row) ? { ...row, product } : row)))
    await Promise.all(
      early.flatMap(({ id, state }) =>
        state.status === 'done' ? setLateProduct(id, state.item) : [],
      ),
    )
    startNext()
  },

  retry(id: number) {
    change(id, (state) =>
      state.status === 'error' && !state.refused ? { status: 'waiting' } : state,
    )
    startNext()
  },

  remove: (id: number) => drop((row) => row.id === id && isEnded(row)),

  clear: () => drop(isEnded),
}

function startNext() {
  for (const row of importNext(held())) {
    currentBatch.add(row.id)
    void run(row)
  }
  if (pendingImportCount(held()) === 0) endRound()
}

async function run({ id, file, name, media, upload: earlier }: ImportRow) {
  const isThere = () => held().some((row) => row.id === id)
  change(id, () => ({ status: 'uploading', progress: 0 }))
  const isReadable = media !== undefined && (await canBeShown(file, media))
  if (!isThere()) return
  if (!isReadable) {
    const format = await formatOf(file)
    refuseUnreadable(id, format ? COPY.refusals.format(format) : COPY.refusals.type)
    return startNext()
  }
  try {
    const { id: uploadId } = earlier ?? (await upload(id, file))
    if (!isThere()) return
    change(id, () => ({ status: 'saving' }))
    // An earlier attempt may have succeeded even though its answer was lost.
    const saved = earlier && (await findSaved(earlier, { name, media }))
    const product = saved ? saved.product : productOf(id)
    const body = { name, creative: true, ...(product && { product }) }
    const item = saved ?? (await api.uploads.library(uploadId, body))
    change(id, () => ({ status: 'done', item }))
    if (!product) await setLateProduct(id, item)
  } catch (error) {
    change(id, () => ({ status: 'error', error: errorMessage(error), refused: false }))
  }
  if (isThere()) startNext()
}

/**
 * Finds a file that the server has already saved. Some servers give it a new id; it is then matched
 * by name, unless the item belongs to another row.
 */
function findSaved({ id, createdAt }: Upload, { name, media }: Pick<ImportRow, 'name' | 'media'>) {
  const isOther = (item: LibraryItem) =>
    held().some(
      (row) =>
        row.upload?.id === item.variantId ||
        (row.state.status === 'done' && row.state.item.id === item.id),
    )
  return api.uploads.findInLibrary(
    (item) =>
      item.variantId === id ||
      (item.name === name &&
        item.media === media &&
        Date.parse(item.createdAt) >= Date.parse(createdAt) &&
        !isOther(item)),
  )
}

const productOf = (id: number) => held().find((row) => row.id === id)?.product?.slug

/** Sets the product of a file that was saved before the product was chosen. */
async function setLateProduct(id: number, saved: LibraryItem) {
  const product = productOf(id)
  if (!product) return
  change(id, () => ({ status: 'saving' }))
  let item = saved
  try {
    item = await api.library.setProduct(saved.id, product)
  } catch (error) {
    show(held().map((row) => (row.id === id ? { ...row, product: null } : row)))
    showFailure(error, 'library_import_product', LIBRARY_COPY.card.productFailed)
  }
  change(id, () => ({ status: 'done', item }))
}

async function upload(id: number, file: File) {
  const uploaded = await api.uploads.file(withFileType(file), (percent) => {
    const progress = Math.min(Math.max(Math.round(percent), 0), 100)
    // A late progress report must not reset a row that is already being saved.
    change(id, (state) =>
      state.status === 'uploading' ? { status: 'uploading', progress } : state,
    )
  })
  show(held().map((row) => (row.id === id ? { ...row, upload: uploaded } : row)))
  return uploaded
}

/** Whether this device can open the file. Its extension may not match its content. */
async function canBeShown(file: File, kind: 'image' | 'video') {
  const url = URL.createObjectURL(file)
  try {
    await mediaSize({ kind, url })
    return true
  } catch (error) {
    // On a busy computer or in a hidden window, even a valid video may not load in time.
    return error instanceof TooSlowError && canPlay(await formatOf(file))
  } finally {
    URL.revokeObjectURL(url)
  }
}

const formatOf = (file: File) => videoFormatOf(file).catch(() => undefined)

const HEVC_TYPE = 'video/mp4; codecs="hvc1.1.6.L93.B0"'
/** Many phones record in HEVC, which not every computer can play. */
const canPlay = (format: string | undefined) =>
  !format || (format === 'HEVC' && document.createElement('video').canPlayType(HEVC_TYPE) !== '')

function refuseUnreadable(id: number, error: string) {
  const { preview } = held().find((row) => row.id === id) ?? {}
  if (preview) URL.revokeObjectURL(preview)
  const state = { status: 'error', error, refused: true } as const
  show(held().map((row) => (row.id === id ? { ...row, preview: null, state } : row)))
}

function endRound() {
  const rows = held().filter(({ id }) => currentBatch.has(id))
  currentBatch = new Set()
  // If the window is open, it already shows the outcome.
  if (rows.length === 0 || useLibraryImport.getState().open) return
  const added = rows.filter(({ state }) => state.status === 'done').length
  if (added > 0) toast.success(COPY.settled(added))
  if (added < rows.length) {
    showFailure(COPY.settledFailed(rows.length - added), 'library_import')
  }
}

onSignOut(() => {
  currentBatch = new Set()
  drop(() => true)
  useLibraryImport.setState(NOTHING)
})
