import { useState } from 'react'
import { openInBrowser } from '../../../core/transport/browser-pages.ts'
import { Button, type ButtonSize } from '../../../kit/buttons/button.tsx'
import { BrowserWait } from '../../../kit/layers/browser-wait.tsx'
import { Icon } from '../../../kit/look/icon.tsx'
import { trackConnectionAction } from '../../../settings/entry/track-connection.ts'
import { CAMPAIGNS_COPY as COPY } from '../../campaigns-copy.ts'

interface ConnectPress {
  /** The service's web page for connecting Meta. */
  url: string
  action: 'connect' | 'reconnect'
  surface: 'campaigns_not_connected' | 'campaigns_expired' | 'home_expired'
}

/** Opens the page in the browser. `waiting` stays true until the operator cancels. */
export function useConnectInBrowser({ url, action, surface }: ConnectPress) {
  const [waiting, setWaiting] = useState(false)
  return {
    url,
    waiting,
    open() {
      trackConnectionAction({ provider: 'meta', action, surface, destination: 'website_console' })
      setWaiting(true)
      void openInBrowser(url)
    },
    cancel: () => setWaiting(false),
  }
}

interface ConnectInBrowserProps {
  connecting: ReturnType<typeof useConnectInBrowser>
  label: string
  /** Tells the operator what to do in the browser. */
  waitFor: string
  size?: ButtonSize
  onPress?: () => void
}

/** A button that is replaced with a waiting message after a click. */
export const ConnectInBrowser = ({
  connecting,
  label,
  waitFor,
  size,
  onPress,
}: ConnectInBrowserProps) =>
  connecting.waiting ? (
    <BrowserWait
      url={connecting.url}
      title={waitFor}
      note={COPY.inBrowserNote}
      onCancel={connecting.cancel}
      className="max-w-160"
    />
  ) : (
    <Button
      variant="primary"
      size={size}
      onClick={() => {
        onPress?.()
        connecting.open()
      }}
      className="self-start"
    >
      <Icon name="meta" />
      {label}
    </Button>
  )
