import { type DragEvent, useEffect, useState } from 'react'
import { Button } from '../../kit/buttons/button.tsx'
import {
  Dialog,
  DialogContent,
  DialogDescription,
  DialogFooter,
  DialogHeader,
  DialogTitle,
} from '../../kit/layers/dialog.tsx'
import { IMPORT_COPY as COPY } from './import-copy.ts'
import { ImportFiles } from './import-files.tsx'
import { pendingImportCount, type ImportProduct } from './import-rows.ts'
import { importActions, useLibraryImport } from './import-store.ts'

/** Imports the operator's own files into the Library. Closing the window does not stop the import. */
export function LibraryImportDialog() {
  const { open, rows } = useLibraryImport()
  const [product, setProduct] = useState<ImportProduct | null>(null)
  const [over, setOver] = useState(false)
  const [wasOpen, setWasOpen] = useState(open)
  const busy = pendingImportCount(rows) > 0
  if (open !== wasOpen) {
    setWasOpen(open)
    // The next files may belong to another product.
    if (open && !busy) setProduct(null)
  }
  useEffect(() => importActions.leave, [])
  const take = (files: readonly File[]) => importActions.add(files, product)
  const choose = (chosen: ImportProduct) => {
    setProduct(chosen)
    void importActions.chooseProduct(chosen)
  }

  function dragOver(event: DragEvent) {
    if (!event.dataTransfer.types.includes('Files')) return
    event.preventDefault()
    setOver(true)
  }

  function dragLeave({ currentTarget, relatedTarget }: DragEvent) {
    if (!(relatedTarget instanceof Node && currentTarget.contains(relatedTarget))) setOver(false)
  }

  return (
    <Dialog open={open} onOpenChange={importActions.close}>
      <DialogContent
        size="sm"
        highlight={over}
        // Uses the capture phase, because the drop area inside stops these events from bubbling.
        onDragOverCapture={dragOver}
        onDragLeaveCapture={dragLeave}
        onDropCapture={() => setOver(false)}
        onDrop={(event) => {
          event.preventDefault()
          take([...event.dataTransfer.files])
        }}
      >
        <DialogHeader>
          <DialogTitle>{COPY.title}</DialogTitle>
          <DialogDescription>{COPY.sub}</DialogDescription>
        </DialogHeader>
        <ImportFiles product={product} onProduct={choose} onFiles={take} />
        <DialogFooter className="mt-0">
          {busy && <span className="text-13 text-ink-3">{COPY.goesOn}</span>}
          <Button variant="primary" onClick={importActions.close}>
            {busy ? COPY.close : COPY.finish}
          </Button>
        </DialogFooter>
      </DialogContent>
    </Dialog>
  )
}
