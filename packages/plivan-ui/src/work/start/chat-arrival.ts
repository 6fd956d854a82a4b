import { UPLOAD_ROLES } from '@plivan/contract/records/upload.ts'
import type { NavigateFunction } from 'react-router'
import { z } from 'zod'
import { ROUTES } from '../../core/routes.ts'
import { START_FILES_MAX } from '../constants.ts'

// The keys of the navigation state by which other pages pass work to a chat.
const START_WORDS_KEY = 'startWords'
const START_FILES_KEY = 'startFiles'
const NEW_CHAT_EDIT_KEY = 'newChatEdit'
const CLEARED_BOX_KEY = 'clearedBox'
const TASK_EDIT_KEY = 'taskEdit'
const TASK_COMPOSE_KEY = 'taskCompose'
const TASK_DECLINE_KEY = 'taskDecline'

const textOrNull = z.string().min(1).nullable().catch(null)

/** A file from another chat, or a link, that a new chat starts with. */
const StartFileSchema = z
  .object({
    /** The chat that holds the file. A link needs none. */
    ticketId: textOrNull,
    key: textOrNull,
    url: textOrNull,
    name: z.string().catch(''),
    role: z.enum(UPLOAD_ROLES).nullable().catch(null),
    /** True when the file shows the product that the chat is about. */
    slot: z.literal(true).optional().catch(undefined),
  })
  .refine(({ ticketId, key, url }) => (url ? !key : ticketId && key))

/** A Library item that a new chat changes. */
const NewChatEditSchema = z.object({
  assetId: z.string().min(1),
  name: z.string(),
  version: z.int().min(1),
  media: z.enum(['image', 'video']),
  pictureUrl: z.string().nullable(),
})

/** A finished video that an existing chat changes. */
const TaskEditSchema = z.object({
  variantId: z.string().min(1),
  runId: z.string(),
  version: z.int().min(1),
  assetId: z.string().min(1),
  name: z.string().catch(''),
  media: z.enum(['image', 'video']).catch('video'),
  pictureUrl: z.string().nullable().catch(null),
})

/** A result that waits for a verdict, which an existing chat changes. */
const TaskDeclineSchema = z.object({ id: z.string().min(1), ticketId: z.string().min(1) })

export type StartFile = z.infer<typeof StartFileSchema>
export type NewChatEdit = z.infer<typeof NewChatEditSchema>
export type TaskEdit = z.infer<typeof TaskEditSchema>

interface NewChatStart {
  words?: string
  files?: StartFile[]
  edit?: NewChatEdit
}

/**
 * The navigation state that opens a new chat with only this content in its message box. For
 * `ROUTES.tasksNew`.
 */
export const newChatState = ({ words, files, edit }: NewChatStart) => ({
  [CLEARED_BOX_KEY]: true,
  [START_WORDS_KEY]: words,
  [START_FILES_KEY]: files,
  [NEW_CHAT_EDIT_KEY]: edit,
})

/** Opens the new chat that is being written, and adds these words and files to it. */
export const openGenerateWith = (
  navigate: NavigateFunction,
  words: string,
  files: StartFile[] = [],
) => navigate(ROUTES.tasksNew, { state: { [START_WORDS_KEY]: words, [START_FILES_KEY]: files } })

/** Returns to the new chat that the operator was writing. */
export const openKeptChat = (navigate: NavigateFunction) => openGenerateWith(navigate, '')

/** The navigation state that makes a chat's message box ask what to change about a video. */
export const taskEditState = (edit: TaskEdit) => ({ [TASK_EDIT_KEY]: edit })

/** Like `taskEditState`, for a result that waits for a verdict. */
export const taskDeclineState = (result: z.infer<typeof TaskDeclineSchema>) => ({
  [TASK_DECLINE_KEY]: result,
})

/**
 * Whether this state replaces the draft of a new chat. Otherwise, opening a new chat restores the
 * draft.
 */
export const clearsBox = (state: unknown) => entriesOf(state)[CLEARED_BOX_KEY] === true

export function readStartWords(state: unknown) {
  const words = entriesOf(state)[START_WORDS_KEY]
  return typeof words === 'string' ? words : ''
}

export function readStartFiles(state: unknown): StartFile[] {
  const files = entriesOf(state)[START_FILES_KEY]
  if (!Array.isArray(files)) return []
  return files.slice(0, START_FILES_MAX).flatMap((file) => {
    const read = StartFileSchema.safeParse(file)
    return read.success ? [read.data] : []
  })
}

export const readNewChatEdit = (state: unknown) =>
  NewChatEditSchema.safeParse(entriesOf(state)[NEW_CHAT_EDIT_KEY]).data ?? null

export const readTaskEdit = (state: unknown) =>
  TaskEditSchema.safeParse(entriesOf(state)[TASK_EDIT_KEY]).data ?? null

export const readTaskDecline = (state: unknown) =>
  TaskDeclineSchema.safeParse(entriesOf(state)[TASK_DECLINE_KEY]).data ?? null

const TAKEN_ONCE = [TASK_COMPOSE_KEY, TASK_DECLINE_KEY, TASK_EDIT_KEY, NEW_CHAT_EDIT_KEY]

/** The state without the entries that a chat uses only once, or null if nothing is left. */
export function withoutTaskCompose(state: unknown) {
  const left = Object.entries(entriesOf(state)).filter(([key]) => !TAKEN_ONCE.includes(key))
  return left.length > 0 ? Object.fromEntries(left) : null
}

const entriesOf = (state: unknown): Record<string, unknown> =>
  typeof state === 'object' && state !== null ? { ...state } : {}
