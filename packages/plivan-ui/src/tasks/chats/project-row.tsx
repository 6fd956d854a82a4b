import type { Project } from '@plivan/contract/records/project.ts'
import { Link } from 'react-router'
import { ROUTES } from '../../core/routes.ts'
import { Icon } from '../../kit/look/icon.tsx'
import { StatusDot } from '../../kit/progress/status-dot.tsx'
import { CHAT_COPY } from './chats-copy.ts'
import { rowLinkClass } from './row-class.ts'

interface ProjectRowProps {
  project: Project
  /** A chat in it waits for the operator. */
  need: boolean
}

export const ProjectRow = ({ project: { id, name }, need }: ProjectRowProps) => (
  <Link to={ROUTES.project(id)} data-row-link className={rowLinkClass}>
    <Icon name="folder" size={16} className="text-ink-3" />
    <span className="min-w-0 flex-1 truncate text-13 text-ink-2" title={name}>
      {name}
    </span>
    {need && <StatusDot tone="amber" label={CHAT_COPY.side.projectNeedsYou} />}
  </Link>
)
