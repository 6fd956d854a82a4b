import type { DownloadForm, PlivanBridge, PlivanResponse } from '@plivan/contract/bridge.ts'
import { reportingRequest, uploadCompleted, uploadFailed } from '../analytics/request-reports.ts'
import { startTimer } from '../analytics/timer.ts'
import { withSignal } from '../errors/abort.ts'
import { errorFromResponse, isWebPage } from '../errors/answer-error.ts'
import { downloadError, localFailure, unreachable } from './bridge-failure.ts'
import { followPage } from './browser-pages.ts'
import { createEmailSignIn } from './email-sign-in.ts'
import { buildMediaUrl } from './file-url.ts'
import { followServerClock } from './server-clock.ts'
import { subscribeToActivity } from './subscribe.ts'
import type { PlivanTransport } from './transport.ts'

const UPLOADS_PATH = '/api/uploads'

/** The page holds no credentials. The main process makes every request for it. */
export function createDesktopTransport(bridge: PlivanBridge): PlivanTransport {
  const request = reportingRequest(async (path, init = {}) => {
    const { method = 'GET', body, headers, signal } = init
    const answer = await withSignal(
      bridge.request(path, {
        method: method.toUpperCase(),
        ...(body !== undefined && { body }),
        ...(headers && { headers }),
      }),
      signal,
    ).catch(unreachable('Cannot reach the server'))
    followServerClock(answer.headers)
    return bodyOf(answer, path)
  })

  const save = (path: string, filename: string, form?: DownloadForm, signal?: AbortSignal) =>
    withSignal(bridge.download(path, filename, form, signal), signal).then(
      ({ canceled }) => ({ cancelled: canceled }),
      downloadError,
    )
  const openExternal = (url: string) =>
    followPage(url, bridge.openExternal(url)).catch(localFailure('Your browser did not open'))

  return {
    kind: 'desktop',
    mailPage: bridge.app.mailPage,
    request,
    async upload(file, onProgress) {
      const elapsed = startTimer()
      try {
        const answer = await bridge
          .upload(file, file.name, file.type || 'application/octet-stream')
          .catch(unreachable('Upload failed: cannot reach the server'))
        const upload = bodyOf(answer, UPLOADS_PATH)
        uploadCompleted(file, 'bridge', elapsed())
        onProgress?.(100)
        return upload
      } catch (error) {
        uploadFailed(file, 'bridge', error)
        throw error
      }
    },
    fileUrl: (path) => buildMediaUrl(path, bridge.app),
    download: (path, filename, signal) => save(path, filename, undefined, signal),
    downloadPost: save,
    fetchBytes: (path, signal) =>
      withSignal(bridge.downloadBytes(path), signal).catch(downloadError),
    folders: {
      choose: () => bridge.folders.choose().catch(localFailure('Could not choose a folder')),
      create: (name, place) =>
        bridge.folders
          .create(name, place ?? undefined)
          .catch(localFailure('Could not make the folder')),
      write: (folder, relativePath, bytes) =>
        bridge.folders
          .write(folder, relativePath, bytes)
          .catch(localFailure('Could not write the file')),
    },
    subscribe: (cursor, onEvent, onStatus) =>
      subscribeToActivity(bridge.activity, cursor, onEvent, onStatus),
    notifications: {
      permission: () => 'granted',
      requestPermission: () => Promise.resolve('granted'),
      show: (notification) =>
        bridge.notifications
          .show(notification)
          .catch(localFailure('Could not show the notification')),
      onOpen: (listener) => bridge.notifications.onOpen(listener),
    },
    openExternal,
    emailSignIn: createEmailSignIn(bridge, { request, openExternal }),
    async signIn(onPage) {
      const stopListening = bridge.session.onChange(({ signInPage }) => {
        if (signInPage) onPage(signInPage)
      })
      const state = await bridge.auth.signIn().finally(stopListening)
      if (!state.signedIn) throw new Error(state.error ?? 'Sign-in was cancelled.')
      return { created: state.created === true }
    },
    cancelSignIn: () => bridge.auth.cancel(),
    signOut: () => bridge.auth.signOut(),
  }
}

function bodyOf({ status, body }: PlivanResponse, path: string) {
  if (status < 200 || status > 299) throw errorFromResponse(status, body, path)
  // Some gateways answer with a page of their own and status 200, and the server receives nothing.
  if (isWebPage(body)) throw errorFromResponse(502, body, path)
  return body ?? undefined
}
