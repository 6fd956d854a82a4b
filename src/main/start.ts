import { join } from 'node:path'
import { type AppInfo, PLIVAN_CHANNELS as CHANNELS } from '@plivan/contract/bridge.ts'
import { openKeyStore } from '../runtime/key-store.ts'
import type { Desktop } from '../runtime/runtime.ts'
import { deleteUnfinishedFiles } from '../runtime/write-file-atomically.ts'
import { clearAccountTraces } from './account-traces.ts'
import { buildMenuTemplate } from './app-menu.ts'
import { createAuthFlow } from './auth-flow.ts'
import type { DesktopConfig } from './config.ts'
import { demoHosts, servedAddress } from './demo-hosts.ts'
import { createEmailSignIn } from './email-sign-in.ts'
import { openExternal as openAddress } from './external-links.ts'
import { registerIpcHandlers } from './ipc-handlers.ts'
import { keepPrints } from './keep-prints.ts'
import { log } from './log.ts'
import { redeemLoginCode } from './maker-account.ts'
import { createMediaHandler, MEDIA_PREFIX } from './media-scheme.ts'
import { createPageServices, type SendToRenderer } from './page-services.ts'
import { untilListening } from './server/until-listening.ts'
import { createSessionStore, SESSION_FILE_NAME } from './session-store.ts'
import { createOwnUpdater, type OwnUpdates, withVersionProof } from './updates/own-updates.ts'
import { createMainWindow, isMainWindowContents } from './window.ts'

interface StartInput {
  config: DesktopConfig
  dataDir: string
  starting: Promise<Desktop>
  /** Null in an unpackaged run, which never updates. */
  updates: OwnUpdates | null
}

/** Creates the services, connects them and shows the page. Settles when the window has closed. */
export async function start({ config, dataDir, starting, updates }: StartInput) {
  const { appName, version, isPackaged, serverUrl, zorvelApiOrigin } = config
  const automated = config.e2eSaveDir !== null
  log.info('Marketing Plivan starting', {
    version,
    packaged: isPackaged,
    serverUrl,
    zorvelApiOrigin,
    e2e: automated,
  })
  deleteUnfinishedFiles(join(dataDir, 'unfinished-files'))

  const hosts = demoHosts(config)
  const openExternal = (url: unknown) =>
    openAddress(servedAddress(url, hosts), automated ? { shellOpen: announceExternal } : {})

  const encryption = await openKeyStore('zorvel-marketing')
  const flow = createAuthFlow({
    serverUrl,
    zorvelApiOrigin,
    store: createSessionStore({ filePath: join(dataDir, SESSION_FILE_NAME), encryption }),
    openExternal,
    redeem: (origin, code) => redeemLoginCode(origin, code, version),
  })
  const emailSignIn = createEmailSignIn({ zorvelApiOrigin, flow, version })

  const [desktop] = await Promise.all([
    starting,
    // The start command starts the demo service at the same time as the application.
    process.env.PLIVAN_SERVER_STARTS === '1' ? untilListening(serverUrl) : null,
  ])
  const sendToRenderer: SendToRenderer = desktop.send
  flow.onChange((state) => sendToRenderer(CHANNELS.sessionChanged, state))
  const traces = clearAccountTraces({
    flow,
    clearCache: desktop.clearCache,
    marker: join(dataDir, 'account-traces'),
  })

  const services = createPageServices(desktop, config, flow)
  registerIpcHandlers({
    ...services,
    handle: withVersionProof(desktop.handle, config, updates),
    flow,
    emailSignIn,
    openExternal,
    isMainWindow: isMainWindowContents,
  })
  const updater = createOwnUpdater(desktop, config, updates)
  updater.start()

  try {
    await createMainWindow(desktop, {
      info: {
        isPackaged,
        platform: process.platform,
        version,
        serverUrl,
        mailPage: process.env.PLIVAN_MAIL_PAGE,
        openFeatures: config.openFeatures,
        demoFeatures: config.demoFeatures,
      } satisfies AppInfo,
      media: {
        prefix: MEDIA_PREFIX,
        handle: createMediaHandler({ serverUrl, getToken: flow.token }),
      },
      hosts,
      menu: buildMenuTemplate({
        appName,
        platform: process.platform,
        packaged: isPackaged,
        checkForUpdates: () => void updater.check({ manual: true }),
      }),
      developerTools: !isPackaged,
      openExternal,
      onNavigation: services.relay.closeAll,
      onPrint: config.e2eSaveDir === null ? undefined : keepPrints(config.e2eSaveDir),
    })
    await desktop.closed
  } finally {
    updater.stop()
    services.relay.closeAll()
    // The page sends held approvals as it closes, and the server may be far away.
    await Promise.all([services.proxy.finishWrites(), traces.end()])
    // Not awaited: a sign-in that is slow to stop must not delay the exit.
    void flow.cancel()
  }
}

/** In an automated run no browser opens. The test reads the address from the log. */
async function announceExternal(url: string) {
  log.info('Would open in the browser', { url })
}
