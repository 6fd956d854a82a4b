import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { useEffect, useRef, useState } from 'react'
import { isAbortError } from '../../core/errors/abort.ts'
import { errorMessage } from '../../core/errors/api-error.ts'
import { guardPage } from '../../core/leave-guard.ts'
import { useMountedRef } from '../../kit/watch/mounted-ref.ts'
import { showFailure } from '../../work/answers/show-result.ts'
import { collectLibraryItems, type LibrarySearch } from './collect-library-items.ts'
import { downloadFailureOutcome, libraryDownloadFinished } from './download-event.ts'
import type { DownloadAllState, ExportChoice } from './download-state.ts'
import { EXPORT_COPY } from './export-copy.ts'
import type { ExportCatalogue } from './names/export-product.ts'
import { runLibraryExport } from './run-library-export.ts'

export type DownloadSource =
  | { method: 'selection'; items: readonly LibraryItem[] }
  | ({ method: 'download_all' } & LibrarySearch)

export type DownloadAll = ReturnType<typeof useDownloadAll>

/** Saves many items into a new folder: finds them, asks for the folder and writes the files. */
export function useDownloadAll() {
  const [state, setState] = useState<DownloadAllState>({ phase: 'idle' })
  const run = useRef<AbortController>(undefined)
  const isShown = useMountedRef()
  useEffect(() => () => run.current?.abort(), [])
  const isSaving = state.phase === 'downloading'
  // “Back” and a pressed system notification do not leave the page, which would stop the download.
  useEffect(() => (isSaving ? guardPage(() => {}) : undefined), [isSaving])

  /** Ignores state changes of a run that is no longer the current one. */
  const showOf = (own: AbortController) => (next: DownloadAllState) => {
    if (run.current === own) setState(next)
  }

  async function open(source: DownloadSource) {
    if (run.current && !run.current.signal.aborted) return
    const own = (run.current = new AbortController())
    const show = showOf(own)
    const { method } = source
    if (method === 'selection') {
      const items = [...source.items]
      return show({ phase: 'setup', method, found: items.length, items, truncated: false })
    }
    const onFound = (found: number) =>
      show({ phase: 'setup', method, found, items: null, truncated: false })
    onFound(0)
    try {
      const collected = await collectLibraryItems(source, { signal: own.signal, onFound })
      show({ phase: 'setup', method, found: collected.items.length, ...collected })
    } catch (error) {
      if (isAbortError(error)) return
      libraryDownloadFinished({ method, total: 0, ...downloadFailureOutcome(error) })
      show({ phase: 'error', message: EXPORT_COPY.failed(errorMessage(error)) })
      own.abort()
    }
  }

  async function start(choice: ExportChoice, products: ExportCatalogue = []) {
    const own = run.current
    if (state.phase !== 'setup' || !state.items || !own || own.signal.aborted) return
    const { items, truncated, method } = state
    const show = showOf(own)
    const end = await runLibraryExport(
      { items, truncated, method, choice, products },
      own.signal,
      show,
    )
    show(end)
    // The operator left the page, which cancelled the export and closed its window, so a message
    // reports it.
    if (end.phase === 'cancelled' && !isShown.current) {
      showFailure(EXPORT_COPY.left(end.done, end.total), 'library_export_left')
    }
    // Allows the next export to start while the operator still reads the outcome of this one.
    own.abort()
  }

  const reset = () => {
    run.current?.abort()
    run.current = undefined
    setState({ phase: 'idle' })
  }

  return {
    state,
    open: (source: DownloadSource) => void open(source),
    start: (choice: ExportChoice, products?: ExportCatalogue) => void start(choice, products),
    cancel: () => run.current?.abort(),
    reset,
  }
}
