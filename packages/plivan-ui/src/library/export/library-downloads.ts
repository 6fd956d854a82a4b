import { LIBRARY_ZIP_MAX_ITEMS } from '@plivan/contract/records/library-actions.ts'
import type { LibraryDownload, LibraryItem } from '@plivan/contract/records/library.ts'
import { useState } from 'react'
import { api } from '../../core/api/api.ts'
import { getTransport } from '../../core/transport/transport.ts'
import { toast } from '../../kit/layers/toast.tsx'
import { showFailure } from '../../work/answers/show-result.ts'
import { downloadFailureOutcome, libraryDownloadFinished } from './download-event.ts'
import { downloadReason } from './download-reason.ts'
import { EXPORT_COPY as COPY } from './export-copy.ts'

/** Saves a file or an archive that the server has prepared. */
function saveLibraryDownload(
  { kind, path, filename, ticket }: LibraryDownload,
  signal?: AbortSignal,
) {
  const { download, downloadPost } = getTransport()
  return kind === 'file'
    ? download(path, filename, signal)
    : downloadPost(path, filename, { ticket: ticket ?? '' }, signal)
}

/** Shows an error and returns true if there are more items than the server packs into one archive. */
function libraryPicksTooMany(total: number) {
  if (total <= LIBRARY_ZIP_MAX_ITEMS) return false
  showFailure(COPY.tooMany(total, LIBRARY_ZIP_MAX_ITEMS), 'library_download_too_many')
  libraryDownloadFinished({ method: 'selection', outcome: 'too_many', total })
  return true
}

/**
 * Saves the selected items as one file: an archive, or the item's own file if only one is selected.
 */
export async function downloadLibraryPicks(items: readonly LibraryItem[]) {
  const total = items.length
  if (total === 0 || libraryPicksTooMany(total)) return
  try {
    const link = await api.library.download(items.map(({ id }) => id))
    const { cancelled } = await saveLibraryDownload(link)
    // Tells the operator that the file is complete. A download can take long, and closing the
    // window earlier would have cancelled it.
    if (!cancelled) {
      const leftOut = total - link.count
      toast.success(COPY.progress.done(link.count), {
        // For example, items that a colleague has deleted in the meantime.
        ...(leftOut > 0 && { description: COPY.progress.leftOut(leftOut) }),
      })
    }
    libraryDownloadFinished({
      method: 'selection',
      total,
      ...(cancelled ? { outcome: 'cancelled' } : { outcome: 'handed_off', done: link.count }),
    })
  } catch (error) {
    // A download changes nothing on the server, so this message is true even if no answer arrived.
    toast.error(COPY.downloadFailed(downloadReason(error)), { source: 'library_download', error })
    libraryDownloadFinished({ method: 'selection', total, ...downloadFailureOutcome(error) })
  }
}

/** Downloads an item, and ignores further clicks until the download ends. */
export function useLibraryDownload(item: LibraryItem) {
  const [downloading, setDownloading] = useState(false)
  async function download() {
    if (downloading) return
    setDownloading(true)
    await downloadLibraryPicks([item])
    setDownloading(false)
  }
  return { downloading, download: () => void download() }
}
