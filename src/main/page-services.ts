import { type ChannelMessages, PLIVAN_CHANNELS as CHANNELS } from '@plivan/contract/bridge.ts'
import { downloadsFolder } from '../runtime/downloads-folder.ts'
import type { Desktop } from '../runtime/runtime.ts'
import { createActivityRelay } from './activity-relay.ts'
import { type createAuthFlow, SESSION_ENDED_MESSAGE } from './auth-flow.ts'
import { PACKAGED_SERVER_URL_PLACEHOLDER, SERVER_NOT_SET, type DesktopConfig } from './config.ts'
import { createDownloads } from './downloads.ts'
import { createFolders } from './folders.ts'
import { createNotifications } from './notifications.ts'
import { createRequestProxy } from './request-proxy.ts'

export type SendToRenderer = <Channel extends keyof ChannelMessages>(
  channel: Channel,
  message: ChannelMessages[Channel],
) => void

/**
 * Handles the page's requests to the server and to this computer, with the session that the main
 * process holds.
 */
export function createPageServices(
  desktop: Desktop,
  { appName, version, serverUrl, e2eSaveDir }: DesktopConfig,
  flow: ReturnType<typeof createAuthFlow>,
) {
  const sendToRenderer: SendToRenderer = desktop.send
  const server = { serverUrl, getToken: flow.token }
  const endSession = () => flow.endSession(SESSION_ENDED_MESSAGE)
  const downloadsDir = downloadsFolder()
  const { chooseSaveTarget, chooseFolder } = desktop
  const notifications = createNotifications({
    focusWindow: desktop.focus,
    create: desktop.createNotice,
    opened: (route) => sendToRenderer(CHANNELS.notificationOpened, route),
  })
  flow.onChange(({ signedIn }) => {
    // A notification left on the screen would open the previous user's chat for the next one.
    if (!signedIn) notifications.closeAll()
  })

  return {
    proxy: createRequestProxy({
      ...server,
      // The server stores it with messages to support.
      userAgent: `${desktop.userAgent} ${appName.replaceAll(' ', '')}/${version}`,
      unreachable: serverUrl === PACKAGED_SERVER_URL_PLACEHOLDER ? SERVER_NOT_SET : undefined,
      onUnauthorized: endSession,
      onSessionToken: flow.replaceToken,
    }),
    relay: createActivityRelay({
      ...server,
      onSessionEnded: endSession,
      send: (subscriptionId, message) =>
        sendToRenderer(CHANNELS.activityEvent, { subscriptionId, message }),
      delivered: desktop.delivered,
    }),
    downloads: createDownloads({
      ...server,
      onUnauthorized: endSession,
      downloadsDir,
      e2eSaveDir,
      chooseSaveTarget,
    }),
    folders: createFolders({ downloadsDir, e2eSaveDir, chooseFolder }),
    notifications,
  }
}
