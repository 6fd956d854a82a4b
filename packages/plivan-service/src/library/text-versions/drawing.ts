import { FilmProblem } from '../../films/film-problem.ts'
import { createFilmStudio } from '../../films/film-studio.ts'
import type { Service, ServiceModule } from '../../module.ts'
import type { Stored } from '../../store/tables.ts'
import { putItem, type StoredItem } from '../stored-item.ts'
import { filmJobOf } from './film-job-of.ts'
import { failed, finished } from './text-version.ts'

type Row = Stored<'libraryItems'>

const FAILED = 'This could not be drawn. Try again.'

/**
 * Draws the text versions that are "rendering", one at a time, the oldest first. Their rows are the
 * queue: a service that was killed begins again where it was.
 */
export function drawingOf(service: Service): Pick<ServiceModule, 'pages' | 'start'> {
  const { store, openHidden } = service
  // Without a browser the rows wait, and the calls under "/control" can end them.
  if (!openHidden) return {}
  const studio = createFilmStudio(service, openHidden)

  const waits = (row: Row | undefined) => row?.textVersion?.status === 'rendering'

  /** Gives what the row becomes. */
  async function draw(row: Row, dropped: AbortSignal) {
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

  function start() {
    let current: { id: string; dropped: AbortController; over: Promise<void> } | undefined
    let isStopped = false

    async function work(row: Row, dropped: AbortController) {
      const end = await draw(row, dropped.signal)
      current = undefined
      const now = store.get('libraryItems', row.id)
      if (now && !dropped.signal.aborted) {
        store.commit((change) => void putItem(change, end(now, change.at)))
      }
      next()
    }

    function next() {
      // Somebody deleted it, or ended it by other means.
      if (current && !waits(store.get('libraryItems', current.id))) current.dropped.abort()
      if (current || isStopped) return
      const [row] = store
        .all('libraryItems')
        .filter(waits)
        .toSorted((a, b) => a.updatedAt.localeCompare(b.updatedAt))
      if (!row) return
      const dropped = new AbortController()
      current = { id: row.id, dropped, over: Promise.resolve() }
      current.over = work(row, dropped)
    }

    const stopListening = store.onCommit(next)
    next()
    return async () => {
      isStopped = true
      stopListening()
      current?.dropped.abort()
      await current?.over
    }
  }

  return { pages: studio.pages, start }
}
