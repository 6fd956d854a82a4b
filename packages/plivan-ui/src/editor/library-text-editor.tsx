import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { useEffect, useState } from 'react'
import { useProducts } from '../brands/entry/use-products.ts'
import { track } from '../core/analytics/track.ts'
import { api } from '../core/api/api.ts'
import { mediaUrl } from '../core/transport/transport.ts'
import { Dialog } from '../kit/layers/dialog.tsx'
import { libraryItemAtVersion } from '../library/entry/item-at-version.ts'
import { editorItem, editorWayIn, forgetEditorWayIn } from '../library/entry/open-text-editor.ts'
import type { TextEditorHostProps } from '../library/entry/text-editor-host.ts'
import { openedFacts, textEditorFit } from '../library/entry/text-editor-request.ts'
import { TEXT_EDITOR_COPY } from './editor-copy.ts'
import { readTextEditorRequest } from './read-request.ts'
import { isSaving } from './save/save-once.ts'
import { versionOfEdits } from './state/unsaved-edits.ts'
import { TextEditor } from './text-editor.tsx'

/** The editor on top of the Library page, for the item in the address. */
export function LibraryTextEditor(props: TextEditorHostProps) {
  const { visit, forget } = useVisit(props)
  return (
    <Dialog open={props.assetId !== null}>
      {visit && (
        <OpenedEditor
          key={visit.number}
          {...props}
          assetId={visit.assetId}
          state={visit.state}
          onClosed={forget}
        />
      )}
    </Dialog>
  )
}

interface Visit extends Pick<OpenedEditorProps, 'assetId' | 'state'> {
  number: number
  isOver: boolean
}

/**
 * The latest visit to the editor, which stays visible while the editor closes. Each new visit
 * starts with fresh state.
 */
function useVisit({ assetId, state }: TextEditorHostProps) {
  const [visit, setVisit] = useState<Visit | null>(null)
  if (assetId === null) {
    if (visit && !visit.isOver) setVisit({ ...visit, isOver: true })
  } else if (!visit || visit.isOver || visit.assetId !== assetId) {
    setVisit({ assetId, state, number: (visit?.number ?? 0) + 1, isOver: false })
  }
  const forget = () => setVisit((last) => (last?.isOver ? null : last))
  return { visit, forget }
}

type OpenedEditorProps = TextEditorHostProps & { assetId: string; onClosed: () => void }

function OpenedEditor({ assetId, state, listed, onLeave, onSaved, onClosed }: OpenedEditorProps) {
  const [request] = useState(() => readTextEditorRequest(state))
  const { item: latest, isKnown, readAgain } = useItem(assetId, listed)
  const id = request.textVersionId ?? assetId
  // Cleared in an effect, because React may run the first render more than once.
  const [way] = useState(() => editorWayIn(assetId, request.from))
  useEffect(forgetEditorWayIn, [])
  /**
   * Chosen once, so that it stays even if the edits are undone. After a reload, or while the
   * outcome of a save is unknown, this is the version of the unsaved edits. Null for the current
   * version.
   */
  const [version] = useState(
    () => request.version ?? (way === 'direct' || isSaving(id) ? versionOfEdits(id) : null),
  )
  const item = latest && atVersion(latest, version)
  const { find } = useProducts()
  useEffect(() => {
    if (way !== 'direct') return
    const { edits, script, layers } = request
    const fit = request.fit ?? 'cover'
    track('editor_opened', { from: way, ...openedFacts({ edits, script, layers, fit }) })
  }, [way, request])

  if (!isKnown) return null
  const productId = item?.productId || item?.product || null
  return (
    <TextEditor
      edited={{ id, assetId, version: item?.version ?? null }}
      src={item?.url ?? mediaUrl(api.library.filePath(assetId))}
      poster={item?.posterUrl ?? null}
      media={item?.media ?? 'video'}
      title={request.title ?? item?.name ?? TEXT_EDITOR_COPY.untitled}
      product={{
        id: productId,
        name: (productId && find(productId)?.name) || item?.product || '',
      }}
      fit={request.fit ?? (item ? textEditorFit(item) : 'cover')}
      way={way}
      layers={request.layers}
      edits={request.edits}
      script={request.script ?? item?.script ?? null}
      takenNames={listed
        .filter(({ textVersion }) => textVersion?.from === assetId)
        .map(({ name }) => name)}
      onRetry={readAgain}
      onLeave={onLeave}
      onSaved={(saved) => onSaved(saved, request.from)}
      onClosed={onClosed}
    />
  )
}

/** Keeps text on the version that it was made for, if that version still exists. */
function atVersion(item: LibraryItem, wanted: number | null) {
  const made = item.versions.find(({ version }) => version === wanted)
  return made && wanted !== item.version ? libraryItemAtVersion(item, made) : item
}

/**
 * Returns the item from the listed rows, from the previous page or from the server. The editor also
 * opens without it, and reads it again if its file cannot be loaded.
 */
function useItem(assetId: string, listed: readonly LibraryItem[]) {
  const [held, setHeld] = useState(
    () => listed.find(({ id }) => id === assetId) ?? editorItem(assetId),
  )
  const [isKnown, setKnown] = useState(held !== null)
  const [isWanted, setWanted] = useState(held === null)
  useEffect(() => {
    if (!isWanted) return
    const reading = new AbortController()
    void api.library
      .asset(assetId, reading.signal)
      .catch(() => null)
      .then((item) => {
        if (reading.signal.aborted) return
        setHeld((before) => (item && before ? atVersion(item, before.version) : (item ?? before)))
        setKnown(true)
        setWanted(false)
      })
    return () => reading.abort()
  }, [assetId, isWanted])
  return { item: held, isKnown, readAgain: () => setWanted(true) }
}
