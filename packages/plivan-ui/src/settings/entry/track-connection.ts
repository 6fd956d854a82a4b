import { track } from '../../core/analytics/track.ts'
import type { ConnectionId } from './setup-rows.ts'

interface ConnectionAction {
  provider: ConnectionId
  action: 'connect' | 'reconnect' | 'manage' | 'install'
  /** Where the button was shown, such as "setup_ring". */
  surface: string
  destination: 'in_app' | 'website_console'
}

/** Tracks a click on a button that connects or manages a platform. */
export const trackConnectionAction = (press: ConnectionAction) =>
  track('connection_action_clicked', { ...press })
