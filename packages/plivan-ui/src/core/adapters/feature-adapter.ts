/** Provides a feature's data. Pages work the same with data from the server and with demo data. */
export interface FeatureAdapter<Snapshot> {
  /** Returns the same object until something changes. */
  getSnapshot: () => Snapshot
  subscribe: (listener: () => void) => () => void
  /** Loads what the snapshot still lacks. */
  load: () => Promise<Snapshot>
  /** Removes the account's data. Not needed if the data is in stores that clear themselves. */
  reset?: () => void
}
