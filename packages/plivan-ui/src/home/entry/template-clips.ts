const FILMS = import.meta.glob<string>('../templates/*.mp4', {
  query: '?inline',
  import: 'default',
})

/** Functions by template id that load the film of a built-in template as a data URL. */
export const TEMPLATE_CLIPS: Partial<Record<string, () => Promise<string>>> = Object.fromEntries(
  Object.entries(FILMS).map(([path, read]) => [path.replace(/^.*\/|\.mp4$/g, ''), read]),
)
