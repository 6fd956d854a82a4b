import type { TriggerDef } from '@plivan/contract/records/flow.ts'

/** An event of the shop's analytics, with the words that the flow shows for it. */
export interface EventChoice {
  projectId: string
  event: string
  title: string
}

/** `exitEvent` left out keeps the present one where that makes sense; null ends nobody early. */
export type TriggerChoice = EventChoice & { exitEvent?: string | null }

/** What starts a flow after somebody has picked an event. */
export function triggerDefOf(
  { projectId, event, exitEvent }: TriggerChoice,
  current: TriggerDef | null,
): TriggerDef {
  const isKept = current?.projectId === projectId && current.exitEvent !== event
  const exit = exitEvent === undefined ? isKept && current.exitEvent : exitEvent
  return { projectId, event, ...(exit && { exitEvent: exit }) }
}
