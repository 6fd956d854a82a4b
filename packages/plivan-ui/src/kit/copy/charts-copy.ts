export const chartsCopy = {
  /** Shown instead of a bar. */
  noDataYet: 'No data yet',
  /** Shown instead of a single figure. */
  noValue: '-',
}
