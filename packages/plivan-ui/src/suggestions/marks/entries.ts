import { clockTime } from '../../lib/format-time.ts'
import { objectsOf, type SuggestionChange } from '../engine/change.ts'
import type { SuggestionRule } from '../engine/suggestion.ts'
import { SUGGESTIONS_COPY } from '../suggestions-copy.ts'
import {
  type DoneBy,
  type DoneLogEntry,
  type DraftedRecord,
  newEntryId,
  type Receipt,
} from './done-log.ts'
import {
  DRAFT_PICK_ID,
  type DraftCandidate,
  draftReceipt,
  type FlowPick,
  flowReceipt,
} from './picks.ts'

const DAILY_KIND_ICON = {
  video: 'video',
  image: 'image',
  flow: 'target',
  budget: 'wallet',
  campaign: 'megaphone',
  own: 'tasks',
} as const

interface Done {
  rule: string
  kind: DoneLogEntry['kind']
  by: DoneBy
  note: string
  receipt: Receipt
  now: Date
}

export function entryOf({ rule, kind, by, note, receipt, now }: Done): DoneLogEntry {
  return {
    id: newEntryId(rule, now),
    rule,
    kind,
    ico: DAILY_KIND_ICON[kind],
    time: by === 'auto' ? clockTime(now.getTime()) : SUGGESTIONS_COPY.log.justNow,
    text: receipt.title,
    note,
    sub: `${note} · ${receipt.applies}`,
    by,
    undone: false,
    receipt,
    change: null,
    at: now.toISOString(),
  }
}

/** `ran` is the part of the change that was made. */
export const logEntryFor = (
  { id, change }: SuggestionRule,
  done: Omit<Done, 'rule' | 'kind'>,
  ran: SuggestionChange = change,
): DoneLogEntry => ({
  ...entryOf({ ...done, rule: id, kind: change.kind === 'budget' ? 'budget' : 'campaign' }),
  change: ran,
  objects: objectsOf(change),
})

export const draftLogEntry = (
  { product: { name }, why }: DraftCandidate,
  record: DraftedRecord,
  page: string,
  done: Pick<Done, 'by' | 'note' | 'now'>,
): DoneLogEntry => ({
  ...entryOf({
    ...done,
    rule: DRAFT_PICK_ID,
    kind: 'video',
    receipt: draftReceipt({ name, why }, record, page),
  }),
  ticketId: record.id,
})

export const flowLogEntry = (
  pick: FlowPick,
  done: Pick<Done, 'by' | 'note' | 'now'>,
): DoneLogEntry => ({
  ...entryOf({ ...done, rule: pick.id, kind: 'flow', receipt: flowReceipt(pick) }),
  flowId: pick.flow.id,
})
