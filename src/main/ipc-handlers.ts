import {
  type ChannelAnswer,
  type ChannelCalls,
  PLIVAN_CHANNELS as CHANNELS,
} from '@plivan/contract/bridge.ts'
import type { BridgeCaller, Desktop } from '../runtime/runtime.ts'
import type { createActivityRelay } from './activity-relay.ts'
import type { createAuthFlow } from './auth-flow.ts'
import type { createDownloads } from './downloads.ts'
import type { createEmailSignIn } from './email-sign-in.ts'
import type { createFolders } from './folders.ts'
import { log as mainLog, type Log } from './log.ts'
import { messageOf } from './message-of.ts'
import type { createNotifications } from './notifications.ts'
import type { createRequestProxy } from './request-proxy.ts'

export const IPC_REFUSED = 'Only the application window may do this.'
export const EMAIL_INPUT_INVALID = 'Enter an email address and try again.'
export const ACTIVITY_ID_REQUIRED = 'A subscription needs an id.'

export interface IpcDeps {
  handle: Desktop['handle']
  flow: Pick<ReturnType<typeof createAuthFlow>, 'signIn' | 'cancel' | 'signOut' | 'status'>
  emailSignIn: ReturnType<typeof createEmailSignIn>
  proxy: ReturnType<typeof createRequestProxy>
  relay: Pick<ReturnType<typeof createActivityRelay>, 'subscribe' | 'unsubscribe'>
  downloads: ReturnType<typeof createDownloads>
  folders: ReturnType<typeof createFolders>
  notifications: Pick<ReturnType<typeof createNotifications>, 'show'>
  openExternal: (url: unknown) => Promise<void>
  isMainWindow: (caller: BridgeCaller) => boolean
  log?: Log
}

/** Passed on as the page sent it: each service checks its own arguments. */
type Passed = ReturnType<typeof JSON.parse>

/** Answers every channel that the page may call, but only for the page of the main window. */
export function registerIpcHandlers(deps: IpcDeps) {
  const { flow, emailSignIn, proxy, relay, downloads, folders, log = mainLog } = deps

  function register<Channel extends keyof ChannelCalls>(
    channel: Channel,
    run: (...args: Passed[]) => ChannelAnswer<Channel> | Promise<ChannelAnswer<Channel>>,
  ) {
    deps.handle(channel, async (caller, args) => {
      if (!deps.isMainWindow(caller)) throw new Error(IPC_REFUSED)
      try {
        return await run(...args)
      } catch (error) {
        log.warn('IPC call failed', { channel, error: messageOf(error) })
        throw error
      }
    })
  }

  register(CHANNELS.authSignIn, () => flow.signIn())
  register(CHANNELS.authCancel, () => flow.cancel())
  register(CHANNELS.authSignOut, () => {
    const signedOut = flow.signOut(proxy.finishWrites())
    // The window may close before the server has ended the session.
    proxy.addWrite(signedOut)
    return signedOut
  })
  register(CHANNELS.sessionGet, () => flow.status())

  register(CHANNELS.authEmailStart, (input) => {
    const email = optionalString(input?.email)?.trim()
    if (!email) throw new Error(EMAIL_INPUT_INVALID)
    const [name, password] = [optionalString(input.name), optionalString(input.password)]
    return emailSignIn.start({ email, name, password })
  })
  register(CHANNELS.authEmailLogin, (input) => {
    const email = optionalString(input?.email)?.trim()
    if (!email || typeof input.password !== 'string') throw new Error(EMAIL_INPUT_INVALID)
    return emailSignIn.login({ email, password: input.password })
  })
  register(CHANNELS.authEmailStatus, () => emailSignIn.status())
  register(CHANNELS.authEmailComplete, (input) =>
    emailSignIn.complete({ code: optionalString(input?.code) }),
  )
  register(CHANNELS.authEmailCancel, () => emailSignIn.cancel())

  register(CHANNELS.request, (path, init) => proxy.request(path, init))
  register(CHANNELS.upload, (file, name, mime) => proxy.upload(file, name, mime))
  register(CHANNELS.download, (path, name, form, id) => downloads.download(path, name, form, id))
  register(CHANNELS.downloadCancel, (id) => downloads.cancel(id))
  register(CHANNELS.downloadBytes, (path) => downloads.fetchBytes(path))
  register(CHANNELS.folderChoose, () => folders.choose())
  register(CHANNELS.folderCreate, (name, place) => folders.create(name, place))
  register(CHANNELS.folderWrite, (folder, path, bytes) => folders.write(folder, path, bytes))

  register(CHANNELS.activitySubscribe, (id, cursor) => {
    if (typeof id !== 'string' || id === '') throw new Error(ACTIVITY_ID_REQUIRED)
    return relay.subscribe(typeof cursor === 'number' ? cursor : 0, id)
  })
  register(CHANNELS.activityUnsubscribe, (id) => {
    if (typeof id === 'string') relay.unsubscribe(id)
  })

  register(CHANNELS.openExternal, (url) => deps.openExternal(url))
  register(CHANNELS.notify, (notification) => deps.notifications.show(notification))
}

/** Null for a blank text. Spaces around a text are kept, because they may belong to a password. */
const optionalString = (value: unknown) =>
  typeof value === 'string' && value.trim() !== '' ? value : null
