import { STATE_VALUE_MAX_BYTES } from '@plivan/contract/records/state.ts'
import { z } from 'zod'
import { stateValueBytes, toStored } from '../../core/slots/stored-value.ts'
import { DAY } from '../../lib/times.ts'
import { isRealSuggestionId, type RuleId, type SuggestionView } from '../engine/suggestion.ts'
import { ChangeSchema, serializeChange } from './stored-change.ts'
import { parseStoredView, storedViewOf } from './stored-view.ts'

export const SUGGESTIONS_STATE_KEY = 'suggestions'

const text = z.string()
const texts = z
  .array(z.unknown())
  .transform((list) => list.filter((one) => typeof one === 'string'))
const nonEmptyTexts = texts.refine((list) => list.length > 0)
const time = text.refine((value) => !Number.isNaN(Date.parse(value)))

/** Drops an invalid field and keeps the others. */
const may = <Schema extends z.ZodType>(schema: Schema) => schema.optional().catch(undefined)

const MarkSchema = z.object({
  st: z.enum(['accepted', 'done', 'dismissed', 'snoozed']),
  /** The chat that is linked to the proposal. */
  taskId: may(text),
  /** One ticket for each step of the change. */
  taskIds: may(nonEmptyTexts),
  /** Why the proposal was dismissed: it does not fit ("nr"), or it is done already. */
  reason: may(z.enum(['nr', 'done'])),
  /** The day on which a snoozed proposal comes back. */
  snoozedUntil: may(text),
  /** Set until the whole change has been made. */
  pending: may(z.literal(true)),
  /**
   * The ids of what the proposal was about. A later proposal of the same rule may be about other
   * ads.
   */
  objects: may(texts.transform((list) => list.toSorted())),
  /** Set if Autopilot began the change, absent if a person did. */
  by: may(z.literal('auto')),
  /** The number of its card. Absent while the change is being made. */
  number: may(z.int().positive()),
  movedAt: may(time),
  doneAt: may(time),
  /** The change to make. The rule may propose something else now. */
  change: may(ChangeSchema),
  /** The steps that have been made, by their tickets or, without tickets, by what they change. */
  executed: may(nonEmptyTexts),
  /** The steps in `executed` that the log already contains from an earlier run. */
  told: may(nonEmptyTexts),
})

/** What the shop's members did with the proposal of a rule. */
export type SuggestionMark = z.infer<typeof MarkSchema> & {
  /** The card as it was shown. */
  view?: SuggestionView | undefined
}

export type SuggestionMarks = ReadonlyMap<RuleId, SuggestionMark>

const ValueSchema = z.object({ marks: z.record(z.string(), z.unknown()) })
const WithViewSchema = z.object({ view: z.unknown() })

export function parseMarks(value: unknown, today: string): SuggestionMarks {
  const marks = new Map<RuleId, SuggestionMark>()
  for (const [id, stored] of Object.entries(ValueSchema.safeParse(value).data?.marks ?? {})) {
    const { data: mark } = MarkSchema.safeParse(stored)
    if (!mark || !isRealSuggestionId(id) || isSnoozeOver(mark, today)) continue
    const view = parseStoredView(WithViewSchema.safeParse(stored).data?.view, id)
    marks.set(id, { ...mark, view })
  }
  return marks
}

/** Whether a snoozed proposal is due again. */
const isSnoozeOver = ({ st, snoozedUntil = '' }: SuggestionMark, today: string) =>
  st === 'snoozed' && snoozedUntil <= today

export const serializeMarks = (marks: SuggestionMarks) =>
  toStored({
    marks: Object.fromEntries(
      [...marks].map(([id, mark]) => [
        id,
        {
          ...mark,
          view: mark.view && storedViewOf(mark.view),
          change: mark.change && serializeChange(mark.change),
        },
      ]),
    ),
  })

/** How long a change can be undone. */
const UNDO_MS = 30 * DAY

/** Whether the change of a mark is too old to be undone. */
const markSpent = ({ st, doneAt = '' }: SuggestionMark, now: Date) =>
  st === 'done' && now.getTime() - Date.parse(doneAt) > UNDO_MS

export const withoutSpentChanges = (marks: SuggestionMarks, now: Date): SuggestionMarks =>
  new Map(
    [...marks].map(([id, mark]) => [
      id,
      markSpent(mark, now) ? { ...mark, change: undefined, executed: undefined } : mark,
    ]),
  )

/** Drops finished marks, the oldest first, until the rest fits. */
export function trimMarks(
  marks: SuggestionMarks,
  maxBytes = STATE_VALUE_MAX_BYTES,
): SuggestionMarks {
  const left = new Map(marks)
  const finished = [...marks]
    .filter(([, { st }]) => st === 'done')
    .toSorted(([, a], [, b]) => (a.doneAt ?? '').localeCompare(b.doneAt ?? ''))
  for (const [oldest] of finished) {
    if (stateValueBytes(serializeMarks(left)) <= maxBytes) break
    left.delete(oldest)
  }
  return left
}
