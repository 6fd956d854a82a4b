import { isPriority, PRIORITIES, type Ticket } from '@plivan/contract/records/ticket.ts'
import { type FormEvent, useId, useState } from 'react'
import { Button } from '../../../kit/buttons/button.tsx'
import { PRIORITY_LABELS } from '../../../kit/copy/board-copy.ts'
import { Field } from '../../../kit/fields/field.tsx'
import { Input } from '../../../kit/fields/input.tsx'
import {
  Select,
  SelectContent,
  SelectItem,
  SelectTrigger,
  SelectValue,
} from '../../../kit/fields/select.tsx'
import {
  Dialog,
  DialogContent,
  DialogDescription,
  DialogFooter,
  DialogHeader,
  DialogTitle,
} from '../../../kit/layers/dialog.tsx'
import { InlineError } from '../../../kit/text/inline-error.tsx'
import { EDIT_COPY as COPY } from './edit-copy.ts'
import { saveEdit } from './save-edit.ts'

const TITLE_MAX = 200

interface TicketEditDialogProps {
  ticket: Ticket
  open: boolean
  onOpenChange: (open: boolean) => void
}

/** Edits the title, priority and labels of a chat. */
export function TicketEditDialog({ ticket, open, onOpenChange }: TicketEditDialogProps) {
  const [saving, setSaving] = useState(false)
  return (
    <Dialog open={open} onOpenChange={(next) => !saving && onOpenChange(next)}>
      <DialogContent size="sm">
        <DialogHeader>
          <DialogTitle>{COPY.title(ticket.number)}</DialogTitle>
          <DialogDescription>{COPY.about}</DialogDescription>
        </DialogHeader>
        <EditForm {...{ ticket, saving, setSaving }} onClose={() => onOpenChange(false)} />
      </DialogContent>
    </Dialog>
  )
}

interface EditFormProps {
  ticket: Ticket
  saving: boolean
  setSaving: (saving: boolean) => void
  onClose: () => void
}

/**
 * Starts from the chat as it is when the dialog opens. Later changes by others do not alter the
 * form.
 */
function EditForm({ ticket, saving, setSaving, onClose }: EditFormProps) {
  const id = useId()
  const [base] = useState(ticket)
  const [title, setTitle] = useState(ticket.title)
  const [priority, setPriority] = useState(ticket.priority)
  const [labels, setLabels] = useState(ticket.labels.join(', '))
  const [error, setError] = useState<string | null>(null)

  async function submit(event: FormEvent) {
    event.preventDefault()
    // The dialog's events also bubble to the chat behind it.
    event.stopPropagation()
    if (saving) return
    setSaving(true)
    setError(null)
    const refusal = await saveEdit(base, { title, priority, labels })
    setSaving(false)
    if (refusal === null) onClose()
    else setError(refusal)
  }

  return (
    <form onSubmit={(event) => void submit(event)} className="flex flex-col gap-4">
      <Field label={COPY.name} htmlFor={`${id}-title`}>
        <Input
          id={`${id}-title`}
          value={title}
          maxLength={TITLE_MAX}
          disabled={saving}
          autoComplete="off"
          onChange={({ currentTarget }) => setTitle(currentTarget.value)}
        />
      </Field>
      <Field label={COPY.priority} htmlFor={`${id}-priority`}>
        <Select value={priority} disabled={saving} onValueChange={setPriority}>
          <SelectTrigger id={`${id}-priority`}>
            <SelectValue />
          </SelectTrigger>
          <SelectContent>
            {[...new Set([...PRIORITIES, base.priority])].map((option) => (
              <SelectItem key={option} value={option}>
                {isPriority(option) ? PRIORITY_LABELS[option] : option}
              </SelectItem>
            ))}
          </SelectContent>
        </Select>
      </Field>
      <Field label={COPY.labels} htmlFor={`${id}-labels`}>
        <Input
          id={`${id}-labels`}
          value={labels}
          disabled={saving}
          autoComplete="off"
          placeholder={COPY.labelsPlaceholder}
          onChange={({ currentTarget }) => setLabels(currentTarget.value)}
        />
      </Field>
      {error && <InlineError>{error}</InlineError>}
      <DialogFooter>
        <Button type="button" variant="ghost" disabled={saving} onClick={onClose}>
          {COPY.cancel}
        </Button>
        <Button type="submit" variant="primary" disabled={saving}>
          {saving ? COPY.saving : COPY.save}
        </Button>
      </DialogFooter>
    </form>
  )
}
