import { useState } from 'react'
import { Dialog, DialogContent } from '../../kit/layers/dialog.tsx'
import { DownloadProgress } from './download-progress.tsx'
import { ExportSetup } from './export-setup.tsx'
import type { DownloadAll } from './use-download-all.ts'

/** The export window, from choosing the folder to the outcome. */
export function LibraryDownloadDialog({ download }: { download: DownloadAll }) {
  const { state, start, cancel, reset } = download
  const isOpen = state.phase !== 'idle'
  // Keeps the last state visible while the window closes.
  const [shown, setShown] = useState(state)
  if (isOpen && state !== shown) setShown(state)
  const isRunning = shown.phase === 'downloading'
  const close = isRunning ? cancel : reset
  return (
    <Dialog open={isOpen} onOpenChange={(open) => !open && close()}>
      <DialogContent
        size="sm"
        showClose={!isRunning}
        onInteractOutside={(event) => isRunning && event.preventDefault()}
      >
        {shown.phase === 'setup' ? (
          <ExportSetup setup={shown} onStart={start} onCancel={reset} />
        ) : (
          shown.phase !== 'idle' && <DownloadProgress state={shown} onClose={close} />
        )}
      </DialogContent>
    </Dialog>
  )
}
