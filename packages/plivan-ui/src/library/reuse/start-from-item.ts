import type { CreateTicket } from '@plivan/contract/records/ticket-create.ts'
import type { EventProperties } from '../../core/analytics/track.ts'
import { toast } from '../../kit/layers/toast.tsx'
import { useMountedRef } from '../../kit/watch/mounted-ref.ts'
import { showFailure } from '../../work/answers/show-result.ts'
import { GENERATING_COPY } from '../../work/jobs/generating-copy.ts'
import { useStartLanding } from '../../work/start/start-landing.tsx'
import { startFailure, startTicket } from '../../work/start/start-ticket.ts'

interface Start {
  body: CreateTicket
  /** Further properties for the product event of the start. */
  facts: EventProperties
  failed: (reason: string) => string
}

/**
 * Returns a function that starts a chat from an item of the Library, which then runs by itself. Its
 * result says why the chat did not start, or is null. `onStarted` is only called while the dialog
 * is open.
 */
export function useStartFromItem(onStarted: () => void) {
  const isShown = useMountedRef()
  const startLanding = useStartLanding()

  return async function start({ body, facts, failed }: Start): Promise<string | null> {
    const land = startLanding()
    try {
      const card = await startTicket(body, {
        origin: 'library_edit',
        auto_execute: true,
        has_project: false,
        attachment_count: body.attachmentIds?.length ?? 0,
        ...facts,
      })
      if (!card) return null
      if (isShown.current) {
        onStarted()
        land()
      } else {
        // Closing the dialog has not stopped the chat, which costs credits.
        toast(GENERATING_COPY.started)
      }
      return null
    } catch (error) {
      const text = startFailure(error, failed)
      // The dialog is closed, so its own error line cannot be seen.
      if (!isShown.current) showFailure(error, 'library_reuse', () => text)
      return text
    }
  }
}
