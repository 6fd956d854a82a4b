import {
  PLIVAN_CHANNELS as CHANNELS,
  type AppInfo,
  type PlivanBridge,
  type PlivanSessionState,
} from '@plivan/contract/bridge.ts'
import { createActivity } from './activity.ts'
import { createDownload } from './download.ts'
import { createHeldMessages } from './held-messages.ts'
import { prefetchAnswers } from './prefetch-answers.ts'
import type { MainLink } from './window/main-link.ts'

/** The page's first requests: who is signed in, and whether they have finished the onboarding. */
const FIRST_QUESTIONS = ['/api/session', '/api/state?scope=user&keys=onboarding']

/** The bridge through which the page reaches the main process. */
export function createPlivan(link: MainLink, app: AppInfo): PlivanBridge {
  const { call } = link
  const sessions = createHeldMessages<PlivanSessionState>()
  const routes = createHeldMessages<string>()
  link.on(CHANNELS.sessionChanged, sessions.receive)
  link.on(CHANNELS.notificationOpened, (route) => {
    if (typeof route === 'string') routes.receive(route)
  })

  return {
    app,
    auth: {
      signIn: () => call(CHANNELS.authSignIn),
      cancel: () => call(CHANNELS.authCancel),
      signOut: () => call(CHANNELS.authSignOut),
      email: {
        start: (input) => call(CHANNELS.authEmailStart, input),
        status: () => call(CHANNELS.authEmailStatus),
        complete: (input) => call(CHANNELS.authEmailComplete, input),
        cancel: () => call(CHANNELS.authEmailCancel),
        login: (input) => call(CHANNELS.authEmailLogin, input),
      },
    },
    session: { get: () => call(CHANNELS.sessionGet), onChange: sessions.listen },
    request: prefetchAnswers((path, init) => call(CHANNELS.request, path, init), FIRST_QUESTIONS),
    upload: (file, name, mime) => call(CHANNELS.upload, file, name, mime),
    download: createDownload(link),
    downloadBytes: (path) => call(CHANNELS.downloadBytes, path),
    folders: {
      choose: () => call(CHANNELS.folderChoose),
      create: (name, place) => call(CHANNELS.folderCreate, name, place),
      write: (folder, relativePath, bytes) =>
        call(CHANNELS.folderWrite, folder, relativePath, bytes),
    },
    activity: createActivity(link),
    openExternal: (url) => call(CHANNELS.openExternal, url),
    notifications: {
      show: (notification) => call(CHANNELS.notify, notification),
      onOpen: routes.listen,
    },
  }
}
