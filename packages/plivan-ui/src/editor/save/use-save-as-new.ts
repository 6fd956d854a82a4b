import type { CreateTextVersion } from '@plivan/contract/records/library-text.ts'
import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { useEffect, useEffectEvent, useRef, useState } from 'react'
import { isUnanswered } from '../../core/actions/action-result.ts'
import { type EventProperties, track } from '../../core/analytics/track.ts'
import { errorMessage } from '../../core/errors/api-error.ts'
import { subscribeLibraryAssetChanges } from '../../core/transport/server-news.ts'
import { useMountedRef } from '../../kit/watch/mounted-ref.ts'
import type { Box } from '../../overlays/entry/canvas.ts'
import { showFailure } from '../../work/answers/show-result.ts'
import { TEXT_EDITOR_COPY } from '../editor-copy.ts'
import type { EditorStore } from '../state/editor-store.ts'
import type { EditedItem } from '../state/unsaved-edits.ts'
import { saveCheck } from './save-check.ts'
import { savedDocumentFacts } from './save-facts.ts'
import { findSaved, saveOnce } from './save-once.ts'

interface SaveAsNew {
  edited: EditedItem
  editor: EditorStore
  /** Whether the document is open. */
  isReady: boolean
  /** Whether a picture for the document is still being uploaded. */
  isUploading: boolean
  sourceDuration: number
  suggested: string
  /** The crop that shows a whole still picture; null for a video. */
  fullPicture: Box | null
  /** Properties that every analytics event of this visit carries. */
  session: () => EventProperties
  onSaved: (item: LibraryItem) => void
}

/** Saves the document as a new item of the Library. */
export function useSaveAsNew(options: SaveAsNew) {
  const { edited, editor, isReady, isUploading, sourceDuration, suggested, fullPicture } = options
  const { session, onSaved } = options
  const [phase, setPhase] = useState<'idle' | 'asking' | 'saving'>('idle')
  const [error, setError] = useState<string | null>(null)
  /** Ignores a second press. Not reset after a success, because the editor then closes. */
  const underWay = useRef(false)
  const isShown = useMountedRef()

  const check = () => saveCheck(editor.now().doc, sourceDuration, fullPicture)

  function report(result: 'cancelled' | 'succeeded' | 'failed', name?: string) {
    track('editor_saved', {
      result,
      name_changed: name === undefined ? undefined : name !== suggested,
      ...session(),
      ...savedDocumentFacts(editor.now().doc, sourceDuration, fullPicture),
    })
  }

  /**
   * An earlier save may have succeeded although its response was lost. Then there is nothing left
   * to save.
   */
  const findEarlier = useEffectEvent(async () => {
    const { doc } = editor.now()
    const checked = check()
    // While the name is being typed, leave this to `saveOnce`, which also renames the earlier item.
    if (phase !== 'idle' || underWay.current || !checked.ok) return
    // If this fails, the next change in the Library or the next press tries again.
    const item = await findSaved(edited, bodyOf(checked, suggested, edited)).catch(() => undefined)
    if (!item || underWay.current || !isShown.current || editor.now().doc !== doc) return
    underWay.current = true
    report('succeeded', item.name)
    onSaved(item)
  })
  useEffect(() => {
    if (!isReady) return
    void findEarlier()
    return subscribeLibraryAssetChanges(() => void findEarlier())
  }, [isReady])

  function ask() {
    if (isUploading) {
      return showFailure(TEXT_EDITOR_COPY.save.uploading, 'text_editor_save_check')
    }
    const checked = check()
    if (!checked.ok) {
      const layerId = 'layerId' in checked && checked.layerId
      if (layerId) editor.select({ kind: 'layer', id: layerId })
      return showFailure(checked.problem, 'text_editor_save_check')
    }
    setError(null)
    setPhase('asking')
  }

  function cancel() {
    if (phase !== 'asking' || underWay.current) return
    setPhase('idle')
    report('cancelled')
  }

  async function confirm(typed: string) {
    if (underWay.current) return
    const checked = check()
    if (!checked.ok) return setError(checked.problem)
    underWay.current = true
    setPhase('saving')
    setError(null)
    const name = typed.trim() || suggested
    try {
      const item = await saveOnce(edited, bodyOf(checked, name, edited))
      report('succeeded', name)
      if (isShown.current) onSaved(item)
    } catch (failure) {
      underWay.current = false
      setError(isUnanswered(failure) ? TEXT_EDITOR_COPY.save.unanswered : errorMessage(failure))
      setPhase('asking')
      report('failed', name)
    }
  }

  return { open: phase !== 'idle', busy: phase === 'saving', error, ask, cancel, confirm }
}

type Checked = Extract<ReturnType<typeof saveCheck>, { ok: true }>

const bodyOf = (
  { layers, duration, edits }: Checked,
  name: string,
  { version }: EditedItem,
): CreateTextVersion => ({
  name,
  layers: layers.map((layer) => ({ ...layer })),
  duration,
  ...(edits && { edits }),
  fromVersion: version,
})
