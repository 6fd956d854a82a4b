import type { CreateTicket } from '@plivan/contract/records/ticket-create.ts'
import { creditsAdapter } from '../../account/entry/credits.ts'
import type { EventProperties } from '../../core/analytics/track.ts'
import { toast } from '../../kit/layers/toast.tsx'
import { useMountedRef } from '../../kit/watch/mounted-ref.ts'
import { showFailure } from '../../work/answers/show-result.ts'
import { GENERATING_COPY } from '../../work/jobs/generating-copy.ts'
import { useStartLanding } from '../../work/start/start-landing.tsx'
import { startFailure, startTicket } from '../../work/start/start-ticket.ts'

interface Start {
  body: CreateTicket
  /** Additional properties of the product event. */
  facts: EventProperties & { cost_credits: number }
  failed: (reason: string) => string
}

/**
 * Returns a function that starts a chat from a Library item and runs it automatically. It resolves
 * to the reason why the chat did not start, or to null. `onStarted` is only called while the dialog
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
      void creditsAdapter.get().spend(facts.cost_credits, card.title)
      if (isShown.current) {
        onStarted()
        land()
      } else {
        // The dialog was closed, but the chat still runs and costs credits, so a message says that
        // it has started.
        toast(GENERATING_COPY.started)
      }
      return null
    } catch (error) {
      const text = startFailure(error, failed)
      // The dialog is closed, so its own error message would not be seen.
      if (!isShown.current) showFailure(error, 'library_reuse', () => text)
      return text
    }
  }
}
