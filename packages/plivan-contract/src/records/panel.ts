import { z } from 'zod'
import { CountSchema, ISO } from './shared.ts'

/** The projects, events and people of the shop's own analytics. */
export const PanelProjectsSchema = z.object({
  projects: z.array(z.object({ id: z.string(), name: z.string() })),
})

export const PanelEventSchema = z.object({
  name: z.string(),
  /** How often the event occurred, if the server reports it. */
  volume: CountSchema.nullish(),
  firstSeen: ISO.nullish(),
  lastSeen: ISO.nullish(),
  description: z.string().nullish(),
  hidden: z.boolean().default(false),
  verified: z.boolean().default(false),
})

export const PanelEventsSchema = z.object({
  /** An event that cannot be read becomes null. It still counts when the next page is requested. */
  events: z.array(PanelEventSchema.nullable().catch(null)),
  total: CountSchema,
  /** The number of days over which the server counted. */
  days: z.int(),
})

export const PanelPeopleCountSchema = z.object({
  count: CountSchema.nullable(),
  days: z.int(),
  computedAt: ISO.nullish(),
})

export type PanelProject = z.infer<typeof PanelProjectsSchema>['projects'][number]
export type PanelEvent = z.infer<typeof PanelEventSchema>
export type PanelEvents = z.infer<typeof PanelEventsSchema>
export type PanelPeopleCount = z.infer<typeof PanelPeopleCountSchema>
