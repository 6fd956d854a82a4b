const SHEETS = import.meta.glob<string>('../looks/**/*.css', {
  query: '?inline',
  import: 'default',
  eager: true,
})

/** The rules of all looks, for the canvases that they are drawn on. */
export const KIT_CSS = Object.values(SHEETS).join('\n')
