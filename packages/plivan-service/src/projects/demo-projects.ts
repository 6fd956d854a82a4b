import { demoId } from '../accounts/demo-accounts.ts'
import type { Change } from '../store/store.ts'
import { projectIdFrom } from './project-id.ts'

const OWNER = 'company@fernandember.example'

/** The demo chats refer to these by name. The last one has no chats. */
const NAMES = ['Long evenings', 'Bath and kitchen', 'Mugs, all week', 'Mother’s Day'] as const
export type DemoProject = (typeof NAMES)[number]

const MADE_AT = '2026-01-05T09:00:00.000Z'

const idOf = (name: DemoProject) => projectIdFrom(MADE_AT, `project-${NAMES.indexOf(name)}`)

/** Undefined for accounts without projects. */
export const demoProjectId = (owner: string, name: DemoProject) =>
  owner === OWNER ? idOf(name) : undefined

export function seedProjects(change: Change) {
  const monthsAgo = new Date(Date.parse(change.at) - 70 * 24 * 60 * 60_000).toISOString()
  const organizationId = demoId('organization', OWNER)
  const createdByUserId = demoId('account', OWNER)
  for (const name of NAMES) {
    change.put('projects', { id: idOf(name), organizationId, name, createdByUserId }, monthsAgo)
  }
}
