import type { Project } from '@plivan/contract/records/project.ts'
import { useState } from 'react'
import { flushSync } from 'react-dom'
import { errorCodeOf, track } from '../../core/analytics/track.ts'
import { Dialog, DialogContent, DialogHeader, DialogTitle } from '../../kit/layers/dialog.tsx'
import { eventBarrier } from '../../kit/layers/event-barrier.ts'
import { useMountedRef } from '../../kit/watch/mounted-ref.ts'
import { showFailure } from '../../work/answers/show-result.ts'
import { ProjectNameForm } from './project-name-form.tsx'
import { PROJECTS_COPY } from './projects-copy.ts'
import { useProjectsStore } from './projects-store.ts'

const COPY = PROJECTS_COPY.modal

interface NewProjectDialogProps {
  open: boolean
  /** Where the dialog was opened, as named in product events. */
  from: string
  onOpenChange: (open: boolean) => void
  onCreated: (project: Project) => void
}

export function NewProjectDialog({ open, from, onOpenChange, onCreated }: NewProjectDialogProps) {
  const [creating, setCreating] = useState(false)
  const isShown = useMountedRef()

  async function create(name: string) {
    const facts = { name_length: name.length, from }
    setCreating(true)
    try {
      const project = await useProjectsStore.getState().create(name)
      track('project_created', { ...facts, project_id: project.id, outcome: 'succeeded' })
      if (isShown.current) {
        // An open dialog would take back the focus that `onCreated` may give to a field.
        flushSync(() => onOpenChange(false))
        onCreated(project)
      }
    } catch (error) {
      track('project_created', { ...facts, outcome: 'failed', error_code: errorCodeOf(error) })
      showFailure(error, 'tasks_project_create', COPY.createFailed)
    }
    setCreating(false)
  }

  return (
    <Dialog open={open} onOpenChange={(next) => !creating && onOpenChange(next)}>
      <DialogContent
        size="sm"
        closeLabel={COPY.close}
        aria-describedby={undefined}
        {...eventBarrier}
      >
        <DialogHeader>
          <DialogTitle>{COPY.title}</DialogTitle>
        </DialogHeader>
        <ProjectNameForm
          busy={creating}
          submit={COPY.create}
          submitting={COPY.creating}
          onName={(name) => void create(name)}
        />
      </DialogContent>
    </Dialog>
  )
}
