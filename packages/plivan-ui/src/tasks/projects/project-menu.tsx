import type { Project } from '@plivan/contract/records/project.ts'
import { Button } from '../../kit/buttons/button.tsx'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuSeparator,
  DropdownMenuTrigger,
} from '../../kit/layers/menu.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { MediaButton } from '../../kit/media/media-button.tsx'
import { PROJECTS_COPY } from './projects-copy.ts'

const COPY = PROJECTS_COPY.menu

const button = {
  type: 'button',
  size: 'icon-sm',
  'aria-label': COPY.more,
  title: COPY.more,
  children: <Icon name="more-vertical" />,
} as const

export interface ProjectMenuActions {
  onRename: (project: Project) => void
  onDelete: (project: Project) => void
}

interface ProjectMenuProps extends ProjectMenuActions {
  project: Project
  /** On a card, the button overlays the cover. */
  placement?: 'card' | 'page'
  className?: string
}

export function ProjectMenu({
  project,
  placement = 'card',
  className,
  onRename,
  onDelete,
}: ProjectMenuProps) {
  return (
    <DropdownMenu>
      <DropdownMenuTrigger asChild>
        {placement === 'card' ? (
          <MediaButton {...button} className={className} />
        ) : (
          <Button variant="ghost" {...button} className={className} />
        )}
      </DropdownMenuTrigger>
      <DropdownMenuContent align="end" className="w-44">
        <DropdownMenuItem onSelect={() => onRename(project)}>
          <Icon name="edit" size={16} />
          {COPY.rename}
        </DropdownMenuItem>
        <DropdownMenuSeparator />
        <DropdownMenuItem variant="destructive" onSelect={() => onDelete(project)}>
          <Icon name="trash" size={16} />
          {COPY.delete}
        </DropdownMenuItem>
      </DropdownMenuContent>
    </DropdownMenu>
  )
}
