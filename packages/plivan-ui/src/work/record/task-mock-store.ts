import { z } from 'zod'
import { create } from 'zustand'
import { onUserLeft } from '../../core/sign-out.ts'
import { keepUnsent } from '../../core/storage/keep-unsent.ts'
import { EMPTY_TASK, type TaskRecord, type TaskRecords, TaskRecordsSchema } from './task-record.ts'

/** A pin that has been placed but has no text yet. */
export const PinDraftSchema = z.object({
  ticketId: z.string(),
  variantId: z.string(),
  x: z.number(),
  y: z.number(),
  card: z.number().optional(),
})
export type PinDraft = z.infer<typeof PinDraftSchema>

const UnseenResultSchema = z.object({
  name: z.string(),
  media: z.enum(['image', 'video']),
  pictureUrl: z.string().nullable(),
  version: z.number(),
})
export type UnseenResult = z.infer<typeof UnseenResultSchema>

/** The result that the next message will change. */
export const TaskEditSchema = z.discriminatedUnion('kind', [
  z.object({
    kind: z.literal('review'),
    ticketId: z.string(),
    variantId: z.string(),
    /** Why the result is sent back, if the operator has picked one of the usual reasons. */
    reason: z.string().optional(),
  }),
  /** The Library holds the finished result under `assetId`. */
  z.object({
    kind: z.literal('finished'),
    ticketId: z.string(),
    variantId: z.string(),
    /** The earlier round that made the result, or null for a current result. */
    round: z.number().nullable(),
    assetId: z.string(),
    /** The version in use, which need not be the newest. */
    version: z.number().optional(),
    /** What the Library said about a version that the chat no longer shows. */
    unseen: UnseenResultSchema.optional(),
  }),
])
export type TaskEdit = z.infer<typeof TaskEditSchema>

interface TaskMockState {
  /** By the chat's id. */
  tasks: TaskRecords
  /** The pin whose text is being typed in the message box. */
  draft: PinDraft | null
  editing: TaskEdit | null
}

const EMPTY: TaskMockState = { tasks: {}, draft: null, editing: null }

/**
 * What the operator did in their chats that the server does not record. Despite its name, the store
 * holds real data.
 */
export const useTaskMockStore = create<TaskMockState>(() => EMPTY)

/** A record takes up to 2 KB, and everything that the pages store on this device shares 5 MB. */
const RECORDS_KEPT = 500

/** The most recently changed records, and all records with unsent notes. */
function recordsToKeep(tasks: TaskRecords): TaskRecords | null {
  const records = Object.entries(tasks)
  const firstKept = records.length - RECORDS_KEPT
  const kept = records.filter(
    ([, { notes }], place) => place >= firstKept || Object.keys(notes).length > 0,
  )
  return kept.length > 0 ? Object.fromEntries(kept) : null
}

onUserLeft(() => useTaskMockStore.setState(EMPTY))
/** The notes, approvals and verdicts must survive a restart of the window. */
keepUnsent(useTaskMockStore, {
  name: 'tasks',
  schema: TaskRecordsSchema,
  written: ({ tasks }) => recordsToKeep(tasks),
  putBack: (tasks) => ({ tasks }),
})

export const taskMockNow = (ticketId: string) =>
  useTaskMockStore.getState().tasks[ticketId] ?? EMPTY_TASK

export const useTaskMock = (ticketId: string) =>
  useTaskMockStore(({ tasks }) => tasks[ticketId] ?? EMPTY_TASK)

/** Changes the record of a chat and stores it last, as the one that changed most recently. */
export function changeTask(ticketId: string, change: (record: TaskRecord) => Partial<TaskRecord>) {
  const { [ticketId]: record = EMPTY_TASK, ...others } = useTaskMockStore.getState().tasks
  useTaskMockStore.setState({ tasks: { ...others, [ticketId]: { ...record, ...change(record) } } })
}

/** The next message is either a pin's text or an edit, so setting one clears the other. */
export function setPinDraft(draft: PinDraft | null) {
  useTaskMockStore.setState(draft ? { draft, editing: null } : { draft })
}

export function setTaskEdit(editing: TaskEdit | null) {
  useTaskMockStore.setState(editing ? { editing, draft: null } : { editing })
}
