import type { MetaLoginConnection } from '@plivan/contract/records/connections.ts'
import { useLocation, useNavigate } from 'react-router'
import { z } from 'zod'
import { ROUTES } from '../../core/routes.ts'
import { useShownPath } from '../../frame/shown-path.ts'
import { toast } from '../../kit/layers/toast.tsx'
import { ConnectMetaDialog } from '../entry/connect-meta-dialog.tsx'
import { META_COPY } from './meta-copy.ts'
import { metaReturnOf } from './meta-return.ts'

/** A page that links here can name the page to return to. */
const StateSchema = z.object({ returnTo: z.string().startsWith('/') })

/** Opens the dialog over the connections at its own address, to which Meta's login redirects. */
export function MetaConnectAddress() {
  const { pathname, search, state } = useLocation()
  const shown = useShownPath()
  const navigate = useNavigate()
  const returnTo = StateSchema.safeParse(state).data?.returnTo ?? ROUTES.settingsConnections

  function connected({ adAccountName }: MetaLoginConnection) {
    toast.success(META_COPY.choice.connected(adAccountName || META_COPY.manage.title))
    // If the operator has closed the dialog in the meantime, the current page stays open.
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
