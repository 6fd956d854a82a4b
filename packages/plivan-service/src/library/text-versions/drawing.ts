import { FilmProblem } from '../../films/film-problem.ts'
import type { FilmStudio } from '../../films/film-studio.ts'
import { runDrawingQueue } from '../../films/run-drawing-queue.ts'
import type { Store } from '../../store/store.ts'
import type { Stored } from '../../store/tables.ts'
import { putItem, type StoredItem } from '../stored-item.ts'
import { filmJobOf } from './film-job-of.ts'
import { failed, finished } from './text-version.ts'

type Row = Stored<'libraryItems'>

const FAILED = 'This could not be drawn. Try again.'

const waits = (row: Row | undefined) => row?.textVersion?.status === 'rendering'

/** Draws the text versions that are "rendering", oldest first. */
export function drawTextVersions(store: Store, studio: FilmStudio) {
  /** Draws a row's film and returns the function that updates the row. */
  async function drawn(row: Row, dropped: AbortSignal) {
    try {
      const name = `texts/${row.id}-${row.revision}`
      const film = await studio.draw(name, filmJobOf(store, row), dropped)
      return (now: StoredItem, at: string) => finished(now, film, at)
    } catch (error) {
      const isKnown = error instanceof FilmProblem
      if (!isKnown && !dropped.aborted) console.error(`${row.id} could not be drawn`, error)
      return (now: StoredItem) => failed(now, isKnown ? error.message : FAILED)
    }
  }

  return runDrawingQueue<Row>({
    store,
    first: () =>
      store
        .all('libraryItems')
        .filter(waits)
        .toSorted((a, b) => a.updatedAt.localeCompare(b.updatedAt))[0],
    isWanted: ({ id }) => waits(store.get('libraryItems', id)),
    async draw(row, dropped) {
      const end = await drawn(row, dropped)
      const now = store.get('libraryItems', row.id)
      if (!now || dropped.aborted) return
      store.commit((change) => void putItem(change, end(now, change.at)))
    },
  })
}
