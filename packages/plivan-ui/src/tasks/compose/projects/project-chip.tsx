import { useState } from 'react'
import { Button } from '../../../kit/buttons/button.tsx'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuRadioGroup,
  DropdownMenuRadioItem,
  DropdownMenuSeparator,
  DropdownMenuTrigger,
} from '../../../kit/layers/menu.tsx'
import { Icon } from '../../../kit/look/icon.tsx'
import { useComposeStore } from '../../entry/compose-store.ts'
import { NewProjectDialog } from './new-project-dialog.tsx'
import { PROJECTS_COPY } from './projects-copy.ts'
import { useProjects } from './projects-store.ts'

const COPY = PROJECTS_COPY.chip
const NO_PROJECT = ''

/** Chooses the project in which a new chat is filed. */
export function ProjectChip({ disabled }: { disabled: boolean }) {
  const projects = useProjects()
  const { projectId, setProject } = useComposeStore()
  const [naming, setNaming] = useState(false)
  const chosen = projects.find(({ id }) => id === projectId)
  return (
    <>
      <DropdownMenu>
        <DropdownMenuTrigger asChild>
          <Button
            type="button"
            variant="ghost"
            size="sm"
            disabled={disabled}
            title={COPY.label}
            className="min-w-0"
          >
            <Icon name="folder" />
            <span className="truncate">{chosen?.name ?? COPY.none}</span>
          </Button>
        </DropdownMenuTrigger>
        <DropdownMenuContent align="start">
          <DropdownMenuRadioGroup
            value={chosen?.id ?? NO_PROJECT}
            onValueChange={(id) => setProject(id || null)}
          >
            <DropdownMenuRadioItem value={NO_PROJECT}>{COPY.none}</DropdownMenuRadioItem>
            {projects.map(({ id, name }) => (
              <DropdownMenuRadioItem key={id} value={id}>
                <span className="truncate">{name}</span>
              </DropdownMenuRadioItem>
            ))}
          </DropdownMenuRadioGroup>
          <DropdownMenuSeparator />
          <DropdownMenuItem onSelect={() => setNaming(true)}>
            <Icon name="plus" size={16} />
            {COPY.newProject}
          </DropdownMenuItem>
        </DropdownMenuContent>
      </DropdownMenu>
      <NewProjectDialog
        open={naming}
        from="compose_chip"
        onOpenChange={setNaming}
        onCreated={({ id }) => setProject(id)}
      />
    </>
  )
}
