import { importTypeOf } from '../import/import-checks.ts'

/** Adds a missing media type, because the server needs it and not every system provides one. */
export function withFileType(file: File) {
  const type = importTypeOf(file)
  return file.type || !type ? file : new File([file], file.name, { type })
}
