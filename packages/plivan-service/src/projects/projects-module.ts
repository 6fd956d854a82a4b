import { type Project, ProjectNameSchema, ProjectSchema } from '@plivan/contract/records/project.ts'
import { refuse } from '../http/refuse.ts'
import { putItem } from '../library/stored-item.ts'
import type { Call, Service, ServiceModule } from '../module.ts'
import type { Stored } from '../store/tables.ts'
import { boardOf } from '../tickets/answers.ts'
import { seedProjects } from './demo-projects.ts'
import { projectIdFrom } from './project-id.ts'

/** A named folder for a member's own chats. */
export interface StoredProject {
  id: string
  organizationId: string
  name: string
  createdByUserId: string
}

const answerOf = (project: Stored<'projects'>): Project =>
  ProjectSchema.parse({ ...project, visibility: 'private' })

export function createProjectsModule(service: Service): ServiceModule {
  const { store } = service

  function find({ account, param }: Call & { param: (name: 'id') => string }) {
    const project = store.get('projects', param('id'))
    if (project?.createdByUserId === account.id) return project
    return refuse('NOT_FOUND', 'This project is not there any more.')
  }

  return {
    name: 'projects',
    records: { edition: 2, tables: ['projects'] },
    seed: seedProjects,
    routes: {
      'GET /api/projects': ({ account }) => ({
        projects: store
          .all('projects')
          .filter(({ createdByUserId }) => createdByUserId === account.id)
          .map(answerOf),
      }),
      'POST /api/projects'({ account, organization, body }) {
        const { name } = body(ProjectNameSchema)
        return answerOf(
          store.commit((change) =>
            change.put('projects', {
              id: projectIdFrom(change.at, change.newId('project')),
              organizationId: organization.id,
              name,
              createdByUserId: account.id,
            }),
          ),
        )
      },
      'GET /api/projects/:id'(call) {
        const project = find(call)
        const { tickets } = boardOf(service, call)
        return {
          project: answerOf(project),
          tickets: tickets.filter(({ projectId }) => projectId === project.id),
        }
      },
      'PATCH /api/projects/:id'(call) {
        const project = find(call)
        const { name } = call.body(ProjectNameSchema)
        return answerOf(store.commit((change) => change.put('projects', { ...project, name })))
      },
      /** Deletes the project but keeps its chats and their results. */
      'DELETE /api/projects/:id'(call) {
        const { id } = find(call)
        const chats = store.all('tickets').filter(({ projectId }) => projectId === id)
        const made = store.all('libraryItems').filter(({ projectId }) => projectId === id)
        store.commit((change) => {
          change.remove('projects', id)
          for (const item of made) putItem(change, { ...item, projectId: null }, item.updatedAt)
          for (const chat of chats) {
            change.put('tickets', { ...chat, projectId: null }, chat.updatedAt)
            const news = {
              type: 'ticket.reordered',
              ticketId: chat.id,
              message: chat.title,
            } as const
            change.emit(chat.organizationId, news)
          }
        })
        return { ok: true }
      },
    },
  }
}
