import { useVirtualizer } from '@tanstack/react-virtual'
import { useEffect, useMemo, useRef } from 'react'
import { useLocation } from 'react-router'
import { projectIdOfPath } from '../../core/page-addresses.ts'
import { drawnLines } from '../../kit/tables/data-table-sight.ts'
import type { TaskRecords } from '../../work/record/task-record.ts'
import { ArchivedChatRow } from './archived-row.tsx'
import type { ListLine } from './chat-lines.ts'
import { ChatRow } from './chat-row.tsx'
import { CHAT_COPY } from './chats-copy.ts'
import { ProjectRow } from './project-row.tsx'
import { ProjectsHeading } from './projects-heading.tsx'
import { useRowWalk } from './row-walk.ts'

const HEIGHTS: Record<ListLine['kind'], number> = {
  heading: 40,
  projects: 40,
  project: 32,
  chat: 48,
  archived: 48,
}

/** How many lines are rendered beyond the visible ones. */
const OVERSCAN = 4

interface ListLinesProps {
  lines: readonly ListLine[]
  /** The chat that is open. */
  activeId: string | null
  records: TaskRecords
}

/** Renders only the visible rows, because there may be thousands of chats. */
export function ListLines({ lines, activeId, records }: ListLinesProps) {
  const scroller = useRef<HTMLDivElement>(null)
  const openProject = projectIdOfPath(useLocation().pathname)
  const rows = useMemo(
    () => lines.filter(({ kind }) => kind !== 'heading').map(({ key }) => key),
    [lines],
  )
  const walk = useRowWalk(rows, activeId ?? openProject)
  const stopPlace = lines.findIndex(({ key }) => key === walk.stop)
  const virtualizer = useVirtualizer({
    count: lines.length,
    getScrollElement: () => scroller.current,
    getItemKey: (place) => lines[place]?.key ?? place,
    estimateSize: (place) => HEIGHTS[lines[place]?.kind ?? 'chat'],
    rangeExtractor: ({ startIndex, endIndex, count }) =>
      drawnLines({ first: startIndex - OVERSCAN, last: endIndex + OVERSCAN }, count, stopPlace),
  })
  useEffect(() => virtualizer.measure(), [virtualizer, lines])

  return (
    <div ref={scroller} className="min-h-0 flex-1 overflow-y-auto px-2.5 pb-3 contain-strict">
      <div {...walk.region}>
        <ul
          aria-label={CHAT_COPY.side.label}
          data-rows
          className="relative"
          style={{ height: virtualizer.getTotalSize() }}
        >
          {virtualizer.getVirtualItems().map(({ key, index, start, size }) => {
            const line = lines[index]
            return (
              <li
                key={key}
                aria-setsize={lines.length}
                aria-posinset={index + 1}
                className="absolute inset-x-0 top-0"
                style={{ height: size, translate: `0 ${start}px` }}
                data-row={key}
              >
                {line && (
                  <Line
                    line={line}
                    activeId={activeId}
                    openProject={openProject}
                    records={records}
                    tabIndex={index === stopPlace ? 0 : -1}
                  />
                )}
              </li>
            )
          })}
        </ul>
      </div>
    </div>
  )
}

interface LineProps extends Omit<ListLinesProps, 'lines'> {
  line: ListLine
  openProject: string | null
  tabIndex: number
}

function Line({ line, activeId, openProject, records, tabIndex }: LineProps) {
  switch (line.kind) {
    case 'heading':
      return <h3 className="px-2.5 pt-4 text-12 font-medium text-ink-4">{line.key}</h3>
    case 'projects':
      return <ProjectsHeading tabIndex={tabIndex} />
    case 'project':
      return (
        <ProjectRow
          project={line.project}
          need={line.need}
          active={line.project.id === openProject}
          tabIndex={tabIndex}
        />
      )
    case 'chat':
      return (
        <ChatRow
          ticket={line.ticket}
          approvals={records}
          active={line.ticket.id === activeId}
          tabIndex={tabIndex}
        />
      )
    case 'archived':
      return (
        <ArchivedChatRow
          ticket={line.ticket}
          active={line.ticket.id === activeId}
          tabIndex={tabIndex}
          onRestored={(next) => next?.focus()}
        />
      )
  }
}
