import type { Project } from '@plivan/contract/records/project.ts'
import { useState } from 'react'
import { Dialog, DialogContent, DialogHeader, DialogTitle } from '../../kit/layers/dialog.tsx'
import { useStillShown } from '../../kit/watch/still-shown.ts'
import { showFailure } from '../../work/answers/show-result.ts'
import { ProjectNameForm } from './project-name-form.tsx'
import { PROJECTS_COPY } from './projects-copy.ts'
import { useProjectsStore } from './projects-store.ts'

const COPY = PROJECTS_COPY.rename

interface RenameProjectDialogProps {
  /** The dialog is open while there is one. */
  project: Project | null
  onClose: () => void
}

export function RenameProjectDialog({ project, onClose }: RenameProjectDialogProps) {
  const [saving, setSaving] = useState(false)
  const isShown = useStillShown()
  // What was shown last stays in sight while the dialog closes.
  const [shown, setShown] = useState(project)
  if (project && project !== shown) setShown(project)

  async function rename(id: string, name: string) {
    setSaving(true)
    try {
      await useProjectsStore.getState().rename(id, name)
      onClose()
    } catch (error) {
      if (isShown.current) showFailure(error, 'tasks_project_rename', COPY.failed)
    }
    setSaving(false)
  }

  return (
    <Dialog open={project !== null} onOpenChange={(next) => !next && !saving && onClose()}>
      {shown && (
        <DialogContent size="sm" closeLabel={COPY.close} aria-describedby={undefined}>
          <DialogHeader>
            <DialogTitle>{COPY.title}</DialogTitle>
          </DialogHeader>
          <ProjectNameForm
            key={`${shown.id} ${shown.name}`}
            current={shown.name}
            busy={saving}
            submit={COPY.save}
            submitting={COPY.saving}
            onName={(name) => void rename(shown.id, name)}
          />
        </DialogContent>
      )}
    </Dialog>
  )
}
