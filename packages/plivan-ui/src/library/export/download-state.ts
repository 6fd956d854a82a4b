import type { LibraryExportSorting } from '@plivan/contract/records/library-actions.ts'
import type { LibraryItem } from '@plivan/contract/records/library.ts'

/** Which items are saved: the selected tiles, or everything that matches the filters. */
export type DownloadMethod = 'selection' | 'download_all'

/** The operator's choices in the export window. */
export interface ExportChoice {
  /** The name of the new folder. */
  folder: string
  folders: LibraryExportSorting
  /** The parent of the new folder; null for the downloads folder. */
  place: string | null
}

/** A file that could not be saved. */
export interface FileFailure {
  /** Relative to the new folder. */
  path: string
  message: string
}

interface Collected {
  /** Whether the filters match more items than one export can hold. */
  truncated: boolean
}

export interface Setup extends Collected {
  phase: 'setup'
  method: DownloadMethod
  found: number
  /** Null while the items are still loading. */
  items: readonly LibraryItem[] | null
}

interface Counted extends Collected {
  folder: string
  total: number
  done: number
  failed: readonly FileFailure[]
}

export type Downloading = Counted & {
  phase: 'downloading'
  /** Whether a file waits until the server can be reached again. */
  isWaiting?: boolean
}

export type DownloadEnd =
  /** `location` is the folder on disk; empty if there was nothing to save. */
  | (Counted & { phase: 'done'; location: string })
  | { phase: 'cancelled'; folder: string | null; total: number; done: number }
  | { phase: 'error'; message: string }

export type DownloadAllState = { phase: 'idle' } | Setup | Downloading | DownloadEnd
