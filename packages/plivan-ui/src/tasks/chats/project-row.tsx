import type { Project } from '@plivan/contract/records/project.ts'
import { memo } from 'react'
import { Link } from 'react-router'
import { ROUTES } from '../../core/routes.ts'
import { Icon } from '../../kit/look/icon.tsx'
import { StatusDot } from '../../kit/progress/status-dot.tsx'
import { cn } from '../../lib/cn.ts'
import { CHAT_COPY } from './chats-copy.ts'
import { rowLinkClass } from './row-class.ts'

const NEEDS_YOU = CHAT_COPY.side.projectNeedsYou

interface ProjectRowProps {
  project: Project
  /** Whether a chat in the project waits for the operator. */
  need: boolean
  /** Whether the project's page is open. */
  active: boolean
  tabIndex: number
}

export const ProjectRow = memo(function ProjectRow({
  project: { id, name },
  need,
  active,
  tabIndex,
}: ProjectRowProps) {
  return (
    <Link
      to={ROUTES.project(id)}
      data-row-link
      tabIndex={tabIndex}
      aria-current={active ? 'page' : undefined}
      className={rowLinkClass}
    >
      <Icon name="folder" size={16} className="text-ink-3" />
      <span
        className={cn(
          'min-w-0 flex-1 truncate text-13',
          active ? 'font-medium text-ink-1' : 'text-ink-2',
        )}
        title={name}
      >
        {name}
      </span>
      {need && <StatusDot tone="amber" label={NEEDS_YOU} title={NEEDS_YOU} />}
    </Link>
  )
})
