import { z } from 'zod'
import { toStored } from '../../core/slots/stored-value.ts'
import { type PublishedLink, parsePublished, PUBLISHED_MAX } from './published-links.ts'
import {
  uniqueBy,
  fitsSlot,
  flag,
  itemsOf,
  optionalText,
  requiredText,
  text,
} from './stored-values.ts'

export const ACTIVITY_KINDS = ['created', 'publish', 'budget', 'on', 'off'] as const
const ACTIVITY_MAX = 200
const FORMER_PAGES_MAX = 50

const GroupSchema = z.object({
  id: z.string().min(1),
  name: text(),
  productId: text(),
  link: text(),
  art: text('plivan'),
  target: z.number().catch(10),
  /** In display order. */
  campaignIds: z
    .array(z.unknown())
    .catch([])
    .transform((ids) => ids.filter((id) => typeof id === 'string')),
  archived: flag,
})

/** The cost per purchase: ads below `winner` sell well, ads above `leaker` cost too much. */
const ThresholdsSchema = z.object({ winner: z.number(), leaker: z.number() })

/** A creative on the publish list of an ad set. */
const PendingSchema = z.object({
  id: requiredText,
  adsetId: requiredText,
  creativeId: requiredText,
  name: text(),
  headline: text(),
  text: text(),
  link: text(),
  description: z
    .string()
    .refine((words) => words.trim())
    .optional()
    .catch(undefined),
  pageId: optionalText,
})

const SafeUrl = z.url({ protocol: /^https$/ })
const MediaSchema = z.object({
  kind: z.enum(['video', 'image']).catch('image'),
  /** The picture to show. */
  src: SafeUrl.nullable().catch(null),
  url: SafeUrl.optional().catch(undefined),
  posterUrl: SafeUrl.optional().catch(undefined),
  /** The version of the Library item. Missing from older lists. */
  version: z.int().optional().catch(undefined),
})

const CreativeSchema = z.object({
  id: requiredText,
  title: text(),
  art: text('plivan'),
  kind: z.enum(['video', 'image']).catch('image'),
  status: z.enum(['ready', 'draft']).catch('ready'),
  /** Where the creative is already running. */
  used: z.string().min(1).optional().catch(undefined),
  media: MediaSchema.optional().catch(undefined),
})

const ActivitySchema = z.object({
  kind: z.enum(ACTIVITY_KINDS),
  /**
   * Who agreed to a suggestion of the application. Undefined for changes that people make without
   * one.
   */
  by: z.enum(['you', 'auto']).optional().catch(undefined),
  campaignId: requiredText,
  adId: optionalText,
  at: requiredText,
  note: text(),
})

export type CampaignGroup = z.infer<typeof GroupSchema>
export type Thresholds = z.infer<typeof ThresholdsSchema>
export type PendingEntry = z.infer<typeof PendingSchema>
export type StoredCreative = z.infer<typeof CreativeSchema>
export type ActivityEntry = z.infer<typeof ActivitySchema>

/** What the organisation's members share about their ads. */
export interface CampaignsState {
  groups: CampaignGroup[]
  thresholds: Thresholds | null
  /** Older links between ads and Library items. Newer ones are stored in their own slots. */
  published: PublishedLink[]
  pending: PendingEntry[]
  /** The creatives of the pending entries. */
  creatives: StoredCreative[]
  /** Sorted newest first. */
  activity: ActivityEntry[]
  /** Pages that products had before, newest first. Ads may still lead to them. */
  formerPages: string[]
}

const StateSchema = z.record(z.string(), z.unknown()).catch({})

export function parseCampaignsState(value: unknown): CampaignsState {
  const stored = StateSchema.parse(value)
  return {
    groups: itemsOf(stored.groups, GroupSchema),
    thresholds: ThresholdsSchema.safeParse(stored.thresholds).data ?? null,
    published: parsePublished(stored.published).slice(0, PUBLISHED_MAX),
    pending: uniqueBy(itemsOf(stored.pending, PendingSchema), ({ id }) => id),
    creatives: uniqueBy(itemsOf(stored.creatives, CreativeSchema), ({ id }) => id),
    activity: itemsOf(stored.activity, ActivitySchema).slice(0, ACTIVITY_MAX),
    formerPages: itemsOf(stored.formerPages, requiredText).slice(0, FORMER_PAGES_MAX),
  }
}

export const CAMPAIGNS_FULL_MESSAGE =
  'The publish list is full. Publish or remove some of its ads, then try again.'

/**
 * Returns the value to store. If it is too large, drops log entries that later ones have replaced,
 * then the media of the creatives, which the Library still has, and then the latest decisions.
 * Throws if even that is not enough.
 */
export function serializeCampaignsState(state: CampaignsState, maxBytes?: number) {
  const decided = lastDecisions(state.activity).length
  let logged = Math.min(state.activity.length, ACTIVITY_MAX)
  let withMedia = state.creatives.length
  const shortened = () =>
    storedForm({
      ...state,
      activity: mostTelling(state.activity, logged),
      creatives: state.creatives.map((creative, at) =>
        at < withMedia ? creative : { ...creative, media: undefined },
      ),
    })

  while (!fitsSlot(shortened(), maxBytes)) {
    if (logged > decided) logged -= 1
    else if (withMedia > 0) withMedia -= 1
    else if (logged > 0) logged -= 1
    else throw new Error(CAMPAIGNS_FULL_MESSAGE)
  }
  return toStored(shortened())
}

/**
 * Prefers the latest entry for each ad and budget, because Autopilot never overrides people's
 * decisions, however old they are.
 */
function mostTelling(activity: readonly ActivityEntry[], count: number) {
  const kept = new Set([...new Set([...lastDecisions(activity), ...activity])].slice(0, count))
  return activity.filter((entry) => kept.has(entry))
}

/**
 * Budgets come first: there are fewer of them than switches, and Autopilot can also see the
 * switches at Meta.
 */
const lastDecisions = (activity: readonly ActivityEntry[]) =>
  uniqueBy(
    [
      ...activity.filter(({ kind }) => kind === 'budget'),
      ...activity.filter(({ kind }) => kind === 'on' || kind === 'off'),
    ],
    ({ kind, adId, campaignId }) => `${kind} ${adId ?? campaignId}`,
  )

const storedForm = ({ groups, thresholds, ...lists }: CampaignsState) => ({
  groups: { items: groups },
  thresholds,
  published: listOf(lists.published.slice(0, PUBLISHED_MAX)),
  pending: listOf(lists.pending),
  creatives: listOf(lists.creatives),
  activity: listOf(lists.activity),
  formerPages: listOf(lists.formerPages),
})

/** Empty lists are not stored. */
const listOf = (items: readonly unknown[]) => (items.length > 0 ? { items } : undefined)
