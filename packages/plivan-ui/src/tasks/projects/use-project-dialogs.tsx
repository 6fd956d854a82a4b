import type { Project } from '@plivan/contract/records/project.ts'
import { useState } from 'react'
import { DeleteProjectDialog } from './delete-project-dialog.tsx'
import type { ProjectMenuActions } from './project-menu.tsx'
import { projectById, useProjectsStore } from './projects-store.ts'
import { RenameProjectDialog } from './rename-project-dialog.tsx'

/** What the menu of a project does, and the dialogs that it opens. */
export function useProjectDialogs(onDeleted?: () => void) {
  const [open, setOpen] = useState<{ dialog: 'rename' | 'delete'; id: string } | null>(null)
  // A project that was deleted elsewhere closes its dialog.
  const project = useProjectsStore(({ projects }) => projectById(projects, open?.id)) ?? null
  const close = () => setOpen(null)
  const actions: ProjectMenuActions = {
    onRename: ({ id }: Project) => setOpen({ dialog: 'rename', id }),
    onDelete: ({ id }: Project) => setOpen({ dialog: 'delete', id }),
  }
  const dialogs = (
    <>
      <RenameProjectDialog project={open?.dialog === 'rename' ? project : null} onClose={close} />
      <DeleteProjectDialog
        project={open?.dialog === 'delete' ? project : null}
        onClose={close}
        onDeleted={onDeleted}
      />
    </>
  )
  return { actions, dialogs }
}
