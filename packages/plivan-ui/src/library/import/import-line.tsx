import { FileRow, type FileRowState } from '../../kit/layout/file-row.tsx'
import { IMPORT_COPY as COPY } from './import-copy.ts'
import { type ImportRow, type ImportState, isEnded } from './import-rows.ts'
import { importActions } from './import-store.ts'

export function ImportLine({ row }: { row: ImportRow }) {
  const { id, file, name, media, preview, state } = row
  const isRefused = state.status === 'error' && state.refused
  return (
    <FileRow
      // A refused file is shown with its extension, which may be the reason.
      name={isRefused ? file.name : name}
      title={file.name}
      media={media ?? 'file'}
      picture={preview ?? (state.status === 'done' ? state.item.posterUrl : null)}
      state={phaseOf(state)}
      line={statusLine(row)}
      onRetry={state.status === 'error' && !isRefused ? () => importActions.retry(id) : undefined}
      onRemove={isEnded(row) ? () => importActions.remove(id) : undefined}
      removeTitle={COPY.remove}
      className="animate-rise"
    />
  )
}

function phaseOf(state: ImportState): FileRowState {
  if (state.status === 'uploading') return { phase: 'uploading', percent: state.progress }
  return { phase: state.status === 'error' ? 'failed' : state.status }
}

function statusLine({ state, product }: ImportRow) {
  switch (state.status) {
    case 'waiting':
      return COPY.waiting
    case 'uploading':
      return COPY.uploading(state.progress)
    case 'saving':
      return COPY.saving
    case 'done':
      return product ? COPY.doneFor(product.name) : COPY.done
    case 'error':
      return state.error
  }
}
