import { track } from '../../core/analytics/track.ts'
import type { ConnectionId } from './setup-rows.ts'

interface ConnectionAction {
  provider: ConnectionId
  action: 'connect' | 'reconnect' | 'manage' | 'install'
  /** Where the action was offered, such as "setup_ring". */
  surface: string
  destination: 'in_app' | 'website_console'
}

/** Reports a click on one of the ways to connect something. */
export const trackConnectionAction = (press: ConnectionAction) =>
  track('connection_action_clicked', { ...press })
