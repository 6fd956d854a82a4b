import { useId, useState } from 'react'
import type { OverlayLayer } from '../../overlays/entry/layer.ts'
import { SHORTEST } from '../document/times.ts'
import { TEXT_EDITOR_COPY } from '../editor-copy.ts'
import { PanelNote, Section } from './section.tsx'
import { TimeField } from './time-field.tsx'

const COPY = TEXT_EDITOR_COPY.time

interface TimeSectionProps {
  layer: OverlayLayer
  /** Returns false if the time would make the overlay too short. */
  onTime: (edge: 'start' | 'end', seconds: number, stepped: boolean) => boolean
  onDone: () => void
}

interface Refused {
  edge: 'start' | 'end'
  reason: 'not-a-time' | 'short'
  start: number
  end: number
}

/** The start and end time of an overlay. */
export function TimeSection({ layer, onTime, onDone }: TimeSectionProps) {
  const noteId = useId()
  const { start, end } = layer
  const [held, setHeld] = useState<Refused | null>(null)
  // Any change of the times hides the refusal.
  const refused = held?.start === start && held.end === end ? held : null
  function offer(edge: 'start' | 'end', seconds: number | null, stepped: boolean) {
    const reason = seconds === null ? 'not-a-time' : onTime(edge, seconds, stepped) ? null : 'short'
    setHeld(reason && { edge, reason, start, end })
  }
  const field = (edge: 'start' | 'end') => ({
    edge,
    value: layer[edge],
    invalid: refused?.edge === edge,
    describedBy: noteId,
    onTime: (seconds: number | null, stepped: boolean) => offer(edge, seconds, stepped),
    onDone,
  })
  return (
    <Section title={COPY.title}>
      <div className="flex items-center gap-2 text-13 text-ink-2">
        {COPY.from}
        <TimeField label={COPY.fromLabel} {...field('start')} />
        {COPY.to}
        <TimeField label={COPY.toLabel} {...field('end')} />
        {COPY.unit}
      </div>
      <PanelNote id={noteId}>{refused && refusalOf(refused)}</PanelNote>
    </Section>
  )
}

function refusalOf({ edge, reason, start, end }: Refused) {
  if (reason === 'not-a-time') return COPY.notATime
  return edge === 'start'
    ? COPY.startTooLate(SHORTEST, Math.max(end - SHORTEST, 0))
    : COPY.endTooEarly(SHORTEST, start + SHORTEST)
}
