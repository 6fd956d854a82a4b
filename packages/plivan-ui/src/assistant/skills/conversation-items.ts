import { z } from 'zod'
import { ReplyCardSchema } from './reply-card.ts'
import { RichPartsSchema } from './rich-text.ts'

const TaskLinkSchema = z.object({ id: z.string(), number: z.number() })

/** The state of the chat that is created from a message. */
const MadeTaskSchema = z.discriminatedUnion('status', [
  z.object({ status: z.literal('idle') }),
  z.object({ status: z.literal('creating') }),
  TaskLinkSchema.extend({ status: z.literal('created') }),
  z.object({ status: z.literal('error'), message: z.string() }),
])

const id = z.number()

/** The items of a conversation that are saved. */
const SavedItemSchema = z.discriminatedUnion('kind', [
  z.object({
    kind: z.literal('user'),
    id,
    text: z.string(),
    /** The render that the message is about. */
    mediaAssetId: z.string().optional(),
    /** The item that was open on the page. */
    openItemId: z.string().optional(),
    task: MadeTaskSchema,
    /** True if the message got no answer. Later requests to the assistant leave it out. */
    refused: z.boolean().optional(),
  }),
  z.object({
    kind: z.literal('bot'),
    id,
    say: RichPartsSchema,
    refused: z.boolean().optional(),
  }),
  z.object({
    kind: z.literal('steps'),
    id,
    steps: z.array(z.string()),
    /** The render that the question was about. */
    mediaAssetId: z.string().optional(),
  }),
  z.object({
    kind: z.literal('card'),
    id,
    card: ReplyCardSchema,
    applied: z.boolean(),
    /** The chat that does the card's work. */
    task: TaskLinkSchema.optional(),
  }),
])

type SavedItem = z.infer<typeof SavedItemSchema>
/** A placeholder for an answer that has not arrived yet. */
interface ThinkingItem {
  kind: 'thinking'
  id: number
}

export type AssistantItem = SavedItem | ThinkingItem
export type ItemOf<Kind extends AssistantItem['kind']> = Extract<AssistantItem, { kind: Kind }>
export type MadeTask = z.infer<typeof MadeTaskSchema>

/** Reads a saved item. A chat that was still being created then counts as not started. */
export function savedItemOf(value: unknown): SavedItem | null {
  const item = SavedItemSchema.safeParse(value).data
  if (item?.kind === 'user' && item.task.status === 'creating') {
    return { ...item, task: { status: 'idle' } }
  }
  return item ?? null
}
