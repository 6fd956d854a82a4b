import { useEffect, useEffectEvent } from 'react'
import { useLocation, useNavigate, useParams } from 'react-router'
import { ROUTES } from '../../core/routes.ts'

/**
 * Runs `open` when the address ends in the given action, such as "/data/new". Then replaces it with
 * the plain address, so that going back does not repeat the action.
 */
export function useAddressAction(wanted: string, open: (search: string) => void) {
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
