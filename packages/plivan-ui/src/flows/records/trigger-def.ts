import type { TriggerDef } from '@plivan/contract/records/flow.ts'

/** An event of the shop's analytics, with the words that the flow shows for it. */
export interface EventChoice {
  projectId: string
  event: string
  title: string
}

/** If `exitEvent` is omitted, the current one is kept if it still fits. Null removes it. */
export type TriggerChoice = EventChoice & { exitEvent?: string | null }

/** The new trigger of a flow after an event was picked. */
export function triggerDefOf(
  { projectId, event, exitEvent }: TriggerChoice,
  current: TriggerDef | null,
): TriggerDef {
  const isKept = current?.projectId === projectId && current.exitEvent !== event
  const exit = exitEvent === undefined ? isKept && current.exitEvent : exitEvent
  return { projectId, event, ...(exit && { exitEvent: exit }) }
}
