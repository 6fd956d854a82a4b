import { DISK_CLOSED } from '@plivan/contract/bridge.ts'
import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { api } from '../../core/api/api.ts'
import { deviceTimeZone } from '../../core/api/query.ts'
import { isAbortError, withSignal } from '../../core/errors/abort.ts'
import { errorMessage, isNetworkError, isPlivanApiError } from '../../core/errors/api-error.ts'
import { getTransport, type PlivanTransport } from '../../core/transport/transport.ts'
import { pause } from '../../lib/pause.ts'
import { downloadFailureOutcome, libraryDownloadFinished } from './download-event.ts'
import { downloadReason } from './download-reason.ts'
import type {
  DownloadEnd,
  Downloading,
  DownloadMethod,
  ExportChoice,
  FileFailure,
} from './download-state.ts'
import { EXPORT_COPY as COPY } from './export-copy.ts'
import type { ExportCatalogue } from './names/export-product.ts'
import { planLibraryExport } from './names/plan-library-export.ts'
import { runInParallel } from './run-in-parallel.ts'

export const LIBRARY_DOWNLOAD_PARALLEL = 4
const LOGGED_REASON_MAX = 1000
/** The waits before each new attempt while the server is away: about three minutes in all. */
const RETRY_AFTER_S = [2, 5, 10, 20, 30, 30, 30, 30, 30]

export interface ExportRequest {
  items: readonly LibraryItem[]
  truncated: boolean
  method: DownloadMethod
  choice: ExportChoice
  products: ExportCatalogue
}

/**
 * Writes items into a new folder. If one file fails, the export continues with the others, unless
 * the disk accepts no more files.
 */
export async function runLibraryExport(
  request: ExportRequest,
  signal: AbortSignal,
  report: (state: Downloading) => void,
  transport: Pick<PlivanTransport, 'folders' | 'fetchBytes'> = getTransport(),
): Promise<DownloadEnd> {
  const { items, truncated, method, choice, products } = request
  const total = items.length
  const failed: FileFailure[] = []
  /** Aborted when the disk accepts no more files. */
  const disk = new AbortController()
  const ended = AbortSignal.any([signal, disk.signal])
  let folder: string | null = null
  let done = 0
  /** Whether the server has been away for too long, so that the other files are tried only once. */
  let isAway = false
  const counted = () => ({
    folder: folder ?? choice.folder,
    total,
    done,
    failed: [...failed],
    truncated,
  })

  /** Tries again while the server is away, so that a short outage leaves out no files. */
  async function fetchFile(path: string) {
    let before = Infinity
    for (const seconds of isAway ? [] : RETRY_AFTER_S) {
      try {
        return await transport.fetchBytes(path, ended)
      } catch (error) {
        // If others have arrived since the second attempt began, the fault lies with this file.
        if (!isNetworkError(error) || done > before) throw error
      }
      report({ ...counted(), phase: 'downloading', isWaiting: true })
      await withSignal(pause(seconds * 1000), ended)
      before = Math.min(before, done)
    }
    isAway = true
    return transport.fetchBytes(path, ended)
  }

  function cancelled(): DownloadEnd {
    libraryDownloadFinished({ method, outcome: 'cancelled', total, done })
    return { phase: 'cancelled', folder, total, done }
  }

  function finished(location: string): DownloadEnd {
    const failedFiles = failed.length
    libraryDownloadFinished({ method, outcome: 'saved_folder', total, done, failedFiles })
    return { ...counted(), phase: 'done', location }
  }

  if (total === 0) return finished('')
  report({ ...counted(), phase: 'downloading' })
  try {
    const location = await transport.folders.create(choice.folder, choice.place)
    if (signal.aborted) return cancelled()
    folder = nameOf(location)

    const { folders } = choice
    const entries = planLibraryExport(items, {
      folders,
      products,
      ...deviceTimeZone(),
      frames: false,
    })
    await runInParallel(entries, LIBRARY_DOWNLOAD_PARALLEL, ended, async ({ item, path }) => {
      try {
        const bytes = await fetchFile(api.library.filePath(item.id))
        isAway = false
        await transport.folders.write(location, path, bytes)
        done += 1
      } catch (error) {
        if (isDiskClosed(error)) disk.abort(error)
        else if (!isAbortError(error)) failed.push(downloadFailure(path, error))
      }
      if (!ended.aborted) report({ ...counted(), phase: 'downloading' })
    })
    if (signal.aborted) return cancelled()
    disk.signal.throwIfAborted()
    return finished(location)
  } catch (error) {
    if (signal.aborted) return cancelled()
    libraryDownloadFinished({ method, total, done, ...downloadFailureOutcome(error) })
    const reason = errorMessage(error)
    const message =
      folder && done > 0 ? COPY.brokeOff({ done, total, folder, reason }) : COPY.failed(reason)
    return { phase: 'error', message }
  }
}

const isDiskClosed = (error: unknown) =>
  Object.values<string>(DISK_CLOSED).includes(errorMessage(error))

/** The folder's actual name, which ends in a number if the chosen name was taken. */
const nameOf = (path: string) => path.split(/[\\/]/).at(-1) ?? path

/** A short reason why a file was left out. */
function downloadFailure(path: string, error: unknown): FileFailure {
  const reason = errorMessage(error)
  const isGone = isPlivanApiError(error) && [404, 410].includes(error.status)
  const message = isGone ? COPY.gone : downloadReason(error)
  if (message !== reason) {
    const logged = reason.slice(0, LOGGED_REASON_MAX)
    console.warn('[plivan] a download left a file out', { path, reason: logged })
  }
  return { path, message }
}
