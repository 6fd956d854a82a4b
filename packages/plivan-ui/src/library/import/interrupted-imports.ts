import { z } from 'zod'
import { createUserStorage } from '../../core/storage/user-storage.ts'
import { showFailure } from '../../work/answers/show-result.ts'
import { IMPORT_COPY } from './import-copy.ts'
import { type ImportRow, isEnded } from './import-rows.ts'

/** The names of files that are being imported, in case the application closes before they are done. */
const runningImports = createUserStorage('import-under-way', z.array(z.string()))

export function noteRunningImports(rows: readonly ImportRow[]) {
  const names = rows.filter((row) => !isEnded(row)).map(({ name }) => name)
  runningImports.write(names.length > 0 ? names : null)
}

/** After a restart, tells the operator which files have to be chosen again. */
export function reportInterruptedImports(rows: readonly ImportRow[]) {
  const names = runningImports.read()
  if (!names || rows.length > 0) return
  showFailure(IMPORT_COPY.brokenOff(names), 'library_import')
  runningImports.write(null)
}
