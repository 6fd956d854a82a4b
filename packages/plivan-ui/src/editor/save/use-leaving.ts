import { useState } from 'react'
import { useLeaveGuard } from '../state/use-leave-guard.ts'

interface Leaving {
  onLeave: () => void
  /** Nobody needs the unsaved changes any more. */
  onDone: () => void
}

/** The way out of the editor, which is closed by a question while something is unsaved. */
export function useLeaving(isChanged: boolean, { onLeave, onDone }: Leaving) {
  /** The way out that waits for an answer. */
  const [asked, setAsked] = useState<{ go: () => void } | null>(null)
  /** Set once the operator is done here, while the editor closes. */
  const [end, setEnd] = useState<'saved' | 'left' | null>(null)
  const unsaved = isChanged && end === null
  useLeaveGuard(unsaved, (go) => setAsked({ go }))
  function finish(how: 'saved' | 'left') {
    setEnd(how)
    onDone()
  }
  return {
    unsaved,
    isSaved: end === 'saved',
    isAsking: asked !== null,
    leave: () => (unsaved ? setAsked({ go: onLeave }) : onLeave()),
    stay: () => setAsked(null),
    leaveUnsaved: () => {
      if (end) return
      finish('left')
      asked?.go()
    },
    endSaved: () => finish('saved'),
  }
}
