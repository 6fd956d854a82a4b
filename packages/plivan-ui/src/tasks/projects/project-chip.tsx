import type { Project } from '@plivan/contract/records/project.ts'
import { useState } from 'react'
import { Button } from '../../kit/buttons/button.tsx'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuRadioGroup,
  DropdownMenuRadioItem,
  DropdownMenuSeparator,
  DropdownMenuTrigger,
} from '../../kit/layers/menu.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { useComposeStore } from '../entry/compose-store.ts'
import { NewProjectDialog } from './new-project-dialog.tsx'
import { PROJECTS_COPY } from './projects-copy.ts'
import { projectById, useProjects } from './projects-store.ts'

const COPY = PROJECTS_COPY.chip
const NO_PROJECT = ''

interface ProjectChipProps {
  disabled: boolean
  /** The project of the new chat if the operator cannot choose another one. */
  locked?: Project | undefined
  onChosen: () => void
}

/** Shows in which project a new chat is filed, and usually lets the operator choose it. */
export const ProjectChip = ({ locked, ...choice }: ProjectChipProps) =>
  locked ? <LockedProject {...locked} /> : <ProjectChoice {...choice} />

const LockedProject = ({ name }: Project) => (
  <span
    title={name}
    className="flex h-[30px] max-w-60 min-w-0 items-center gap-[5px] rounded-sm bg-glass-2 px-3 text-13 font-medium text-ink-1"
  >
    <Icon name="folder" size={14} />
    <span className="truncate">{name}</span>
  </span>
)

function ProjectChoice({ disabled, onChosen }: Omit<ProjectChipProps, 'locked'>) {
  const projects = useProjects()
  const { projectId, setProject } = useComposeStore()
  const [naming, setNaming] = useState(false)
  const chosen = projectById(projects, projectId ?? NO_PROJECT)
  const name = chosen?.name ?? COPY.none

  function choose(id: string) {
    setProject(id || null)
    onChosen()
  }

  return (
    <>
      <DropdownMenu>
        <DropdownMenuTrigger asChild>
          <Button
            type="button"
            variant="ghost"
            size="sm"
            disabled={disabled}
            aria-label={COPY.label(name)}
            className="max-w-60 min-w-0"
          >
            <Icon name="folder" />
            <span className="truncate">{name}</span>
            <Icon name="chevron-down" />
          </Button>
        </DropdownMenuTrigger>
        <DropdownMenuContent align="start">
          <DropdownMenuRadioGroup value={chosen?.id ?? NO_PROJECT} onValueChange={choose}>
            <DropdownMenuRadioItem value={NO_PROJECT}>
              <Icon name="message" size={16} />
              {COPY.none}
            </DropdownMenuRadioItem>
            {projects.map((project) => (
              <DropdownMenuRadioItem key={project.id} value={project.id}>
                <Icon name="folder" size={16} />
                <span className="truncate">{project.name}</span>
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
        onCreated={({ id }) => choose(id)}
      />
    </>
  )
}
