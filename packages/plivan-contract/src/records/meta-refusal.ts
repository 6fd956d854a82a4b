import { z } from 'zod'

/** The details that a refused change at Meta may have, other than an approval hold. */

const text = z.string().min(1).nullish()

/** Causes after which the same clip can be published a little later. */
export const CLIP_NOT_READY: readonly string[] = ['video_processing']

/** The details of an error that kept an ad from being published. */
export const PublishRefusalSchema = z.object({
  /** The clip, if Meta received it before the failure. */
  videoId: text,
  /** Whether the next attempt can use that clip instead of sending the file again. */
  retryable: z.boolean().nullish(),
  /** Meta's own error code. */
  metaCode: z.number().nullish(),
  /** The creative that was made before Meta refused the ad. */
  creativeId: text,
  cause: text,
  /** The field that was refused, in Meta's words: "video_id" when it refused a kept clip. */
  field: text,
})

const ids = z.array(z.string())

/** Ads that still deliver cannot be deleted. Older servers write "active_ids". */
export const StillLiveSchema = z.union([
  z.object({ activeIds: ids }),
  z.object({ active_ids: ids }).transform((details) => ({ activeIds: details.active_ids })),
])

/** The details when a campaign was created, but not its first ad set. */
export const CampaignWithoutAdSetSchema = z.object({ campaignId: z.string().min(1) })

export type PublishRefusal = z.infer<typeof PublishRefusalSchema>
