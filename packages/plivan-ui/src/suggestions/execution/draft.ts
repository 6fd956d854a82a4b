import { BRIEF_LABELS } from '@plivan/contract/brief-labels.ts'
import type { MetaAd } from '@plivan/contract/records/meta-tree.ts'
import type { CreateTicket } from '@plivan/contract/records/ticket-create.ts'
import { useProductsStore } from '../../brands/entry/products-store.ts'
import { campaigns } from '../../campaigns/entry/campaigns.ts'
import { heldTree } from '../../campaigns/entry/meta-tree.ts'
import { type ActionResult, NOTHING, resultOf } from '../../core/actions/action-result.ts'
import { api } from '../../core/api/api.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { PLIVAN_LABEL } from '../../work/reading/job-source.ts'
import { startFailure, startTicket } from '../../work/start/start-ticket.ts'
import {
  autonomyLevelFor,
  autonomyModeFor,
  DRAFT_SUBJECT,
  withinAutonomyLimit,
} from '../engine/levels.ts'
import { todayIso } from '../marks/days.ts'
import type { DoneBy, DoneLogState, DraftedRecord } from '../marks/done-log.ts'
import { draftCandidate } from '../marks/draft-candidate.ts'
import { draftLogEntry } from '../marks/entries.ts'
import { DRAFT_VIDEOS, type DraftCandidate, draftedRecordOf } from '../marks/picks.ts'
import { SUGGESTIONS_COPY } from '../suggestions-copy.ts'
import { noteFor } from './notes.ts'
import { rendersStore } from './renders.ts'
import { levelsNow, readSlotsAnew, saveLog, storedDoneLogNow } from './slots.ts'

const COPY = SUGGESTIONS_COPY.draft

/** Older drafts no longer tell which product had its turn. */
const DRAFTED_MAX = 30

const todaysDraft = ({ drafted }: DoneLogState) => drafted.find(({ day }) => day === todayIso())

/** The draft of the day: what was drafted, or what could be. */
export function draftNow(log: DoneLogState): {
  record?: DraftedRecord | undefined
  candidate?: DraftCandidate | undefined
} {
  const record = todaysDraft(log)
  if (record) return { record }
  const { status, items } = rendersStore.getState()
  if (status !== 'ready') return {}
  return {
    candidate: draftCandidate({
      ads: heldTree()?.ads ?? [],
      productOfAd,
      products: useProductsStore.getState().real,
      renders: items,
      drafted: log.drafted,
      now: new Date(),
    }),
  }
}

/** What an ad sells: by the video that it shows, by its group, or by the page that it leads to. */
function productOfAd({ id, campaignId, creative }: MetaAd) {
  const { published, data } = campaigns().getSnapshot()
  const renderId = published.find(({ adId }) => adId === id)?.renderId
  const render = rendersStore.getState().items.find((item) => item.id === renderId)
  const group = data?.groups.find(({ campaignIds }) => campaignIds.includes(campaignId))
  const { real } = useProductsStore.getState()
  const product = real.find(({ link }) => link && link === creative?.link)
  return render?.productId || render?.product || product?.slug || group?.productId || undefined
}

const draftTicketBody = (
  { product: { name, slug }, why }: DraftCandidate,
  autoExecute: boolean,
  by: DoneBy,
): CreateTicket => ({
  title: Array.from(COPY.ticketTitle(DRAFT_VIDEOS, name)).slice(0, 200).join(''),
  request: [
    `${BRIEF_LABELS.product}: ${name} [${slug}]`,
    `${BRIEF_LABELS.make}: ${COPY.make(DRAFT_VIDEOS)}`,
    `${BRIEF_LABELS.notes}:`,
    COPY.picked(why, DRAFT_VIDEOS),
  ].join('\n'),
  priority: 'medium',
  labels: [PLIVAN_LABEL],
  attachmentIds: [],
  autoExecute,
  ...(by === 'auto' && { source: 'autopilot' }),
})

/** Files the task that makes videos of the product. There is one a day, whoever asks for it. */
export async function executeDraft(
  candidate: DraftCandidate,
  by: DoneBy,
  page: string,
): Promise<ActionResult<{ record: DraftedRecord }>> {
  const isAuto = by === 'auto'
  const read = await resultOf(isAuto ? readSlotsAnew('log', 'levels') : readSlotsAnew('log'))
  if (!read.ok) return read
  const levels = levelsNow()
  if (todaysDraft(storedDoneLogNow())) return NOTHING
  if (isAuto && autonomyModeFor(levels, DRAFT_SUBJECT) !== 'auto') return NOTHING

  const level = autonomyLevelFor(levels, DRAFT_SUBJECT)
  const runsAlone = isAuto && level === 'auto' && withinAutonomyLimit(DRAFT_SUBJECT)
  const started = await resultOf(
    startTicket(draftTicketBody(candidate, runsAlone, by), { surface: 'home_board' }),
  )
  if (!started.ok) {
    return 'error' in started ? { ...started, message: startFailure(started.error) } : started
  }
  const ticket = started.value
  if (!ticket) return NOTHING

  const now = new Date()
  const record = draftedRecordOf(candidate, ticket, by, now)
  const entry = draftLogEntry(candidate, record, page, { by, note: noteFor(by, level), now })
  let isSecond = false
  const noted = await saveLog((log) => {
    // Another window may have drafted its own meanwhile.
    isSecond = todaysDraft(log) !== undefined
    if (isSecond) return log
    const drafted = [record, ...log.drafted].slice(0, DRAFTED_MAX)
    return { ...log, log: [entry, ...log.log], drafted }
  })
  if (noted.ok && !isSecond) {
    const message = COPY.started(ticket.number, DRAFT_VIDEOS, candidate.product.name)
    return { ok: true, record, message }
  }

  const archived = await resultOf(api.tickets.archive(ticket.id, ticket.revision))
  if (archived.ok) usePlivan.getState().upsertTicket(archived.value)
  if (noted.ok) return NOTHING
  const reason = 'message' in noted ? noted.message : ''
  const message = COPY.notFiled(ticket.number, archived.ok, reason)
  return { ok: false, why: 'refused', message, error: new Error(message) }
}
