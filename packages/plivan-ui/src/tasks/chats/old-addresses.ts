import { ROUTES } from '../../core/routes.ts'

/** What stood in the place of a chat's id when the page had several views. */
const VIEW_ALIASES = ['list', 'feed', 'board']
const SUGGESTION_PREFIX = 'sg-'
const PROJECT_SEGMENTS = ['projects', 'p']

export const isNewChatPath = (pathname: string) => pathname.replace(/\/+$/, '') === ROUTES.tasksNew

/** Where the address of an id leads that is no chat, or null. */
export function forwardOf(id: string) {
  if (PROJECT_SEGMENTS.includes(id)) return ROUTES.tasksProjects
  return VIEW_ALIASES.includes(id) || id.startsWith(SUGGESTION_PREFIX) ? ROUTES.tasks : null
}
