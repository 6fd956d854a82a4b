const SHEETS = import.meta.glob<string>('../looks/**/*.css', {
  query: '?inline',
  import: 'default',
  eager: true,
})

/** The CSS of all looks, for the canvases that show them. */
export const KIT_CSS = Object.values(SHEETS).join('\n')
