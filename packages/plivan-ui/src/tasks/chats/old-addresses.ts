import { ROUTES } from '../../core/routes.ts'

/** Names of former views, which old addresses have in place of a chat's id. */
const VIEW_ALIASES = ['list', 'feed', 'board']
const SUGGESTION_PREFIX = 'sg-'
const PROJECT_SEGMENTS = ['projects', 'p']

export const isNewChatPath = (pathname: string) => pathname.replace(/\/+$/, '') === ROUTES.tasksNew

/** Returns where to redirect an `id` that does not belong to a chat, or null. */
export function redirectOf(id: string) {
  if (PROJECT_SEGMENTS.includes(id)) return ROUTES.tasksProjects
  return VIEW_ALIASES.includes(id) || id.startsWith(SUGGESTION_PREFIX) ? ROUTES.tasks : null
}
