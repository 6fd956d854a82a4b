import type { IconName } from '../../kit/look/icon.tsx'
import { layerName } from '../../overlays/entry/layer-name.ts'
import type { EditorDocument } from '../document/editor-document.ts'
import { splitRefusal, type Target, trimmedAt } from '../document/split-trim.ts'
import { TEXT_EDITOR_COPY } from '../editor-copy.ts'
import { splitRefused } from './edit-commands.ts'
import { canDelete } from './selection.ts'

const COPY = TEXT_EDITOR_COPY.menu

export interface MenuLine {
  id: 'split' | 'trim-start' | 'trim-end' | 'delete'
  label: string
  icon: IconName
  keys: string
  /** Why the command cannot act at the playhead; null if it can. */
  why: string | null
}

/** The menu commands for a bar or a part of the video at the playhead. */
export function menuLines(
  doc: EditorDocument,
  target: Target,
  seconds: number,
  sourceDuration: number,
): MenuLine[] {
  const refusal = splitRefusal(doc, target, seconds)
  const trims = (edge: 'start' | 'end') =>
    trimmedAt(doc, target, edge, seconds, sourceDuration) === doc ? COPY.offIt : null
  const isPart = target.kind === 'clip'
  return [
    {
      id: 'split',
      label: COPY.split,
      icon: 'split',
      keys: COPY.keys.split,
      why: refusal && (refusal === 'playhead' ? COPY.offIt : splitRefused(target.kind, refusal)),
    },
    {
      id: 'trim-start',
      label: COPY.trimStart[target.kind],
      icon: 'scan',
      keys: COPY.keys.trimStart,
      why: trims('start'),
    },
    {
      id: 'trim-end',
      label: COPY.trimEnd[target.kind],
      icon: 'scan',
      keys: COPY.keys.trimEnd,
      why: trims('end'),
    },
    {
      id: 'delete',
      label: isPart ? COPY.deletePart : COPY.delete,
      icon: 'trash',
      keys: COPY.keys.delete,
      why: canDelete(target, doc.clips.length) ? null : COPY.wholeVideo,
    },
  ]
}

export function targetName({ layers, caps, clips }: EditorDocument, { kind, id }: Target) {
  if (kind === 'layer') {
    const layer = layers.find((other) => other.id === id)
    return layer ? layerName(layer) : id
  }
  if (kind === 'line') {
    const words = caps?.lines.find((line) => line.id === id)?.text.trim()
    return COPY.caption(words || TEXT_EDITOR_COPY.timeline.emptyLine)
  }
  const position = clips.findIndex((clip) => clip.id === id) + 1
  return clips.length > 1 ? TEXT_EDITOR_COPY.timeline.partName(position) : COPY.video
}
