/**
 * The texts of the list that shows each requested video or picture. Nouns are passed in the
 * singular.
 */
export const OVERVIEW_COPY = {
  label: (noun: string) => `What became of each ${noun}`,
  show: 'Show each one',
  hide: 'Hide them',
  topUp: 'Get credits',
  filters: {
    label: (noun: string) => `Which ${noun}s to show`,
    all: 'All',
    made: 'Made',
    making: 'Being made',
    not_made: 'Not made',
  },
  empty: (noun: string) => `No ${noun} has begun yet`,
  ready: 'Ready to use',
  making: 'On its way',
  /** Shown for a video that stopped after its key frames. */
  afterFrames: 'The key frames are done',
  open: 'Open',
  openName: (name: string) => `Open ${name}`,
}
