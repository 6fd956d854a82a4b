import type { Project } from '@plivan/contract/records/project.ts'
import { DeleteDialog } from '../../work/answers/delete-dialog.tsx'
import { PROJECTS_COPY } from './projects-copy.ts'
import { useProjectsStore } from './projects-store.ts'

interface DeleteProjectDialogProps {
  /** The question is asked while there is one. */
  project: Project | null
  onClose: () => void
  onDeleted: (() => void) | undefined
}

export const DeleteProjectDialog = ({ project, ...rest }: DeleteProjectDialogProps) => (
  <DeleteDialog
    thing={project}
    copy={PROJECTS_COPY.remove}
    source="tasks_project_delete"
    remove={useProjectsStore.getState().remove}
    {...rest}
  />
)
