/** The texts of the kit's own components, the same on every page. */
export const PIECES_COPY = {
  filters: {
    bar: 'Filters',
    clearAll: 'Clear filters',
    clear: 'Clear',
    done: 'Done',
    search: 'Search',
    clearSearch: 'Clear search',
  },
  files: {
    retry: 'Try again',
    retryFile: (name: string) => `Try again: ${name}`,
    removeFile: (name: string) => `Remove ${name}`,
  },
  notice: { close: 'Close', retry: 'Try again' },
  discard: { sub: 'What you typed will be lost.', keep: 'Keep editing', discard: 'Discard' },
  figures: { better: 'better', worse: 'worse' },
  table: {
    tickAll: 'Pick all',
    tick: (name: string) => `Pick ${name}`,
    notChanged: 'Not changed',
    notAnAmount: 'Write an amount, like 12.50.',
  },
  days: {
    choose: 'Choose days',
    use: 'Use these days',
    before: 'Month before',
    next: 'Next month',
    weekdays: ['Mo', 'Tu', 'We', 'Th', 'Fr', 'Sa', 'Su'],
  },
}
