/** A place for one file that the operator chose, or that an automated run gave. */
export interface SaveTarget {
  /** Where the file will stand, as an absolute path. */
  path: string
  /**
   * Writes the whole body. An older file of that name stays unharmed until the last byte is
   * there; when the body fails, the target leaves nothing behind and fails with it.
   */
  write(body: AsyncIterable<Uint8Array>): Promise<void>
  /** Gives the place up without writing anything. */
  discard(): Promise<void>
}

/** Asks where a file goes, with a suggested absolute path. Null when the operator cancelled. */
export type ChooseSaveTarget = (suggestedPath: string) => Promise<SaveTarget | null>
