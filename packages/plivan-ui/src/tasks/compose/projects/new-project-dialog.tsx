import { PROJECT_NAME_MAX, type Project } from '@plivan/contract/records/project.ts'
import { type FormEvent, useState } from 'react'
import { errorCodeOf, track } from '../../../core/analytics/track.ts'
import { Button } from '../../../kit/buttons/button.tsx'
import { LoadingButton } from '../../../kit/buttons/loading-button.tsx'
import { Input } from '../../../kit/fields/input.tsx'
import {
  Dialog,
  DialogContent,
  DialogDescription,
  DialogHeader,
  DialogTitle,
} from '../../../kit/layers/dialog.tsx'
import { showFailure } from '../../../work/answers/show-result.ts'
import { PROJECTS_COPY } from './projects-copy.ts'
import { useProjectsStore } from './projects-store.ts'

const COPY = PROJECTS_COPY.modal

interface NewProjectDialogProps {
  open: boolean
  /** Where it was opened, as product events name it. */
  from: string
  onOpenChange: (open: boolean) => void
  onCreated: (project: Project) => void
}

export function NewProjectDialog({ open, from, onOpenChange, onCreated }: NewProjectDialogProps) {
  const [creating, setCreating] = useState(false)

  async function create(name: string) {
    const facts = { name_length: name.length, from }
    setCreating(true)
    try {
      const project = await useProjectsStore.getState().create(name)
      track('project_created', { ...facts, project_id: project.id, outcome: 'succeeded' })
      onOpenChange(false)
      onCreated(project)
    } catch (error) {
      track('project_created', { ...facts, outcome: 'failed', error_code: errorCodeOf(error) })
      showFailure(error, 'tasks_project_create', COPY.createFailed)
    }
    setCreating(false)
  }

  return (
    <Dialog open={open} onOpenChange={(next) => !creating && onOpenChange(next)}>
      <DialogContent size="sm">
        <DialogHeader>
          <DialogTitle>{COPY.title}</DialogTitle>
          <DialogDescription>{COPY.about}</DialogDescription>
        </DialogHeader>
        <NameForm creating={creating} onName={(name) => void create(name)} />
      </DialogContent>
    </Dialog>
  )
}

interface NameFormProps {
  creating: boolean
  onName: (name: string) => void
}

/** Begins empty each time the dialog opens. */
function NameForm({ creating, onName }: NameFormProps) {
  const [typed, setTyped] = useState('')
  const name = typed.trim()

  function submit(event: FormEvent) {
    event.preventDefault()
    // The portal's events also reach the box behind the dialog.
    event.stopPropagation()
    if (name && !creating) onName(name)
  }

  return (
    <form onSubmit={submit} className="flex flex-col gap-4">
      <Input
        value={typed}
        maxLength={PROJECT_NAME_MAX}
        disabled={creating}
        autoComplete="off"
        aria-label={COPY.nameLabel}
        placeholder={COPY.namePlaceholder}
        onChange={(event) => setTyped(event.currentTarget.value)}
      />
      <Button type="submit" variant="primary" block disabled={!name || creating}>
        <LoadingButton isLoading={creating} loadingText={COPY.creating}>
          {COPY.create}
        </LoadingButton>
      </Button>
    </form>
  )
}
