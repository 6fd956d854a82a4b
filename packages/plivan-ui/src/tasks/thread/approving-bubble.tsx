import { MeBubble, MeMessage } from '../parts/bubbles.tsx'
import { THREAD_COPY } from '../parts/thread-copy.ts'
import { usePlanPressed } from '../plan/approve-plan.ts'
import type { ThreadEntry } from './assembly/thread-entry.ts'

interface ApprovingBubbleProps {
  ticketId: string
  entries: readonly ThreadEntry[]
}

/** The approval of a plan while it is sent, until the server has noted the press. */
export function ApprovingBubble({ ticketId, entries }: ApprovingBubbleProps) {
  const isPressed = usePlanPressed(ticketId)
  const latest = entries.findLast(({ kind }) => kind === 'plan' || kind === 'press')
  if (!isPressed || latest?.kind !== 'plan') return null
  return (
    <MeMessage sending>
      <MeBubble>{THREAD_COPY.approveRun}</MeBubble>
    </MeMessage>
  )
}
