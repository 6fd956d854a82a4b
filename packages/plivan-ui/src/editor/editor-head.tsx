import { Button } from '../kit/buttons/button.tsx'
import { DialogDescription, DialogTitle } from '../kit/layers/dialog.tsx'
import { Icon } from '../kit/look/icon.tsx'
import { TEXT_EDITOR_COPY } from './editor-copy.ts'

const COPY = TEXT_EDITOR_COPY.head

interface EditorHeadProps {
  name: string
  detail: string
  unsaved: boolean
  /** The label of the save button. */
  save: string
  /** Makes the save button secondary, because an open tool has the primary one. */
  quiet: boolean
  onClose: () => void
  onSave: () => void
}

export const EditorHead = ({
  name,
  detail,
  unsaved,
  save,
  quiet,
  onClose,
  onSave,
}: EditorHeadProps) => (
  <header className="flex h-14 items-center pr-3">
    <div className="flex w-18 shrink-0 justify-center">
      <Button
        variant="ghost"
        size="icon"
        aria-label={COPY.close}
        title={`${COPY.close} (Esc)`}
        onClick={onClose}
      >
        <Icon name="x" />
      </Button>
    </div>
    <div className="min-w-0 pl-1">
      <DialogTitle className="truncate text-14">{name}</DialogTitle>
      <DialogDescription className="truncate text-12 tabular-nums">{detail}</DialogDescription>
    </div>
    <div className="ml-auto flex shrink-0 items-center gap-4 pl-4">
      <span role="status" className="text-13 text-ink-3">
        {unsaved && COPY.unsaved}
      </span>
      <Button variant={quiet ? 'secondary' : 'primary'} onClick={onSave}>
        {save}
      </Button>
    </div>
  </header>
)
