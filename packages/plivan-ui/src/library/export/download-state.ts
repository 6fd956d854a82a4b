import type { LibraryExportSorting } from '@plivan/contract/records/library-actions.ts'
import type { LibraryItem } from '@plivan/contract/records/library.ts'

/** Where the items to save come from: picked tiles, or all that the filters show. */
export type DownloadMethod = 'selection' | 'download_all'

/** What the operator chose in the export window. */
export interface ExportChoice {
  /** The name of the new folder. */
  folder: string
  folders: LibraryExportSorting
  /** The folder around the new one; null for the downloads folder. */
  place: string | null
}

/** A file that was left out. */
export interface FileFailure {
  /** Relative to the new folder. */
  path: string
  message: string
}

interface Collected {
  /** The filters match more items than one export takes. */
  truncated: boolean
}

export interface Setup extends Collected {
  phase: 'setup'
  method: DownloadMethod
  found: number
  /** Null while they are still being looked for. */
  items: readonly LibraryItem[] | null
}

interface Counted extends Collected {
  folder: string
  total: number
  done: number
  failed: readonly FileFailure[]
}

export type Downloading = Counted & { phase: 'downloading' }

export type DownloadEnd =
  /** `location` is the folder on disk; empty when there was nothing to save. */
  | (Counted & { phase: 'done'; location: string })
  | { phase: 'cancelled'; folder: string | null; total: number; done: number }
  | { phase: 'error'; message: string }

export type DownloadAllState = { phase: 'idle' } | Setup | Downloading | DownloadEnd
