import { useEffect, useEffectEvent } from 'react'
import { useLocation, useNavigate } from 'react-router'
import { toast } from '../../kit/layers/toast.tsx'
import { APPROVED } from '../../work/constants.ts'
import { readTaskDecline, readTaskEdit, withoutTaskCompose } from '../../work/start/chat-arrival.ts'
import type { ThreadSource } from '../parts/thread-parts.ts'
import { canChangeResults } from '../review/edits/edit-target.ts'
import { findFinished } from '../review/edits/find-finished.ts'
import { askForChange, askForNewVersion } from '../review/words/focus-words.ts'
import { SHEET_COPY } from './sheet-copy.ts'

/** If another page has opened the chat to change a result, the message box asks what to change. */
export function useEditRequest({ snapshot, jobs, isReading }: ThreadSource) {
  const navigate = useNavigate()
  const { state, pathname, search, hash } = useLocation()
  const waiting = readTaskDecline(state)
  const asked = readTaskEdit(state)
  const tickets = Object.values(jobs).map(({ ticket }) => ticket)
  const found = asked && findFinished(asked, snapshot, tickets)
  const isReady = waiting !== null || (asked !== null && (found !== null || !isReading))

  const take = useEffectEvent(() => {
    const { id } = snapshot.ticket
    if (waiting) askForChange(id, waiting)
    else if (asked && canChangeResults(snapshot)) {
      const { variantId, assetId, version } = asked
      const isHeld = found?.variant.version === version && APPROVED.includes(found.variant.status)
      askForNewVersion(id, {
        variantId,
        assetId,
        version,
        // The chat keeps the earlier rounds, including those of its jobs.
        ticketId: found?.round === null ? found.variant.ticketId : id,
        round: found?.round ?? null,
        // The chat may now hold a different version or none, or may have left the result out. The
        // request still describes the version from the Library.
        ...(!isHeld && { unseen: asked }),
      })
    } else {
      toast(SHEET_COPY.notChangeable)
    }
    // Clears the request, so that neither a reload nor going back repeats it.
    void navigate({ pathname, search, hash }, { replace: true, state: withoutTaskCompose(state) })
  })
  useEffect(() => {
    if (isReady) take()
  }, [isReady])
}
