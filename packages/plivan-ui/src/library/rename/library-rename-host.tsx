import { LIBRARY_RENAME_MAX } from '@plivan/contract/records/library-name.ts'
import { type FormEvent, useId, useState } from 'react'
import { Button } from '../../kit/buttons/button.tsx'
import { LoadingButton } from '../../kit/buttons/loading-button.tsx'
import { Field } from '../../kit/fields/field.tsx'
import { Input } from '../../kit/fields/input.tsx'
import { Dialog, DialogContent, DialogHeader, DialogTitle } from '../../kit/layers/dialog.tsx'
import { showFailure } from '../../work/answers/show-result.ts'
import { RENAME_COPY } from './rename-copy.ts'
import {
  fitsLibraryName,
  givenLibraryName,
  renameLibraryItem,
  type RenameTarget,
  useRename,
} from './rename-item.ts'

const COPY = RENAME_COPY.dialog

/** The rename window, which is shared by all pages. */
export function LibraryRenameHost() {
  const { target, close } = useRename()
  return <RenameLibraryDialog target={target} onClose={close} />
}

interface RenameLibraryDialogProps {
  target: RenameTarget | null
  onClose: () => void
}

function RenameLibraryDialog({ target, onClose }: RenameLibraryDialogProps) {
  const [saving, setSaving] = useState(false)
  return (
    <Dialog open={target !== null} onOpenChange={(open) => !open && !saving && onClose()}>
      <DialogContent size="sm" showClose={!saving}>
        <DialogHeader>
          <DialogTitle>{COPY.title}</DialogTitle>
        </DialogHeader>
        {target && (
          <NameForm
            key={`${target.id} ${target.name}`}
            target={target}
            saving={saving}
            onSavingChange={setSaving}
          />
        )}
      </DialogContent>
    </Dialog>
  )
}

interface NameFormProps {
  target: RenameTarget
  saving: boolean
  onSavingChange: (saving: boolean) => void
}

function NameForm({ target, saving, onSavingChange }: NameFormProps) {
  const fieldId = useId()
  const [typed, setTyped] = useState(target.name)
  const name = givenLibraryName(typed)
  const isTooLong = !fitsLibraryName(name)
  const canSave = name !== '' && !isTooLong && name !== target.name && !saving

  async function save(event: FormEvent) {
    event.preventDefault()
    if (!canSave) return
    onSavingChange(true)
    await renameLibraryItem(target.id, name).catch((error: unknown) =>
      showFailure(error, 'library_rename', RENAME_COPY.failed),
    )
    onSavingChange(false)
  }

  return (
    <form onSubmit={(event) => void save(event)} className="flex flex-col gap-5">
      <Field
        label={COPY.label}
        htmlFor={fieldId}
        help={COPY.help}
        error={isTooLong && RENAME_COPY.field.tooLong(LIBRARY_RENAME_MAX)}
      >
        <Input
          id={fieldId}
          maxLength={Math.max(LIBRARY_RENAME_MAX, target.name.length)}
          value={typed}
          readOnly={saving}
          onChange={({ target: field }) => setTyped(field.value)}
        />
      </Field>
      <Button variant="primary" type="submit" block disabled={!canSave}>
        <LoadingButton isLoading={saving} loadingText={COPY.saving}>
          {COPY.save}
        </LoadingButton>
      </Button>
    </form>
  )
}
