import { z } from 'zod'
import { TicketSummarySchema } from './ticket.ts'

export const PROJECT_VISIBILITIES = ['private'] as const
export const PROJECT_NAME_MAX = 200

export const ProjectSchema = z.object({
  id: z.string().min(1),
  name: z.string(),
  visibility: z.enum(PROJECT_VISIBILITIES).default('private'),
  /** Null if the creator's account no longer exists. */
  createdByUserId: z.string().nullable(),
  createdAt: z.string(),
  updatedAt: z.string(),
})

export const ProjectsSchema = z.object({ projects: z.array(ProjectSchema) })

/** The body that creates or renames a project. */
export const ProjectNameSchema = z.object({
  name: z.string().trim().min(1).max(PROJECT_NAME_MAX),
})

export const ProjectWithTicketsSchema = z.object({
  project: ProjectSchema,
  tickets: z.array(TicketSummarySchema),
})

export type Project = z.infer<typeof ProjectSchema>
