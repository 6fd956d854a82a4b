import { useEffect, useEffectEvent, useState } from 'react'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { useOrganization } from '../../frame/use-organization.ts'
import { Button } from '../../kit/buttons/button.tsx'
import { LoadingButton } from '../../kit/buttons/loading-button.tsx'
import { DialogFooter, focusDialog } from '../../kit/layers/dialog.tsx'
import { useLastShown } from '../../kit/layers/last-shown.ts'
import { notify } from '../../kit/layers/notify.tsx'
import { TitledDialog } from '../../kit/layers/titled-dialog.tsx'
import { Avatar } from '../../kit/look/avatar.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import type { SampleConnection } from '../entry/sample-connections.ts'
import { CONNECTIONS_COPY } from './connections-copy.ts'

const COPY = CONNECTIONS_COPY.login
/** Roughly the duration of a real login. */
const SAMPLE_CONNECT_MS = 900

interface LoginDialogProps {
  /** The platform to connect. The dialog is closed while this is undefined. */
  connection: SampleConnection | undefined
  onClose: () => void
  onConnected: (connection: SampleConnection) => void
}

/** Simulates a platform's login in a sample shop. No data leaves the window. */
export function LoginDialog({ connection, ...rest }: LoginDialogProps) {
  const organization = useOrganization()
  const last = useLastShown(connection)
  if (!last) return null
  return (
    <TitledDialog
      open={connection !== undefined}
      size="sm"
      title={COPY.title(last.name)}
      sub={
        <>
          <b className="font-semibold text-ink-1">{organization.name}</b> {COPY.wants}
        </>
      }
      onClose={rest.onClose}
      onOpenAutoFocus={focusDialog}
    >
      <Login connection={last} {...rest} />
    </TitledDialog>
  )
}

function Login({
  connection,
  onClose,
  onConnected,
}: LoginDialogProps & { connection: SampleConnection }) {
  const { name = '', email = '' } = usePlivan(({ session }) => session?.user) ?? {}
  const [connecting, setConnecting] = useState(false)
  const shownName = name.trim() || email
  const { permissions = [], domain = '' } = connection.login ?? {}

  const answered = useEffectEvent(() => {
    setConnecting(false)
    onConnected(connection)
    onClose()
    notify(COPY.done(connection.name))
  })
  useEffect(() => {
    if (!connecting) return undefined
    const answer = setTimeout(answered, SAMPLE_CONNECT_MS)
    return () => clearTimeout(answer)
  }, [connecting])

  return (
    <>
      <ul className="flex flex-col gap-3">
        {permissions.map(({ title, detail }) => (
          <li key={title} className="flex gap-2.5">
            <Icon name="check-circle" className="mt-0.5 text-green-text" />
            <span>
              <span className="block text-14 font-semibold">{title}</span>
              <span className="block text-13 text-ink-3">{detail}</span>
            </span>
          </li>
        ))}
      </ul>
      <div className="flex items-center gap-3 rounded-md bg-glass-1 p-3">
        <Avatar name={shownName} />
        <span className="min-w-0">
          <span className="block truncate text-14 font-semibold">{shownName}</span>
          <span className="block truncate text-13 text-ink-3">
            {[email, domain].filter(Boolean).join(' · ')}
          </span>
        </span>
      </div>
      <DialogFooter>
        <Button variant="ghost" onClick={onClose}>
          {COPY.notNow}
        </Button>
        <Button variant="primary" disabled={connecting} onClick={() => setConnecting(true)}>
          <LoadingButton isLoading={connecting} loadingText={COPY.connecting}>
            {COPY.continueAs(shownName.split(/\s+/)[0] ?? '')}
          </LoadingButton>
        </Button>
      </DialogFooter>
    </>
  )
}
