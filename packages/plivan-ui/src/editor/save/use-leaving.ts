import { useState } from 'react'
import { useLeaveGuard } from '../state/use-leave-guard.ts'

interface Leaving {
  onLeave: () => void
  /** Called once the changes are saved or discarded. */
  onDone: () => void
}

/** Leaves the editor, but asks for confirmation first if there are unsaved changes. */
export function useLeaving(isChanged: boolean, { onLeave, onDone }: Leaving) {
  /** Where to go if the operator confirms leaving. */
  const [asked, setAsked] = useState<{ go: () => void } | null>(null)
  /** How the visit ended; set while the editor closes. */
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
