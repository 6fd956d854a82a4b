import type { LibraryItem } from '@plivan/contract/records/library.ts'

const KNOWN = ['.jpg', '.jpeg', '.png', '.webp', '.gif', '.svg', '.mp4', '.mov', '.webm', '.m4v']
const USUAL = { image: '.png', video: '.mp4' }

/** The file's extension in lower case, including the dot. */
export function libraryExtension({ url, media }: Pick<LibraryItem, 'url' | 'media'>) {
  const path = URL.canParse(url) ? new URL(url).pathname : ''
  const ending = /\.[^./]*$/.exec(path)?.[0].toLowerCase() ?? ''
  return KNOWN.includes(ending) ? ending : USUAL[media]
}
