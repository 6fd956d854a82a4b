import { useEffect } from 'react'
import { Button } from '../../kit/buttons/button.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { Spinner } from '../../kit/progress/spinner.tsx'
import { IMPORT_COPY as COPY } from './import-copy.ts'
import { pendingImportCount } from './import-rows.ts'
import { importActions, useLibraryImport } from './import-store.ts'
import { reportInterruptedImports } from './interrupted-imports.ts'

/**
 * Opens the import window. While the window is closed, the button shows how many files are still
 * being imported.
 */
export function ImportButton() {
  const pending = useLibraryImport(({ open, rows }) => (open ? 0 : pendingImportCount(rows)))
  useEffect(() => reportInterruptedImports(useLibraryImport.getState().rows), [])
  return (
    <Button title={COPY.buttonTitle} onClick={importActions.open}>
      {pending > 0 ? <Spinner /> : <Icon name="upload" />}
      {pending > 0 ? COPY.running(pending) : COPY.button}
    </Button>
  )
}
