import { useState } from 'react'
import { Button } from '../../../kit/buttons/button.tsx'
import { Input } from '../../../kit/fields/input.tsx'
import { Label } from '../../../kit/fields/label.tsx'
import { Segmented } from '../../../kit/fields/segmented.tsx'
import { TitledDialog } from '../../../kit/layers/titled-dialog.tsx'
import { InlineError } from '../../../kit/text/inline-error.tsx'
import type { Autonomy } from '../../../suggestions/entry/autonomy.ts'
import { COMPANY_COPY } from '../company-copy.ts'

const COPY = COMPANY_COPY.addTask
const TITLE_MAX = 200

interface AddTaskDialogProps {
  onAdd: Autonomy['adapter']['addOwn']
  onClose: () => void
}

/** Adds a task of the operator's own to the board. */
export function AddTaskDialog({ onAdd, onClose }: AddTaskDialogProps) {
  const [title, setTitle] = useState('')
  const [due, setDue] = useState('This week')
  const [phase, setPhase] = useState<'typing' | 'adding' | 'failed'>('typing')

  async function add() {
    if (phase === 'adding' || !title.trim()) return
    setPhase('adding')
    const task = await onAdd({ title, due }).catch(() => null)
    if (task) onClose()
    else setPhase('failed')
  }

  return (
    <TitledDialog
      open
      size="sm"
      title={COPY.title}
      sub={COPY.sub}
      // Stays open while the task is being added, so that the text is not lost if the server
      // refuses.
      onClose={() => phase !== 'adding' && onClose()}
      // A press outside the dialog would lose what has been typed.
      onInteractOutside={(event) => event.preventDefault()}
    >
      <form
        className="flex flex-col gap-4"
        onSubmit={(event) => {
          event.preventDefault()
          void add()
        }}
      >
        <div className="flex flex-col gap-1.5">
          <Label htmlFor="own-task">{COPY.name}</Label>
          <Input
            id="own-task"
            maxLength={TITLE_MAX}
            placeholder={COPY.placeholder}
            value={title}
            readOnly={phase === 'adding'}
            onChange={(event) => setTitle(event.target.value)}
          />
        </div>
        <div className="flex flex-col gap-1.5">
          <Label id="own-due">{COPY.due}</Label>
          <Segmented
            aria-labelledby="own-due"
            options={COPY.dues.map((value) => ({ value, label: value }))}
            value={due}
            onValueChange={setDue}
          />
        </div>
        {phase === 'failed' && <InlineError>{COPY.failed}</InlineError>}
        <footer className="flex justify-between gap-3">
          <Button
            type="button"
            variant="ghost"
            className="-ml-4"
            disabled={phase === 'adding'}
            onClick={onClose}
          >
            {COPY.cancel}
          </Button>
          <Button
            type="submit"
            variant="primary"
            disabled={!title.trim() || phase === 'adding'}
            aria-busy={phase === 'adding'}
          >
            {COPY.add}
          </Button>
        </footer>
      </form>
    </TitledDialog>
  )
}
