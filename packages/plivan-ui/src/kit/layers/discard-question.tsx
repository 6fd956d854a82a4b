import { useEffect, useRef, useState } from 'react'
import { guardPage } from '../../core/leave-guard.ts'
import { PIECES_COPY } from '../copy/pieces-copy.ts'
import { AlertDialogAction } from './alert-dialog.tsx'
import { QuestionDialog } from './question-dialog.tsx'

const COPY = PIECES_COPY.discard

/** Lets a dialog ask before it discards typed text. `title` is the question. */
export function useDiscardQuestion(title: string, onClose: () => void) {
  const [typed, setTyped] = useState(false)
  const [asking, setAsking] = useState(false)
  /** Continues the navigation that the question has interrupted. */
  const way = useRef<(() => void) | null>(null)
  useEffect(() => {
    if (!typed) return undefined
    return guardPage((go) => {
      way.current = go
      setAsking(true)
    })
  }, [typed])

  function close() {
    setTyped(false)
    setAsking(false)
    onClose()
    way.current?.()
    way.current = null
  }

  function stay() {
    setAsking(false)
    way.current = null
  }

  return {
    /** Props for the element around the fields. */
    region: { onInput: () => setTyped(true) },
    /** Closes the dialog, but asks first if something was typed. */
    leave: () => (typed ? setAsking(true) : close()),
    /** Closes the dialog without asking, after the typed text has been submitted. */
    close,
    /** Render this next to the dialog. */
    question: (
      <QuestionDialog
        open={asking}
        title={title}
        sub={COPY.sub}
        cancel={COPY.keep}
        onCancel={stay}
        action={
          <AlertDialogAction variant="danger-solid" onClick={close}>
            {COPY.discard}
          </AlertDialogAction>
        }
      />
    ),
  }
}
