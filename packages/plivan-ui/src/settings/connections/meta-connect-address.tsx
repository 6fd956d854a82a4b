import type { MetaLoginConnection } from '@plivan/contract/records/connections.ts'
import { useLocation, useNavigate } from 'react-router'
import { z } from 'zod'
import { ROUTES } from '../../core/routes.ts'
import { useShownPath } from '../../frame/shown-path.ts'
import { toast } from '../../kit/layers/toast.tsx'
import { ConnectMetaDialog } from '../entry/connect-meta-dialog.tsx'
import { META_COPY } from './meta-copy.ts'
import { metaReturnOf } from './meta-return.ts'

/** A page that sends the operator here can name the page to return to. */
const StateSchema = z.object({ returnTo: z.string().startsWith('/') })

/** Opens the dialog over the connections at its own address, to which Meta's login leads back. */
export function MetaConnectAddress() {
  const { pathname, search, state } = useLocation()
  const shown = useShownPath()
  const navigate = useNavigate()
  const returnTo = StateSchema.safeParse(state).data?.returnTo ?? ROUTES.settingsConnections

  function connected({ adAccountName }: MetaLoginConnection) {
    toast.success(META_COPY.choice.connected(adAccountName || META_COPY.manage.title))
    // An operator who has closed the dialog meanwhile stays on the current page.
    if (shown.current === ROUTES.settingsMetaConnect)
      void navigate(ROUTES.settingsMeta, { replace: true })
  }

  return (
    <ConnectMetaDialog
      open={pathname === ROUTES.settingsMetaConnect}
      {...metaReturnOf(search)}
      onClose={() => void navigate(returnTo, { replace: true })}
      onConnected={connected}
    />
  )
}
