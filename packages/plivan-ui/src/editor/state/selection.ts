import type { EditorDocument } from '../document/editor-document.ts'

/** An overlay, a part of the video, one line of the captions, or all of them. */
export type Selection = { kind: 'layer' | 'clip' | 'line'; id: string } | { kind: 'caps' }

const idOf = (selection: Selection | null) =>
  selection && 'id' in selection ? selection.id : undefined

export const sameSelection = (a: Selection | null, b: Selection | null) =>
  a?.kind === b?.kind && idOf(a) === idOf(b)

/** The selection, or null if the document no longer has it. */
export function keptSelection(selection: Selection | null, doc: EditorDocument) {
  if (!selection) return null
  if (selection.kind === 'caps') return doc.caps && selection
  const list = { layer: doc.layers, clip: doc.clips, line: doc.caps?.lines ?? [] }[selection.kind]
  return list.some(({ id }) => id === selection.id) ? selection : null
}

/**
 * A video keeps at least one part. Deleting a caption line selects the captions as a whole, and a
 * second press of the key must not delete those too.
 */
export const canDelete = (selection: Selection | null, clipCount: number) =>
  selection !== null && selection.kind !== 'caps' && (selection.kind !== 'clip' || clipCount > 1)
