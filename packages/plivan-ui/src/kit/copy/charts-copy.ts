export const chartsCopy = {
  /** In place of a bar. */
  noDataYet: 'No data yet',
  /** In place of a single figure. */
  noValue: '-',
}
