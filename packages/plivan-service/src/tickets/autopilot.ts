import { z } from 'zod'
import { slotId } from '../state/state-slots.ts'
import type { Store } from '../store/store.ts'
import type { TicketFile } from './ticket-file.ts'

const LevelsSchema = z.object({ levels: z.object({ creatives: z.string() }) })

/**
 * Whether a plan may run without approval. A chat that autopilot started needs the company's
 * permission, which must still hold when the plan is ready.
 */
export function mayStartAlone(store: Store, { source, organizationId }: TicketFile) {
  if (source !== 'autopilot') return true
  const slot = store.get('stateSlots', slotId(organizationId, 'autonomy'))
  return LevelsSchema.safeParse(slot?.value).data?.levels.creatives === 'auto'
}
