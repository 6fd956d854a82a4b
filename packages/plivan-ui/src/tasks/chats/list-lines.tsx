import { useVirtualizer } from '@tanstack/react-virtual'
import { useEffect, useRef } from 'react'
import { useLocation } from 'react-router'
import { projectIdOfPath } from '../../core/page-addresses.ts'
import type { TaskRecords } from '../../work/record/task-record.ts'
import type { ListLine } from './chat-lines.ts'
import { ChatRow } from './chat-row.tsx'
import { ProjectRow } from './project-row.tsx'
import { ProjectsHeading } from './projects-heading.tsx'

const HEIGHTS: Record<ListLine['kind'], number> = {
  heading: 40,
  projects: 40,
  project: 32,
  chat: 48,
}

interface ListLinesProps {
  lines: readonly ListLine[]
  /** The chat that is open. */
  activeId: string | null
  records: TaskRecords
}

/** There may be thousands of chats; only the rows in sight are drawn. */
export function ListLines({ lines, activeId, records }: ListLinesProps) {
  const scroller = useRef<HTMLDivElement>(null)
  const virtualizer = useVirtualizer({
    count: lines.length,
    getScrollElement: () => scroller.current,
    getItemKey: (place) => lines[place]?.key ?? place,
    estimateSize: (place) => HEIGHTS[lines[place]?.kind ?? 'chat'],
    overscan: 4,
  })
  useEffect(() => virtualizer.measure(), [virtualizer, lines])

  return (
    <div ref={scroller} className="min-h-0 flex-1 overflow-y-auto px-2.5 pb-3 contain-strict">
      <div data-rows className="relative" style={{ height: virtualizer.getTotalSize() }}>
        {virtualizer.getVirtualItems().map(({ key, index, start, size }) => {
          const line = lines[index]
          return (
            <div
              key={key}
              className="absolute inset-x-0 top-0"
              style={{ height: size, translate: `0 ${start}px` }}
            >
              {line && <Line line={line} activeId={activeId} records={records} />}
            </div>
          )
        })}
      </div>
    </div>
  )
}

function Line({ line, activeId, records }: Omit<ListLinesProps, 'lines'> & { line: ListLine }) {
  const { pathname } = useLocation()
  switch (line.kind) {
    case 'heading':
      return <h3 className="px-2.5 pt-4 text-12 font-medium text-ink-4">{line.key}</h3>
    case 'projects':
      return <ProjectsHeading />
    case 'project':
      return (
        <ProjectRow
          project={line.project}
          need={line.need}
          active={line.project.id === projectIdOfPath(pathname)}
        />
      )
    case 'chat':
      return (
        <ChatRow ticket={line.ticket} approvals={records} active={line.ticket.id === activeId} />
      )
  }
}
