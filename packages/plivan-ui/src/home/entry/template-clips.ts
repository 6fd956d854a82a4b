const FILMS = import.meta.glob<string>('../templates/*.mp4', {
  query: '?inline',
  import: 'default',
})

/**
 * By template id, what reads a built-in template's film as a data address. Each film loads when it is
 * first asked for.
 */
export const TEMPLATE_CLIPS: Partial<Record<string, () => Promise<string>>> = Object.fromEntries(
  Object.entries(FILMS).map(([path, read]) => [path.replace(/^.*\/|\.mp4$/g, ''), read]),
)
