import type { SaveTarget } from './runtime.ts'
import { writeFileWhole } from './write-file-whole.ts'

/** A place on the disk to which this process writes without the browser. */
export const fileTarget = (path: string): SaveTarget => ({
  path,
  write: (body) => writeFileWhole(path, body),
  discard: async () => {},
})
