import type { CreateTicket } from '@plivan/contract/records/ticket-create.ts'
import type { TicketSummary } from '@plivan/contract/records/ticket.ts'
import type { MissionPreset, OtherCard } from '../../entry/missions.ts'
import { missionsCopy } from '../missions-copy.ts'

const COPY = missionsCopy.own

/** The label of tasks that members wrote themselves. */
const OWN_LABEL = 'own'
const TITLE_MAX = 200

export interface OwnState {
  title: string
  /** One step per line. */
  steps: string
  due: string
}

export const stepsOf = ({ steps }: Pick<OwnState, 'steps'>) =>
  steps
    .split('\n')
    .map((step) => step.trim())
    .filter(Boolean)

/** A ticket that waits until a member starts it. */
export function ownTicketBody(
  state: OwnState,
  { labels }: { labels: readonly string[] },
): CreateTicket {
  const title = state.title.trim()
  return {
    title: title.slice(0, TITLE_MAX),
    request: COPY.request(title, stepsOf(state), state.due),
    priority: 'medium',
    labels: [OWN_LABEL, ...labels.filter((label) => label && label !== OWN_LABEL)],
    attachmentIds: [],
    autoExecute: false,
  }
}

export const ownCard = (
  { title }: OwnState,
  { id, number }: Pick<TicketSummary, 'id' | 'number'>,
  source: MissionPreset['from'],
): OtherCard => ({
  type: 'own',
  title: title.trim(),
  sub: COPY.cardSub,
  col: 'waiting',
  taskId: id,
  taskNumber: number,
  source,
})
