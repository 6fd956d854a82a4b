import { ROUTES } from './routes.ts'

const PROJECT_START = `${ROUTES.tasks}/p/`
const SIGN_IN_PATHS: readonly string[] = [ROUTES.login, ROUTES.forgotPassword, ROUTES.resetPassword]

export const isProjectsPath = (pathname: string) =>
  pathname === ROUTES.tasksProjects || `${pathname}/`.startsWith(PROJECT_START)

/** The project that a path opens, or null. */
export function projectIdOfPath(pathname: string) {
  if (!pathname.startsWith(PROJECT_START)) return null
  const [segment = ''] = pathname.slice(PROJECT_START.length).split('/')
  try {
    return decodeURIComponent(segment) || null
  } catch {
    return segment
  }
}

/**
 * Returns the address that the user wanted before signing in, with its state. Null if it leaves the
 * application, is a sign-in page itself, or was opened by another user.
 */
export function returnAddressOf(state: unknown, userId: string) {
  if (typeof state !== 'object' || state === null || !('from' in state)) return null
  if ('userId' in state && state.userId !== userId) return null
  const { from } = state
  if (typeof from !== 'string' || !/^\/(?![/\\])/.test(from)) return null
  if (SIGN_IN_PATHS.includes(from.replace(/[?#].*$/s, ''))) return null
  return { to: from, state: 'state' in state ? state.state : null }
}

const AREAS: Readonly<Record<string, string>> = {
  '': 'Home',
  home: 'Home',
  retargeting: 'Retargeting',
  data: 'Data',
  settings: 'Settings',
  calendar: 'Calendar',
}

/** The name of the area that an address belongs to. */
export const whereOf = (pathname: string) =>
  AREAS[pathname.split('/').find(Boolean) ?? ''] ?? 'Marketing'
