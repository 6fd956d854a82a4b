import type { CreateTicket } from '@plivan/contract/records/ticket-create.ts'
import { useEffect, useRef } from 'react'
import type { EventProperties } from '../../core/analytics/track.ts'
import { api } from '../../core/api/api.ts'
import { errorMessage } from '../../core/errors/api-error.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { toast } from '../../kit/layers/toast.tsx'
import { useStartLanding } from '../../tasks/entry/start-landing.tsx'
import { ticketSubmission } from '../../tasks/entry/ticket-submission.ts'
import { useLibraryView } from '../entry/library-view.ts'

interface Start {
  body: CreateTicket
  /** What product events tell about it. */
  facts: EventProperties
  failed: (reason: string) => string
}

/**
 * Starts a chat from an item of the Library, which runs by itself. The result says why it did not
 * start; null means that the dialog can go.
 */
export function useStartFromItem() {
  const isShown = useRef(false)
  useEffect(() => {
    isShown.current = true
    return () => {
      isShown.current = false
    }
  }, [])
  const startLanding = useStartLanding()

  return async function start({ body, facts, failed }: Start): Promise<string | null> {
    const userId = usePlivan.getState().session?.user.id
    const land = startLanding()
    const submission = ticketSubmission({
      origin: 'library_edit',
      auto_execute: true,
      has_project: false,
      attachment_count: body.attachmentIds?.length ?? 0,
      ...facts,
    })
    try {
      const card = await api.tickets.create(body)
      submission.created(card.id)
      const { session, upsertTicket } = usePlivan.getState()
      // After a sign-out this is somebody else's chat.
      if (session?.user.id !== userId) return null
      upsertTicket(card)
      if (!isShown.current) return null
      // It would cover the page to which the start leads.
      useLibraryView.getState().close()
      land()
      return null
    } catch (error) {
      submission.failed(error)
      const text = failed(errorMessage(error))
      // Nobody sees the dialog's own line any more.
      if (!isShown.current) toast.error(text, { source: 'library_reuse', error })
      return text
    }
  }
}
