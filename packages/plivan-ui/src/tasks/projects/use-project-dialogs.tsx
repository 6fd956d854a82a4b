import type { Project } from '@plivan/contract/records/project.ts'
import { useState } from 'react'
import { Dialog, DialogContent, DialogHeader, DialogTitle } from '../../kit/layers/dialog.tsx'
import { useLastShown } from '../../kit/layers/last-shown.ts'
import { DeleteDialog } from '../../work/answers/delete-dialog.tsx'
import { showFailure } from '../../work/answers/show-result.ts'
import type { ProjectMenuActions } from './project-menu.tsx'
import { ProjectNameForm } from './project-name-form.tsx'
import { PROJECTS_COPY as COPY } from './projects-copy.ts'
import { projectById, useProjectsStore } from './projects-store.ts'

/** The actions of a project's menu, and the dialogs that they open. */
export function useProjectDialogs(onDeleted?: () => void) {
  const [open, setOpen] = useState<{ dialog: 'rename' | 'delete'; id: string } | null>(null)
  // The dialog closes if its project is deleted elsewhere.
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

interface DeleteProjectDialogProps {
  /** Null while the dialog is closed. */
  project: Project | null
  onClose: () => void
  onDeleted: (() => void) | undefined
}

const DeleteProjectDialog = ({ project, ...rest }: DeleteProjectDialogProps) => (
  <DeleteDialog
    thing={project}
    copy={COPY.remove}
    source="tasks_project_delete"
    remove={useProjectsStore.getState().remove}
    {...rest}
  />
)

interface RenameProjectDialogProps {
  /** Null while the dialog is closed. */
  project: Project | null
  onClose: () => void
}

function RenameProjectDialog({ project, onClose }: RenameProjectDialogProps) {
  const [saving, setSaving] = useState(false)
  const shown = useLastShown(project)

  async function rename(id: string, name: string) {
    setSaving(true)
    try {
      await useProjectsStore.getState().rename(id, name)
      onClose()
    } catch (error) {
      showFailure(error, 'tasks_project_rename', COPY.rename.failed)
    }
    setSaving(false)
  }

  return (
    <Dialog open={project !== null} onOpenChange={(next) => !next && !saving && onClose()}>
      {shown && (
        <DialogContent size="sm" closeLabel={COPY.rename.close} aria-describedby={undefined}>
          <DialogHeader>
            <DialogTitle>{COPY.rename.title}</DialogTitle>
          </DialogHeader>
          <ProjectNameForm
            key={`${shown.id} ${shown.name}`}
            current={shown.name}
            busy={saving}
            submit={COPY.rename.save}
            submitting={COPY.rename.saving}
            onName={(name) => void rename(shown.id, name)}
          />
        </DialogContent>
      )}
    </Dialog>
  )
}
