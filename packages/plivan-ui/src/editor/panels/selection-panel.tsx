import type { LibraryTextCaptions } from '@plivan/contract/records/library-text.ts'
import type { EditorDocument } from '../document/editor-document.ts'
import type { Selection } from '../state/selection.ts'
import { CapsSection } from './caps-section.tsx'
import { ClipSection } from './clip-section.tsx'
import { NothingSection } from './nothing-section.tsx'

interface SelectionPanelProps {
  doc: EditorDocument
  selected: Selection | null
  duration: number
  sourceDuration: number
  time: () => number
  onSelect: (selection: Selection | null) => void
  onClip: (doc: EditorDocument, merge?: string) => void
  onSplit: () => void
  onCaptions: (caps: LibraryTextCaptions, merge?: string) => void
  onRemove: () => void
  onDone: () => void
}

/** The panel for a part of the video, for captions, or for no selection. */
export function SelectionPanel({
  doc,
  selected,
  duration,
  sourceDuration,
  time,
  onSelect,
  onClip,
  onSplit,
  onCaptions,
  onRemove,
  onDone,
}: SelectionPanelProps) {
  if (selected?.kind === 'layer') return null
  if (selected?.kind === 'clip') {
    return <ClipSection id={selected.id} {...{ doc, sourceDuration, onClip, onSplit, onDone }} />
  }
  if (selected && doc.caps) {
    const lineId = selected.kind === 'line' ? selected.id : null
    return <CapsSection caps={doc.caps} {...{ lineId, onCaptions, onSelect, onRemove, onDone }} />
  }
  return duration > 0 && <NothingSection doc={doc} time={time} onSelect={onSelect} />
}
