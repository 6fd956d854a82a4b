import type { Project } from '@plivan/contract/records/project.ts'
import type { TicketSummary } from '@plivan/contract/records/ticket.ts'
import { groupBy } from '../../lib/group-by.ts'
import { SIDE_PROJECTS_MAX } from '../constants.ts'
import type { TaskRecords } from '../record/task-record.ts'
import { ticketNeedsYou } from './ticket-reading.ts'

/** The latest active projects, for the list beside the chats, and whether there are more. */
export function sideProjects(
  projects: readonly Project[],
  chats: readonly TicketSummary[],
  records: TaskRecords,
) {
  const byProject = groupBy(chats, ({ projectId }) => projectId)
  const rows = projects
    .map((project) => {
      const own = byProject.get(project.id) ?? []
      return { project, active: projectLastActivity(project, own), own }
    })
    .sort((a, b) => b.active - a.active)
    .slice(0, SIDE_PROJECTS_MAX)
    .map(({ project, own }) => ({ project, need: projectNeedsYou(own, records) }))
  return { rows, more: projects.length > SIDE_PROJECTS_MAX }
}

export const projectNeedsYou = (chats: readonly TicketSummary[], records: TaskRecords) =>
  chats.some((chat) => ticketNeedsYou(chat, records))

/** In epoch milliseconds. */
export const projectLastActivity = (project: Project, chats: readonly TicketSummary[]) =>
  Math.max(...[project, ...chats].map(({ updatedAt }) => Date.parse(updatedAt) || 0))
