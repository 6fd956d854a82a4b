import { STATE_VALUE_MAX_BYTES } from '@plivan/contract/records/state.ts'
import { z } from 'zod'
import { stateValueBytes, toStored } from '../../core/slots/stored-value.ts'
import { readable } from '../../lib/readable.ts'
import { isOnDay } from './days.ts'
import { ChangeSchema } from './stored-change.ts'

export const DONE_LOG_STATE_KEY = 'done-log'

const DONE_LOG_MAX = 50

const text = z.string()
const may = <Schema extends z.ZodType>(schema: Schema) => schema.optional().catch(undefined)

const ReceiptSchema = z.object({
  title: text.catch(''),
  /** Each row: what changes, its old value, its new value. */
  rows: readable(z.tuple([text, text, text])),
  evidence: text.catch(''),
  /** Why the change needs approval, or null. */
  flagged: text.nullable().catch(null),
  /** When the change takes effect. */
  applies: text.catch(''),
  kind: may(text),
  art: may(text),
})

const by = z.enum(['you', 'auto']).catch('you')

const EntrySchema = z.object({
  id: text,
  /** The rule or pick that the entry belongs to. */
  rule: text.catch(''),
  kind: z.enum(['budget', 'campaign', 'video', 'image', 'flow']).catch('campaign'),
  ico: text.catch(''),
  time: text.catch(''),
  text,
  note: text.catch(''),
  sub: text.catch(''),
  by,
  undone: z.boolean().catch(false),
  receipt: ReceiptSchema,
  /** What was changed at Meta, if anything. */
  change: ChangeSchema.nullable().catch(null),
  at: may(text),
  /** Ids of everything that the proposal was about, even if only a part of it was changed. */
  objects: may(readable(text).transform((list) => list.toSorted())),
  partial: may(z.literal(true)),
  ticketId: may(text),
  flowId: may(text),
})

const OwnTaskSchema = z.object({
  id: text,
  kind: z.literal('own'),
  task: text,
  sub: text.catch(''),
  time: text.catch(''),
  cta: text.catch(''),
  tickedAt: may(text),
})

const DraftedSchema = z.object({
  id: text,
  from: text.catch(''),
  kind: text.catch('video'),
  art: text.catch('plivan'),
  title: text.catch(''),
  theme: text.catch(''),
  ratio: text.catch(''),
  dur: text.catch(''),
  when: text.catch(''),
  /** The day on which the task was drafted, resumed with new credits, or undone. */
  day: text.catch(''),
  /** The product's slug. */
  product: text.catch(''),
  productName: text.catch(''),
  number: z.number().catch(0),
  revision: z.number().catch(1),
  by,
  why: text.catch(''),
  undone: may(z.literal(true)),
  /** Set while a window is filing the task: which window, and since when. */
  claim: may(z.object({ by: text, at: z.number() })),
})

/** Explains a change: the old values, the new ones and the reason. */
export type Receipt = z.infer<typeof ReceiptSchema>
export type DoneLogEntry = z.infer<typeof EntrySchema>
export type OwnTask = z.infer<typeof OwnTaskSchema>
/** A video task that was filed for a product. */
export type DraftedRecord = z.infer<typeof DraftedSchema>
export type DoneBy = DoneLogEntry['by']

/** What members and Autopilot have done with the picks. */
export interface DoneLogState {
  /** By pick id: true if a person did it, 'auto' if Autopilot did. */
  done: Readonly<Record<string, true | 'auto'>>
  /** By pick id: the day on which a pick that was put off comes back. */
  later: Readonly<Record<string, string>>
  /** Undone picks, and ads, ad sets and campaigns whose change was undone or refused by Meta. */
  skipped: Readonly<Record<string, true>>
  own: readonly OwnTask[]
  /** Newest first. */
  log: readonly DoneLogEntry[]
  /** Newest first. */
  drafted: readonly DraftedRecord[]
}

const ValueSchema = z.record(z.string(), z.unknown()).catch({})

export function parseDoneLog(value: unknown, today: string): DoneLogState {
  const stored = ValueSchema.parse(value)
  const isAgo = ({ tickedAt }: OwnTask) => tickedAt !== undefined && !isOnDay(tickedAt, today)
  const tasks = readable(OwnTaskSchema).parse(stored.own)
  const gone = new Set(tasks.filter(isAgo).map(({ id }) => id))
  const done = valuesOf(stored.done, z.literal(true).or(z.literal('auto')))
  return {
    done: Object.fromEntries(Object.entries(done).filter(([id]) => !gone.has(id))),
    later: valuesOf(
      stored.later,
      text.refine((day) => day > today),
    ),
    skipped: valuesOf(stored.skipped, z.literal(true)),
    // A task that was ticked off leaves the board at the end of that day.
    own: tasks.filter((task) => !isAgo(task)),
    log: withOwnIds(readable(EntrySchema).parse(stored.log)),
    drafted: readable(DraftedSchema).parse(stored.drafted),
  }
}

const valuesOf = <Value>(value: unknown, schema: z.ZodType<Value>): Record<string, Value> =>
  Object.fromEntries(
    Object.entries(ValueSchema.parse(value)).flatMap(([id, one]) => {
      const read = schema.safeParse(one)
      return read.success ? [[id, read.data]] : []
    }),
  )

/** Gives early entries an id of their own, in place of their rule's, which several entries share. */
function withOwnIds(entries: DoneLogEntry[]): DoneLogEntry[] {
  const taken = new Set<string>()
  return entries.map((entry, place) => {
    const { rule, id, time } = entry
    const own = rule
      ? entry
      : { ...entry, rule: id, id: legacyEntryId(id, time, entries.length - place) }
    const unique = { ...own }
    while (taken.has(unique.id)) unique.id += "'"
    taken.add(unique.id)
    return unique
  })
}

/** `position` counts from the oldest entry, so that new entries do not change the id. */
const legacyEntryId = (rule: string, time: string, position: number) =>
  `${rule}@${time}#${position}`

export const newEntryId = (rule: string, now: Date) => `${rule}@${now.getTime().toString(36)}`

export const serializeDoneLog = (state: DoneLogState) => toStored(state)

/**
 * Shortens the log until it fits: drops old entries, then tasks that are ticked off, then old
 * drafts, but never the draft of `today`.
 */
export function trimDoneLog(
  state: DoneLogState,
  maxBytes = STATE_VALUE_MAX_BYTES,
  today = '',
): DoneLogState {
  const fits = (candidate: DoneLogState) => stateValueBytes(serializeDoneLog(candidate)) <= maxBytes
  let left: DoneLogState = { ...state, log: state.log.slice(0, DONE_LOG_MAX) }
  while (!fits(left)) {
    const shorter = withoutLeast(left, today)
    if (!shorter) break
    left = shorter
  }
  return left
}

function withoutLeast(state: DoneLogState, today: string): DoneLogState | undefined {
  const { done, log, own, drafted } = state
  if (log.length > 0) return { ...state, log: log.slice(0, -1) }
  const ticked = own.find(({ id }) => done[id])
  if (ticked) {
    return {
      ...state,
      done: withoutDone(done, ticked.id),
      own: own.filter((task) => task !== ticked),
    }
  }
  const oldest = drafted.at(-1)
  return oldest && oldest.day !== today ? { ...state, drafted: drafted.slice(0, -1) } : undefined
}

export const withoutDone = (done: DoneLogState['done'], id: string): DoneLogState['done'] =>
  Object.fromEntries(Object.entries(done).filter(([key]) => key !== id))

/** Leaves these picks, ads, ad sets or campaigns to people. */
export const withSkipped = (state: DoneLogState, ids: readonly string[]): DoneLogState => ({
  ...state,
  skipped: { ...state.skipped, ...Object.fromEntries(ids.map((id) => [id, true as const])) },
})
