import { LIBRARY_RENAME_MAX } from '@plivan/contract/records/library-name.ts'
import { type FormEvent, useEffect, useId, useRef, useState } from 'react'
import { Button } from '../../kit/buttons/button.tsx'
import { LoadingButton } from '../../kit/buttons/loading-button.tsx'
import { Field } from '../../kit/fields/field.tsx'
import { Input } from '../../kit/fields/input.tsx'
import {
  Dialog,
  DialogContent,
  DialogDescription,
  DialogHeader,
  DialogTitle,
} from '../../kit/layers/dialog.tsx'
import { TEXT_EDITOR_COPY } from '../editor-copy.ts'

interface SaveDialogProps {
  open: boolean
  /** The name of the item that the new version is made from. */
  original: string
  suggested: string
  busy: boolean
  error: string | null
  onCancel: () => void
  onConfirm: (name: string) => void
  words?: typeof TEXT_EDITOR_COPY.save.video
}

export const SaveDialog = ({
  open,
  original,
  onCancel,
  words = TEXT_EDITOR_COPY.save.video,
  ...form
}: SaveDialogProps) => (
  <Dialog open={open} onOpenChange={(next) => !next && onCancel()}>
    <DialogContent size="sm" showClose={false}>
      <DialogHeader>
        <DialogTitle>{words.title}</DialogTitle>
        <DialogDescription>
          {words.before} <b className="font-medium text-ink-1">{original}</b> {words.after}
        </DialogDescription>
      </DialogHeader>
      <SaveForm words={words} onCancel={onCancel} {...form} />
    </DialogContent>
  </Dialog>
)

type SaveFormProps = Omit<SaveDialogProps, 'open' | 'original'> &
  Required<Pick<SaveDialogProps, 'words'>>

/** Starts with the suggested name, which the operator can keep or replace. */
function SaveForm({ suggested, busy, error, onCancel, onConfirm, words }: SaveFormProps) {
  const fieldId = useId()
  const field = useRef<HTMLInputElement>(null)
  const [name, setName] = useState(suggested)
  useEffect(() => {
    if (error) field.current?.focus()
  }, [error])

  function save(event: FormEvent) {
    event.preventDefault()
    onConfirm(name)
  }

  return (
    <form onSubmit={save} className="flex flex-col gap-5">
      <Field label={TEXT_EDITOR_COPY.save.name} htmlFor={fieldId} error={error}>
        <Input
          ref={field}
          id={fieldId}
          value={name}
          maxLength={LIBRARY_RENAME_MAX}
          readOnly={busy}
          onChange={({ target }) => setName(target.value)}
        />
      </Field>
      <div className="flex items-center justify-between">
        <Button type="button" variant="ghost" disabled={busy} onClick={onCancel} className="-ml-4">
          {TEXT_EDITOR_COPY.save.cancel}
        </Button>
        <Button variant="primary" type="submit" disabled={busy} className="min-w-28">
          <LoadingButton isLoading={busy} loadingText={TEXT_EDITOR_COPY.save.saving}>
            {words.confirm}
          </LoadingButton>
        </Button>
      </div>
    </form>
  )
}
