import { useEffect } from 'react'
import { Navigate, useLocation, useNavigationType, useParams } from 'react-router'
import { ROUTES } from '../../core/routes.ts'
import { leaveReload, onReloadedAddress } from '../../frame/reloaded-address.ts'
import { redirectOf, isNewChatPath } from './old-addresses.ts'
import { TasksPage } from './tasks-page.tsx'

/** The page of "/generate", "/generate/new" and "/generate/:id". */
export function TasksRoute() {
  const { id } = useParams()
  const { pathname } = useLocation()
  const navigationType = useNavigationType()
  useEffect(leaveReload, [])

  const creating = isNewChatPath(pathname)
  if (creating || id === undefined) return <TasksPage ticketId={null} creating={creating} />
  const forward = redirectOf(id)
  if (forward) return <Navigate replace to={forward} />
  // Reloading the window to get out of a chat must not lead back into it.
  if (onReloadedAddress(navigationType, pathname)) return <Navigate replace to={ROUTES.tasks} />
  return <TasksPage ticketId={id} creating={false} />
}
