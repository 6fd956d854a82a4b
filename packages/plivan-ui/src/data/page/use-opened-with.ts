import { useEffect, useEffectEvent } from 'react'
import { useLocation, useNavigate, useParams } from 'react-router'
import { ROUTES } from '../../core/routes.ts'

/**
 * Does what the address asks for beyond the page itself, as "/data/new" does. The plain address then
 * takes its place, so that the way back does not do it again.
 */
export function useOpenedWith(wanted: string, open: (search: string) => void) {
  const { sub } = useParams()
  const { key } = useLocation()
  const navigate = useNavigate()
  const { search } = useLocation()
  const begin = useEffectEvent(() => {
    open(search)
    void navigate(ROUTES.data, { replace: true })
  })
  useEffect(() => {
    if (sub === wanted) begin()
  }, [sub, wanted, key])
}
