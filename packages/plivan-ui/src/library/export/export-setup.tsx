import { Button } from '../../kit/buttons/button.tsx'
import {
  DialogDescription,
  DialogFooter,
  DialogHeader,
  DialogTitle,
} from '../../kit/layers/dialog.tsx'
import { Spinner } from '../../kit/progress/spinner.tsx'
import { LIBRARY_DOWNLOAD_MAX_ITEMS } from './collect-library-items.ts'
import type { ExportChoice, Setup } from './download-state.ts'
import { EXPORT_COPY } from './export-copy.ts'
import { ExportForm } from './export-form.tsx'
import type { ExportCatalogue } from './names/export-product.ts'

const COPY = EXPORT_COPY.window

interface ExportSetupProps {
  setup: Setup
  onStart: (choice: ExportChoice, products: ExportCatalogue) => void
  onCancel: () => void
}

/** Shows how many items were found and asks how to save them. */
export const ExportSetup = ({ setup, onStart, onCancel }: ExportSetupProps) => (
  <>
    <DialogHeader>
      <DialogTitle>{COPY.title}</DialogTitle>
      <DialogDescription>{foundLine(setup)}</DialogDescription>
    </DialogHeader>
    {setup.truncated && <TruncatedLine />}
    {setup.items && setup.items.length > 0 ? (
      <ExportForm items={setup.items} onStart={onStart} onCancel={onCancel} />
    ) : (
      <>
        {!setup.items && (
          <div className="flex h-40 items-center justify-center">
            <Spinner size="lg" />
          </div>
        )}
        <DialogFooter>
          <Button variant="ghost" onClick={onCancel}>
            {COPY.cancel}
          </Button>
        </DialogFooter>
      </>
    )}
  </>
)

function foundLine({ items, found, method }: Setup) {
  if (!items) return COPY.looking(found)
  if (found === 0) return COPY.nothing
  return method === 'selection' ? COPY.picked(found) : COPY.found(found)
}

/** Says that the filters match more items than one export can hold. */
export const TruncatedLine = () => (
  <p className="text-13 text-amber-text">
    {EXPORT_COPY.progress.truncated(LIBRARY_DOWNLOAD_MAX_ITEMS)}
  </p>
)
