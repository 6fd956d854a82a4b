import { join } from 'node:path'
import {
  type AppInfo,
  type ChannelMessages,
  PLIVAN_CHANNELS as CHANNELS,
} from '@plivan/contract/bridge.ts'
import { MEDIA_ORIGIN, META_PREVIEW_ORIGIN } from '@plivan/contract/media-host.ts'
import { downloadsFolder } from '../runtime/downloads-folder.ts'
import { openKeyStore } from '../runtime/key-store.ts'
import type { Desktop, PageOptions } from '../runtime/runtime.ts'
import { cleanUpDrafts } from '../runtime/write-file-whole.ts'
import { clearAccountTraces } from './account-traces.ts'
import { createActivityRelay } from './activity-relay.ts'
import { buildMenuTemplate } from './app-menu.ts'
import { createAuthFlow, SESSION_ENDED_MESSAGE } from './auth-flow.ts'
import { PACKAGED_SERVER_URL_PLACEHOLDER, SERVER_NOT_SET, type DesktopConfig } from './config.ts'
import { createDownloads } from './downloads.ts'
import { createEmailSignIn } from './email-sign-in.ts'
import { openExternal as openAddress } from './external-links.ts'
import { createFolders } from './folders.ts'
import { registerIpcHandlers } from './ipc-handlers.ts'
import { log } from './log.ts'
import { redeemLoginCode } from './maker-account.ts'
import { createMediaHandler, MEDIA_PREFIX } from './media-scheme.ts'
import { createNotifications } from './notifications.ts'
import { createRequestProxy } from './request-proxy.ts'
import { untilListening } from './server/until-listening.ts'
import { createSessionStore, SESSION_FILE_NAME } from './session-store.ts'
import { createUpdater } from './updater.ts'
import type { InstalledVersions } from './updates/installed-versions.ts'
import { reportWorking, restartOnExit } from './updates/start-version.ts'
import { createUpdateEngine } from './updates/update-engine.ts'
import { createMainWindow, isMainWindowContents } from './window.ts'

interface StartInput {
  config: DesktopConfig
  dataDir: string
  starting: Promise<Desktop>
  /** Null in an unpackaged run, which never updates. */
  updates: { versions: InstalledVersions; appPath: string; installation: string } | null
}

type SendToPage = <Channel extends keyof ChannelMessages>(
  channel: Channel,
  message: ChannelMessages[Channel],
) => void

/** Makes the services, wires them to one another and shows the page. Settles with the window. */
export async function start({ config, dataDir, starting, updates }: StartInput) {
  const { appName, version, isPackaged, serverUrl, zorvelApiOrigin, e2eSaveDir } = config
  const automated = e2eSaveDir !== null
  log.info('Marketing Plivan starting', {
    version,
    packaged: isPackaged,
    serverUrl,
    zorvelApiOrigin,
    e2e: automated,
  })
  cleanUpDrafts(join(dataDir, 'unfinished-files'))
  const encryption = await openKeyStore('zorvel-marketing')
  const store = createSessionStore({ filePath: join(dataDir, SESSION_FILE_NAME), encryption })

  // The demo service answers for hosts that do not exist.
  const hosts = isPackaged
    ? []
    : [MEDIA_ORIGIN, META_PREVIEW_ORIGIN].map((origin) => ({ origin, target: serverUrl }))
  const openExternal = (url: unknown) =>
    openAddress(servedAddress(url, hosts), automated ? { shellOpen: announceExternal } : {})
  const flow = createAuthFlow({
    serverUrl,
    zorvelApiOrigin,
    store,
    openExternal,
    redeem: (origin, code) => redeemLoginCode(origin, code, version),
  })
  const emailSignIn = createEmailSignIn({ zorvelApiOrigin, flow, version })

  const [desktop] = await Promise.all([
    starting,
    // The start command starts the demo service beside the application.
    process.env.PLIVAN_SERVER_STARTS === '1' ? untilListening(serverUrl) : null,
  ])

  const send: SendToPage = desktop.send
  const getToken = flow.token
  const endSession = () => flow.endSession(SESSION_ENDED_MESSAGE)
  const server = { serverUrl, getToken }
  const proxy = createRequestProxy({
    ...server,
    userAgent: desktop.userAgent,
    unreachable: serverUrl === PACKAGED_SERVER_URL_PLACEHOLDER ? SERVER_NOT_SET : undefined,
    onUnauthorized: endSession,
    onSessionToken: flow.replaceToken,
  })
  const relay = createActivityRelay({
    ...server,
    onSessionEnded: endSession,
    send: (subscriptionId, message) => send(CHANNELS.activityEvent, { subscriptionId, message }),
    delivered: desktop.delivered,
  })

  const downloadsDir = downloadsFolder()
  const { chooseSaveTarget, chooseFolder } = desktop
  const downloads = createDownloads({
    ...server,
    onUnauthorized: endSession,
    downloadsDir,
    e2eSaveDir,
    chooseSaveTarget,
  })
  const folders = createFolders({ downloadsDir, e2eSaveDir, chooseFolder })

  const notifications = createNotifications({
    focusWindow: desktop.focus,
    create: desktop.createNotice,
    opened: (route) => send(CHANNELS.notificationOpened, route),
  })
  registerIpcHandlers({
    handle: whenPageRuns(desktop.handle, () => {
      if (updates && updates.appPath !== updates.installation) {
        reportWorking(updates.versions, version)
      }
    }),
    flow,
    emailSignIn,
    proxy,
    relay,
    downloads,
    folders,
    notifications,
    openExternal,
    isMainWindow: isMainWindowContents,
  })
  flow.onChange((state) => send(CHANNELS.sessionChanged, state))
  const traces = clearAccountTraces({ flow, clearCache: desktop.clearCache })

  const updater = createUpdater({
    engine: updates
      ? createUpdateEngine({
          ...updates,
          version,
          restart() {
            restartOnExit(updates.installation)
            void desktop.quit()
          },
        })
      : undefined,
    packaged: isPackaged,
    appName,
    version,
    env: process.env,
    showMessageBox: desktop.showMessageBox,
  })
  updater.start()

  try {
    await createMainWindow(desktop, {
      info: {
        isPackaged,
        platform: process.platform,
        version,
        serverUrl,
        mailPage: process.env.PLIVAN_MAIL_PAGE,
      } satisfies AppInfo,
      media: { prefix: MEDIA_PREFIX, handle: createMediaHandler(server) },
      hosts,
      menu: buildMenuTemplate({
        appName,
        platform: process.platform,
        packaged: isPackaged,
        checkForUpdates: () => void updater.check({ manual: true }),
      }),
      developerTools: !isPackaged,
      openExternal,
      onNavigation: relay.closeAll,
    })
    await desktop.closed
  } finally {
    updater.stop()
    relay.closeAll()
    await traces.end()
    // A sign-in that takes its time to stop does not hold up the end.
    void flow.cancel()
  }
}

/** Other calls may come from the bridge, which is there before the page and without it. */
function whenPageRuns(handle: Desktop['handle'], act: () => void): Desktop['handle'] {
  let ran = false
  return (channel, answer) =>
    handle(channel, (caller, args) => {
      if (!ran && channel === CHANNELS.sessionGet) {
        ran = true
        act()
      }
      return answer(caller, args)
    })
}

/** The system browser knows nothing of the hosts that the window asks elsewhere. */
function servedAddress(url: unknown, hosts: PageOptions['hosts']) {
  if (typeof url !== 'string') return url
  const host = hosts.find(({ origin }) => url.startsWith(`${origin}/`))
  return host ? host.target + url.slice(host.origin.length) : url
}

/** In an automated run nothing opens; whoever drives it reads the address here. */
async function announceExternal(url: string) {
  log.info('Would open in the browser', { url })
}
