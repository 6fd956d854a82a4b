import type { SaveTarget } from './runtime.ts'
import { writeFileWhole } from './write-file-whole.ts'

/** A place on the disk that this process writes by itself. */
export const fileTarget = (path: string): SaveTarget => ({
  path,
  write: (body) => writeFileWhole(path, body),
  discard: async () => {},
})
