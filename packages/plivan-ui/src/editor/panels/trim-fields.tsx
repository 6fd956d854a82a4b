import type { LibraryTextClip } from '@plivan/contract/records/library-text.ts'
import { useId, useState } from 'react'
import { SAME, tenths } from '../../kit/player/clips.ts'
import { trimmedClip } from '../document/clip-edits.ts'
import type { EditorDocument } from '../document/editor-document.ts'
import { CLIP_SHORTEST } from '../document/times.ts'
import { TEXT_EDITOR_COPY } from '../editor-copy.ts'
import { PanelNote } from './section.tsx'
import { TimeField } from './time-field.tsx'

const COPY = TEXT_EDITOR_COPY.part

type Edge = 'in' | 'out'

interface TrimFieldsProps {
  doc: EditorDocument
  clip: LibraryTextClip
  sourceDuration: number
  /** Consecutive steps of one edge carry the same key, so that they are undone together. */
  onClip: (doc: EditorDocument, merge?: string) => void
  onDone: () => void
}

type Refusal = 'not-a-time' | 'short' | 'past-end'

interface Refused {
  edge: Edge
  reason: Refusal
  clip: LibraryTextClip
}

/** The start and end of a part in the source. */
export function TrimFields({ doc, clip, sourceDuration, onClip, onDone }: TrimFieldsProps) {
  const noteId = useId()
  const [held, setHeld] = useState<Refused | null>(null)
  const refused = held?.clip.in === clip.in && held.clip.out === clip.out ? held : null

  function offer(edge: Edge, seconds: number | null, stepped: boolean) {
    if (sourceDuration <= 0) return
    const reason = seconds === null ? 'not-a-time' : refusal(clip, edge, seconds, sourceDuration)
    setHeld(reason && { edge, reason, clip })
    if (seconds === null || reason) return
    const next = trimmedClip(doc, clip.id, edge, seconds, sourceDuration)
    if (next !== doc) onClip(next, stepped ? `trim:${clip.id}:${edge}` : undefined)
  }
  const field = (edge: Edge) => ({
    edge,
    value: clip[edge],
    invalid: refused?.edge === edge,
    describedBy: noteId,
    onTime: (seconds: number | null, stepped: boolean) => offer(edge, seconds, stepped),
    onDone,
  })
  return (
    <>
      <div className="flex items-center gap-2 text-13 text-ink-2">
        {COPY.start}
        <TimeField label={COPY.startLabel} {...field('in')} />
        {COPY.end}
        <TimeField label={COPY.endLabel} {...field('out')} />
        {TEXT_EDITOR_COPY.time.unit}
      </div>
      <PanelNote id={noteId}>
        {refused ? refusalText(refused, sourceDuration) : COPY.note}
      </PanelNote>
    </>
  )
}

/** Checks the time as typed, before rounding. The end may be typed as it is shown, rounded up. */
function refusal(clip: LibraryTextClip, edge: Edge, seconds: number, sourceDuration: number) {
  if (edge === 'in') return seconds > clip.out - CLIP_SHORTEST + SAME ? 'short' : null
  if (seconds > Math.max(sourceDuration, tenths(sourceDuration)) + SAME) return 'past-end'
  return seconds < clip.in + CLIP_SHORTEST - SAME ? 'short' : null
}

function refusalText({ edge, reason, clip }: Refused, sourceDuration: number) {
  if (reason === 'not-a-time') return TEXT_EDITOR_COPY.time.notATime
  if (reason === 'past-end') return COPY.endPastVideo(sourceDuration)
  return edge === 'in'
    ? COPY.startTooLate(CLIP_SHORTEST, Math.max(clip.out - CLIP_SHORTEST, 0))
    : COPY.endTooEarly(CLIP_SHORTEST, clip.in + CLIP_SHORTEST)
}
