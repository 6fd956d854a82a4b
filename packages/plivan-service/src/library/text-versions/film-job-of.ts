import type { FilmJob } from '../../films/film-job.ts'
import { FilmProblem } from '../../films/film-problem.ts'
import type { Store } from '../../store/store.ts'
import type { StoredItem } from '../stored-item.ts'

const SOURCE_GONE = 'What the text was put on is not in the Library any more.'

/** What is drawn for a text version: its text, over the file that it was made from. */
export function filmJobOf(store: Store, { textVersion }: StoredItem): FilmJob {
  const source = store.get('libraryItems', textVersion?.from ?? '')
  if (!source || !textVersion) throw new FilmProblem(SOURCE_GONE)
  const { media, url } = source
  const isFilled = media === 'video' && source.source === 'run'
  return {
    media,
    source: new URL(url).pathname,
    fit: isFilled ? 'cover' : 'contain',
    layers: textVersion.layers,
    edits: textVersion.edits ?? null,
  }
}
