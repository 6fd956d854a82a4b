import type { SaveTarget } from './runtime.ts'
import { writeFileAtomically } from './write-file-atomically.ts'

/** A save target to which this process writes directly, without the browser. */
export const fileTarget = (path: string): SaveTarget => ({
  path,
  write: (body) => writeFileAtomically(path, body),
  discard: async () => {},
})
