import { useState } from 'react'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { useEnterpriseModules } from '../../frame/use-face.ts'
import { notify } from '../../kit/layers/notify.tsx'
import { Card } from '../../kit/layout/card.tsx'
import { reloadConnections, useConnectionsRead } from '../entry/connections.ts'
import { InstallDialog } from '../entry/install-dialog.tsx'
import { type SampleConnection, useSampleConnections } from '../entry/sample-connections.ts'
import { SenderNotice } from '../entry/sender-notice.tsx'
import { useSetup } from '../entry/use-setup.ts'
import { LoadError } from '../parts/load-error.tsx'
import { SettingsView, ViewHead } from '../parts/settings-view.tsx'
import { type ConnectionAction, connectionLines } from './connection-lines.ts'
import { ConnectionRow } from './connection-row.tsx'
import { CONNECTIONS_COPY as COPY } from './connections-copy.ts'
import { LoginDialog } from './login-dialog.tsx'
import { MetaConnectAddress } from './meta-connect-address.tsx'

/** The shop's connections, and the ways to add more. */
export function SettingsConnections() {
  const { connections, status, error, errorCode } = useConnectionsRead()
  const setup = useSetup()
  const admin = usePlivan(({ session }) => session?.admin === true)
  const sendMode = usePlivan(({ session }) => session?.sendMode)
  const company = useEnterpriseModules()
  const { samples, connect } = useSampleConnections()
  const [installing, setInstalling] = useState(false)
  const [loggingIn, setLoggingIn] = useState<SampleConnection>()
  const failed = !connections && status === 'error'

  function press(id: string, action: ConnectionAction) {
    if (action.kind === 'install') setInstalling(true)
    if (!('login' in action)) return
    if (action.kind === 'connect') setLoggingIn(samples.find((sample) => sample.id === id))
    else notify(COPY.managed(action.login.domain), 'external')
  }

  return (
    <SettingsView className="@container">
      <ViewHead
        title={
          <>
            {COPY.title}
            {setup && (
              <span className="ml-2.5 text-13 font-normal text-ink-3">
                {COPY.count(setup.on, setup.n)}
              </span>
            )}
          </>
        }
      />
      {failed && (
        <LoadError
          title={COPY.loadFailed}
          message={error}
          code={errorCode}
          onRetry={() => void reloadConnections()}
        />
      )}
      <Card>
        <ul
          aria-label={COPY.title}
          className="grid grid-cols-[64px_minmax(0,1fr)_150px_auto] gap-x-3.5 @max-[640px]:grid-cols-[64px_minmax(0,1fr)_auto]"
        >
          {connectionLines({ connections, samples, admin, company, sendMode }).map((line) => (
            <ConnectionRow
              key={line.id}
              line={line}
              loading={!failed}
              onPress={(action) => press(line.id, action)}
            />
          ))}
        </ul>
      </Card>
      {company && connections && <SenderNotice />}
      <InstallDialog open={installing} onClose={() => setInstalling(false)} />
      <LoginDialog
        connection={loggingIn}
        onClose={() => setLoggingIn(undefined)}
        onConnected={({ id }) => void connect(id)}
      />
      <MetaConnectAddress />
    </SettingsView>
  )
}
