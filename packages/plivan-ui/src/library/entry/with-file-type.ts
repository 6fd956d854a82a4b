import { importTypeOf } from '../import/import-checks.ts'

/** Adds a missing file type: the server relies on it, but not every system reports one. */
export function withFileType(file: File) {
  const type = importTypeOf(file)
  return file.type || !type ? file : new File([file], file.name, { type })
}
