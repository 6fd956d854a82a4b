/** Gives a feature its data. The pages work the same with the server's and with demo data. */
export interface FeatureAdapter<Snapshot> {
  /** Returns the same record until something changes. */
  getSnapshot: () => Snapshot
  subscribe: (listener: () => void) => () => void
  /** Reads what the snapshot still lacks. */
  load: () => Promise<Snapshot>
  /** Removes the data of the account. Not needed when the data is in stores that empty themselves. */
  reset?: () => void
}
