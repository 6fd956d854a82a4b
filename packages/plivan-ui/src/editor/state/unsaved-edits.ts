import { LibraryTextEditsSchema } from '@plivan/contract/records/library-text.ts'
import { z } from 'zod'
import { create } from 'zustand'
import { onUserLeft } from '../../core/sign-out.ts'
import { keepUnsent } from '../../core/storage/keep-unsent.ts'
import { readLayers } from '../../library/entry/read-layers.ts'
import type { EditorDocument } from '../document/editor-document.ts'
import { type EditorState, isChanged } from './editor-state.ts'

interface Edits {
  /** What was edited, as text. */
  opened: string
  doc: EditorDocument
}

/** By the id of what is edited. They outlast a new sign-in, and a window that closed or was reloaded. */
const useUnsaved = create<Readonly<Record<string, Edits>>>(() => ({}))
onUserLeft(() => useUnsaved.setState({}, true))

const { clips, caps, crop } = LibraryTextEditsSchema.shape
const DocumentSchema = z.object({ clips, layers: z.unknown().transform(readLayers), caps, crop })

keepUnsent(useUnsaved, {
  name: 'edits',
  schema: z.record(z.string(), z.object({ opened: z.string(), doc: DocumentSchema })),
  written: (unsaved) => (Object.keys(unsaved).length > 0 ? unsaved : null),
  putBack: (unsaved) => unsaved,
})

/** Another text version of the same video, or a file that has changed since, begins anew. */
export function unsavedEdits(id: string, opened: EditorDocument) {
  const unsaved = useUnsaved.getState()[id]
  return unsaved?.opened === JSON.stringify(opened) ? unsaved.doc : null
}

export function keepEdits(id: string, state: EditorState) {
  if (!isChanged(state)) return forgetEdits(id)
  useUnsaved.setState({ [id]: { opened: JSON.stringify(state.opened), doc: state.doc } })
}

export function forgetEdits(id: string) {
  const others = Object.entries(useUnsaved.getState()).filter(([other]) => other !== id)
  useUnsaved.setState(Object.fromEntries(others), true)
}
