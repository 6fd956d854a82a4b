import { LibraryTextEditsSchema } from '@plivan/contract/records/library-text.ts'
import { z } from 'zod'
import { create } from 'zustand'
import { onUserLeft } from '../../core/sign-out.ts'
import { keepUnsent } from '../../core/storage/keep-unsent.ts'
import { readLayers } from '../../library/entry/read-layers.ts'
import type { EditorDocument } from '../document/editor-document.ts'
import { type EditorState, isChanged } from './editor-state.ts'

/**
 * By what is edited, since several texts on the same video may be left half done. They outlast a new
 * sign-in, and a window that closed or was reloaded.
 */
const useUnsaved = create<Readonly<Record<string, EditorDocument>>>(() => ({}))
onUserLeft(() => useUnsaved.setState({}, true))

const { clips, caps, crop } = LibraryTextEditsSchema.shape
const DocumentSchema = z.object({ clips, layers: z.unknown().transform(readLayers), caps, crop })

keepUnsent(useUnsaved, {
  name: 'edits',
  schema: z.record(z.string(), DocumentSchema),
  written: (unsaved) => (Object.keys(unsaved).length > 0 ? unsaved : null),
  putBack: (unsaved) => unsaved,
})

/** A file that has changed since begins anew. */
const keyOf = (id: string, opened: EditorDocument) => `${id} ${JSON.stringify(opened)}`

export const unsavedEdits = (id: string, opened: EditorDocument) =>
  useUnsaved.getState()[keyOf(id, opened)] ?? null

export function keepEdits(id: string, state: EditorState) {
  if (!isChanged(state)) return forgetEdits(id, state.opened)
  useUnsaved.setState({ [keyOf(id, state.opened)]: state.doc })
}

export function forgetEdits(id: string, opened: EditorDocument) {
  const key = keyOf(id, opened)
  const others = Object.entries(useUnsaved.getState()).filter(([other]) => other !== key)
  useUnsaved.setState(Object.fromEntries(others), true)
}
