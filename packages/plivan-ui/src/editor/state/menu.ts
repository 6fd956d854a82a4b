import type { Target } from '../document/split-trim.ts'

/** The menu that a right click opened. */
export interface OpenMenu {
  /** Where the pointer was, in px of the window. */
  at: { x: number; y: number }
  target: Target
  /** Where the playhead stood. */
  seconds: number
}
