import { z } from 'zod'

export const FOLLOWED_AD_KINDS = ['own', 'competitor'] as const

/** A part of a followed ad that the video cannot take over. */
export const NotCarriedBeatSchema = z.object({ beat: z.string().min(1), why: z.string() })

/** How a result was made: after an ad, after the owner's own file, or as a new idea. */
export const MadeSchema = z.object({
  how: z.string(),
  reason: z.string().nullable(),
  why: z.string().nullable(),
  file: z.string().nullable(),
})

/** The ad that a result follows. */
export const FollowedAdSchema = z.object({
  adId: z.string(),
  /** Absent means "own". */
  kind: z.enum(FOLLOWED_AD_KINDS).optional(),
  name: z.string(),
  purchases: z.int(),
  /** Return on ad spend. */
  roas: z.number().nullable(),
  spend: z.number().nullable(),
  status: z.string().nullable(),
  url: z.string().nullable(),
  /** The first and the last day of the figures. */
  since: z.string().nullable(),
  until: z.string().nullable(),
  brand: z.string().nullish(),
  daysRunning: z.int().nullish(),
  versions: z.int().nullish(),
  format: z.string().nullish(),
  hook: z.string().nullish(),
  take: z.array(z.string()).nullish(),
  pinned: z.boolean().nullish(),
  notCarried: z.array(NotCarriedBeatSchema).optional(),
  /** The server's copy of a competitor's video, played next to the result. */
  videoUrl: z.string().optional(),
})

export type FollowedAd = z.infer<typeof FollowedAdSchema>
export type NotCarriedBeat = z.infer<typeof NotCarriedBeatSchema>
export type Made = z.infer<typeof MadeSchema>
