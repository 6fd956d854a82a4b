import { useState } from 'react'
import { Button } from '../../kit/buttons/button.tsx'
import { LoadingButton } from '../../kit/buttons/loading-button.tsx'
import { CheckboxMark } from '../../kit/fields/checkbox.tsx'
import { DialogBody, DialogFooter } from '../../kit/layers/dialog.tsx'
import { TitledDialog } from '../../kit/layers/titled-dialog.tsx'
import { useMountedRef } from '../../kit/watch/mounted-ref.ts'
import { DATA_COPY } from '../data-copy.ts'
import type { BoardChoice } from './catalogue.ts'

const COPY = DATA_COPY.board

interface AddToBoardDialogProps {
  open: boolean
  onOpenChange: (open: boolean) => void
  choices: readonly BoardChoice[]
  /** Resolves to true if the charts were added. */
  onAdd: (titles: string[]) => Promise<boolean>
}

export const AddToBoardDialog = ({ open, onOpenChange, ...rest }: AddToBoardDialogProps) => (
  <TitledDialog
    open={open}
    title={COPY.addTitle}
    sub={COPY.addSub}
    size="sm"
    onClose={() => onOpenChange(false)}
  >
    <Choosing {...rest} onClose={() => onOpenChange(false)} />
  </TitledDialog>
)

type ChoosingProps = Pick<AddToBoardDialogProps, 'choices' | 'onAdd'> & { onClose: () => void }

/** Mounted only while the dialog is open, so that nothing is selected when it opens. */
function Choosing({ choices, onAdd, onClose }: ChoosingProps) {
  const [picked, setPicked] = useState<readonly string[]>([])
  const [adding, setAdding] = useState(false)
  const isShown = useMountedRef()
  const toggle = (title: string) =>
    setPicked(picked.includes(title) ? picked.filter((one) => one !== title) : [...picked, title])

  async function add() {
    if (adding) return
    setAdding(true)
    const titles = choices.flatMap(({ title }) => (picked.includes(title) ? title : []))
    const done = await onAdd(titles)
    if (!done) setAdding(false)
    // By now, the operator may have closed the dialog with Escape and opened it again.
    else if (isShown.current) onClose()
  }

  return (
    <>
      <DialogBody className="-mx-2.5 max-h-90 overflow-y-auto">
        {choices.length === 0 && <p className="px-2.5 text-14 text-ink-2">{COPY.allAdded}</p>}
        {choices.map(({ title, sub }) => (
          <button
            key={title}
            type="button"
            role="checkbox"
            aria-checked={picked.includes(title)}
            aria-label={title}
            onClick={() => toggle(title)}
            className="flex h-11 w-full shrink-0 items-center gap-3 rounded-10 px-2.5 text-left text-14 hover:bg-glass-1"
          >
            <CheckboxMark checked={picked.includes(title)} />
            <span className="shrink-0 font-medium">{title}</span>
            <span className="min-w-0 flex-1 truncate text-right text-12 text-ink-3">{sub}</span>
          </button>
        ))}
      </DialogBody>
      <DialogFooter>
        <Button variant="ghost" onClick={onClose}>
          {COPY.cancel}
        </Button>
        <Button variant="primary" onClick={() => void add()}>
          <LoadingButton isLoading={adding}>{COPY.confirm}</LoadingButton>
        </Button>
      </DialogFooter>
    </>
  )
}
