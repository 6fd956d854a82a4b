import { matchPath } from 'react-router'
import { ROUTES } from '../../core/routes.ts'

/** Pages below "/generate" that show no chat. */
const OTHER_PAGES = [ROUTES.tasksNew, ROUTES.tasksProjects, ROUTES.project('')]

/** The chat whose page an address shows, or null. */
export function taskPageOf(pathname: string) {
  if (OTHER_PAGES.some((path) => matchPath({ path, end: false }, pathname))) return null
  const [, id] = /^\/generate\/([^/]+)/.exec(pathname) ?? []
  try {
    return id ? decodeURIComponent(id) : null
  } catch {
    return null
  }
}
