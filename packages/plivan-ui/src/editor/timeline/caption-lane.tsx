import type { LibraryTextCaptionLine } from '@plivan/contract/records/library-text.ts'
import { TEXT_EDITOR_COPY } from '../editor-copy.ts'
import { Bar } from './bar.tsx'
import { BAR_INSET, Groove, Lane, ROW_HEIGHT } from './lane.tsx'
import type { BarLaneProps } from './overlay-lane.tsx'

const COPY = TEXT_EDITOR_COPY.timeline

interface CaptionLaneProps extends BarLaneProps {
  lines: readonly LibraryTextCaptionLine[]
  /** Whether the selected line is being dragged. */
  isPulling: boolean
}

export const CaptionLane = ({
  lines,
  isPulling,
  selected,
  length,
  pxPerSecond,
  offset,
  onPointerDown,
  onSelect,
}: CaptionLaneProps) => (
  <Lane label={COPY.captions}>
    <div className="relative" style={{ height: ROW_HEIGHT }}>
      <Groove top={0} width={length * pxPerSecond} />
      {lines.map((line) => {
        const words = line.text.trim()
        const isSelected = selected?.kind === 'line' && selected.id === line.id
        return (
          <Bar
            key={line.id}
            id={line.id}
            kind="captions"
            label={COPY.bar(words || COPY.emptyLine, line)}
            start={line.start}
            end={line.end}
            pxPerSecond={pxPerSecond}
            offset={offset}
            top={BAR_INSET}
            selected={isSelected}
            dragging={isPulling && isSelected}
            onPointerDown={onPointerDown}
            onSelect={() => onSelect(line.id)}
          >
            {words || <span className="text-ink-4">{COPY.emptyLine}</span>}
          </Bar>
        )
      })}
    </div>
  </Lane>
)
