import { LIBRARY_ZIP_MAX_ITEMS } from '@plivan/contract/records/library-actions.ts'
import type { LibraryDownload, LibraryItem } from '@plivan/contract/records/library.ts'
import { useState } from 'react'
import { api } from '../../core/api/api.ts'
import { getTransport } from '../../core/transport/transport.ts'
import { toast } from '../../kit/layers/toast.tsx'
import { showFailure } from '../../work/answers/show-result.ts'
import { downloadFailureOutcome, libraryDownloadFinished } from './download-event.ts'
import { EXPORT_COPY as COPY } from './export-copy.ts'

/** Saves what the server has made ready. */
function saveLibraryDownload(
  { kind, path, filename, ticket }: LibraryDownload,
  signal?: AbortSignal,
) {
  const { download, downloadPost } = getTransport()
  return kind === 'file'
    ? download(path, filename, signal)
    : downloadPost(path, filename, { ticket: ticket ?? '' }, signal)
}

/** Tells the operator when the server would refuse to pack so many items. */
function libraryPicksTooMany(total: number) {
  if (total <= LIBRARY_ZIP_MAX_ITEMS) return false
  showFailure(COPY.tooMany(total, LIBRARY_ZIP_MAX_ITEMS), 'library_download_too_many')
  libraryDownloadFinished({ method: 'selection', outcome: 'too_many', total })
  return true
}

/** Saves picked items as one file: an archive, or the item's own file when it is one. */
export async function downloadLibraryPicks(items: readonly LibraryItem[]) {
  const total = items.length
  if (total === 0 || libraryPicksTooMany(total)) return
  try {
    const link = await api.library.download(items.map(({ id }) => id))
    const { cancelled } = await saveLibraryDownload(link)
    // It may have taken long, and closing the window before would have ended it.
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
    showFailure(error, 'library_download', COPY.downloadFailed)
    libraryDownloadFinished({ method: 'selection', total, ...downloadFailureOutcome(error) })
  }
}

/** One download of an item at a time. */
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
