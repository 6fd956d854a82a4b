import { importTypeOf } from '../import/import-checks.ts'

/** The server goes by the type, which not every system tells. */
export function typedFile(file: File) {
  const type = importTypeOf(file)
  return file.type || !type ? file : new File([file], file.name, { type })
}
