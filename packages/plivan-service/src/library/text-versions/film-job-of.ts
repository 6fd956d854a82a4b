import type { TextJob } from '../../films/film-job.ts'
import { FilmProblem } from '../../films/film-problem.ts'
import type { Store } from '../../store/store.ts'
import type { StoredItem } from '../stored-item.ts'
import { textBackgroundOf } from './text-version.ts'

const SOURCE_GONE = 'What the text was put on is not in the Library any more.'

/** Returns the drawing job of a text version: its text over the file that it was added to. */
export function filmJobOf(store: Store, { textVersion, ground }: StoredItem): TextJob {
  const source = store.get('libraryItems', textVersion?.from ?? '')
  // Older rows store only the source item, not its file.
  const file = ground ?? (source && textBackgroundOf(source))
  if (!file || !textVersion) throw new FilmProblem(SOURCE_GONE)
  return {
    media: file.media,
    source: new URL(file.url).pathname,
    fit: file.fit,
    layers: textVersion.layers,
    edits: textVersion.edits ?? null,
  }
}
