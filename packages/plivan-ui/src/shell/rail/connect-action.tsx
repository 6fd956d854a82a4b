import { Link } from 'react-router'
import { ROUTES } from '../../core/routes.ts'
import { SHELL_COPY } from '../../frame/shell-copy.ts'
import { Button } from '../../kit/buttons/button.tsx'
import { OutLink } from '../../kit/buttons/out-link.tsx'
import type { SetupRow } from '../../settings/entry/setup-rows.ts'
import { trackConnectionAction } from '../../settings/entry/track-connection.ts'

interface ConnectActionProps {
  row: SetupRow
  primary: boolean
  onPick: () => void
}

export function ConnectAction({ row, primary, onPick }: ConnectActionProps) {
  const { id, href, to = ROUTES.settingsConnections, action } = row
  const look = { variant: primary ? 'primary' : 'secondary', size: 'sm' } as const
  const label = action ?? SHELL_COPY.setup.connect
  const testId = `setup-connect-${id}`

  function pick() {
    trackConnectionAction({
      provider: id,
      action: action === undefined ? 'connect' : 'install',
      surface: 'setup_ring',
      destination: href === undefined ? 'in_app' : 'website_console',
    })
    onPick()
  }

  return href === undefined ? (
    <Button asChild {...look}>
      <Link to={to} data-testid={testId} onClick={pick}>
        {label}
      </Link>
    </Button>
  ) : (
    <OutLink href={href} {...look} data-testid={testId} onClick={pick}>
      {label}
    </OutLink>
  )
}
