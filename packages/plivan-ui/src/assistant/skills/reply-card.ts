import { SUPPORT_TEXT_MAX } from '@plivan/contract/records/support.ts'
import { z } from 'zod'
import type { IconName } from '../../kit/look/icon.tsx'
import { isIconName } from '../../kit/look/icon.tsx'
import { RichPartsSchema } from './rich-text.ts'

const text = z.string()

const CardActionSchema = z.discriminatedUnion('type', [
  z.object({ type: z.literal('flow-on'), flowId: text }),
  /** `from` is the budget that the card shows as the current one. */
  z.object({
    type: z.literal('budget'),
    campaignId: text,
    from: z.number().optional(),
    to: z.number(),
  }),
  z.object({ type: z.literal('attach'), creativeId: text, campaignId: text }),
  z.object({ type: z.literal('discount'), code: text, pct: z.number(), text }),
  z.object({ type: z.literal('dismiss') }),
  z.object({ type: z.literal('open'), window: z.enum(['plans', 'buy-credits', 'credit-history']) }),
  /**
   * Starts a chat with these words and the render that they are about. `card` is the kind of card
   * that has the button.
   */
  z.object({
    type: z.literal('generate'),
    words: text,
    card: text,
    mediaAssetId: text.optional(),
  }),
  /** Only occurs in conversations saved by an earlier version. */
  z.object({
    type: z.literal('mission'),
    mission: text,
    productId: text.optional(),
    title: text.optional(),
  }),
])

const CardButtonSchema = z.object({
  label: text,
  style: z.enum(['primary', 'ghost']),
  route: text.optional(),
  action: CardActionSchema.optional(),
})

/** A message to our team that the assistant has prepared. */
const HandoverSchema = z.object({
  draft: text,
  state: z.enum(['offer', 'open', 'sent', 'declined']),
  /** The conversation with our team that the sent message started. */
  conversationId: text.optional(),
  /** The address that also receives the answer. */
  email: text.optional(),
})

/** Every card of the assistant. Cards in saved conversations are read with this schema, too. */
export const ReplyCardSchema = z.object({
  head: z
    .object({
      ico: z.custom<IconName>(isIconName),
      title: text,
      meta: text.optional(),
    })
    .optional(),
  kv: z
    .array(
      z.object({ k: text, v: text, strong: z.boolean().optional(), mono: z.boolean().optional() }),
    )
    .optional(),
  diff: z.object({ now: text, after: text }).optional(),
  bars: z.array(z.object({ label: text, text })).optional(),
  note: text.optional(),
  /** Numbered choices. Picking one sends it as a message. */
  options: z.array(z.object({ n: z.number(), label: text })).optional(),
  buttons: z.array(CardButtonSchema).optional(),
  applied: z
    .object({ done: RichPartsSchema, say: RichPartsSchema, toast: text.optional() })
    .optional(),
  dismissed: z.object({ say: RichPartsSchema }).optional(),
  /** A card with a handover has no other fields. */
  handover: HandoverSchema.optional(),
})

export type ReplyCard = z.infer<typeof ReplyCardSchema>
export type CardButton = z.infer<typeof CardButtonSchema>
export type CardAction = z.infer<typeof CardActionSchema>
export type Handover = z.infer<typeof HandoverSchema>

/** Identifies a card's change. Cards for two amounts or two videos may have the same title. */
export const changeOf = ({ head, diff, kv }: ReplyCard) =>
  [head?.title, diff?.after ?? kv?.[0]?.v].filter(Boolean).join(' · ')

export const handoverCard = (draft: string, state: Handover['state']): ReplyCard => ({
  handover: { draft: draft.slice(0, SUPPORT_TEXT_MAX), state },
})
