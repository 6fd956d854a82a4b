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

/**
 * Tells the operator, and returns true, if there are more items than the server packs into one
 * archive.
 */
function libraryPicksTooMany(total: number) {
  if (total <= LIBRARY_ZIP_MAX_ITEMS) return false
  showFailure(COPY.tooMany(total, LIBRARY_ZIP_MAX_ITEMS), 'library_download_too_many')
  libraryDownloadFinished({ method: 'selection', outcome: 'too_many', total })
  return true
}

/** Saves picked items as one file: an archive, or the item's own file if only one was picked. */
export async function downloadLibraryPicks(items: readonly LibraryItem[]) {
  const total = items.length
  if (total === 0 || libraryPicksTooMany(total)) return
  try {
    const link = await api.library.download(items.map(({ id }) => id))
    const { cancelled } = await saveLibraryDownload(link)
    // Says that the file is complete: a download can take long, and closing the window earlier
    // would have ended it.
    if (!cancelled) {
      const leftOut = total - link.count
      toast.success(COPY.progress.done(link.count), {
        // Such as one that a colleague has deleted since.
        ...(leftOut > 0 && { description: COPY.progress.leftOut(leftOut) }),
      })
    }
    libraryDownloadFinished({
      method: 'selection',
      total,
      ...(cancelled ? { outcome: 'cancelled' } : { outcome: 'handed_off', done: link.count }),
    })
  } catch (error) {
    // A download changes nothing, so this is true even if no answer came.
    toast.error(COPY.downloadFailed(downloadReason(error)), { source: 'library_download', error })
    libraryDownloadFinished({ method: 'selection', total, ...downloadFailureOutcome(error) })
  }
}

/** Downloads an item, and ignores further clicks until that is done. */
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
