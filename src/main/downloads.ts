import { mkdir } from 'node:fs/promises'
import { join } from 'node:path'
import { buffer } from 'node:stream/consumers'
import type { DownloadOutcome } from '@plivan/contract/bridge.ts'
import { fileTarget } from '../runtime/file-target.ts'
import type { ChooseSaveTarget, SaveTarget } from '../runtime/runtime.ts'
import { downloadFormBody } from './files/download-form.ts'
import { safeFileName } from './files/safe-name.ts'
import { log as mainLog } from './log.ts'
import { messageOf } from './message-of.ts'
import { createFileRequest, fileUrl, type FileRequestDeps } from './server/file-request.ts'
import { createIdleTimeout } from './server/idle-timeout.ts'

export const DOWNLOAD_CUT_OFF = 'The download broke off before the file was complete. Try again.'
export const DOWNLOAD_WRITE_FAILED =
  'The file could not be saved there. Check the free space or choose another folder.'

/** How long the operator may take to choose where to save a file. */
const DOWNLOAD_TIMEOUT_MS = 30 * 60_000
const DOWNLOAD_HEADERS_TIMEOUT_MS = 2 * 60_000
const DOWNLOAD_IDLE_TIMEOUT_MS = 60_000
/**
 * How long a response may stay unread before the file is requested again. Most servers and proxies
 * close it after 60 s.
 */
const DOWNLOAD_UNREAD_MS = 20_000

interface DownloadsDeps extends FileRequestDeps {
  downloadsDir: string
  /** The folder for downloads in an automated run, which shows no dialog. Null in any other run. */
  e2eSaveDir: string | null
  chooseSaveTarget: ChooseSaveTarget
  timeoutMs?: number
  headersTimeoutMs?: number
  idleTimeoutMs?: number
  unreadMs?: number
}

type Clock = ReturnType<typeof createIdleTimeout>

/** Saves the server's files where the operator wants them. */
export function createDownloads(deps: DownloadsDeps) {
  const {
    log = mainLog,
    timeoutMs = DOWNLOAD_TIMEOUT_MS,
    headersTimeoutMs = DOWNLOAD_HEADERS_TIMEOUT_MS,
    idleTimeoutMs = DOWNLOAD_IDLE_TIMEOUT_MS,
    unreadMs = DOWNLOAD_UNREAD_MS,
  } = deps
  const request = createFileRequest(deps)
  /** Functions that cancel the running downloads, by the ids that the page gave them. */
  const cancels = new Map<unknown, () => void>()

  function ask(url: URL, clock: Clock, form?: string) {
    clock.arm(headersTimeoutMs)
    return request(url, clock.signal, form)
  }

  async function chooseTarget(name: string): Promise<SaveTarget | null> {
    if (!deps.e2eSaveDir) return deps.chooseSaveTarget(join(deps.downloadsDir, name))
    await mkdir(deps.e2eSaveDir, { recursive: true })
    return fileTarget(join(deps.e2eSaveDir, name))
  }

  async function save(
    body: AsyncIterable<Uint8Array>,
    target: SaveTarget,
    clock: Clock,
    path: string,
  ) {
    let bytes = 0
    let cutOff = false
    async function* count() {
      try {
        for await (const piece of clock.watch(body, idleTimeoutMs)) {
          bytes += piece.length
          yield piece
        }
      } catch (error) {
        cutOff = true
        throw error
      }
    }
    try {
      await target.write(count())
    } catch (error) {
      log.warn(cutOff ? 'Download cut off' : 'Download could not be written', {
        path,
        target: target.path,
        bytes,
        timedOut: clock.signal.aborted,
        error: messageOf(error),
      })
      throw new Error(cutOff ? DOWNLOAD_CUT_OFF : DOWNLOAD_WRITE_FAILED)
    }
    log.info('Downloaded', { path, target: target.path, bytes })
    return { canceled: false, path: target.path }
  }

  /**
   * Asks the server first, so that a missing file is reported before the operator chooses where to
   * save it.
   */
  async function saveFile(url: URL, name: string, clock: Clock): Promise<DownloadOutcome> {
    const body = await ask(url, clock)
    clock.arm(timeoutMs)
    const arrived = Date.now()
    const target = await chooseTarget(name)
    const isFresh = Date.now() - arrived < unreadMs
    if (target && isFresh) return save(body, target, clock, url.pathname)
    // Rejects if the connection has already dropped.
    await body.cancel().catch(() => {})
    return target ? saveInto(target, url, clock) : CANCELED
  }

  /**
   * Asks where to save the file first: after a slow choice, the server would otherwise have to
   * build it twice.
   */
  async function saveBuiltFile(
    url: URL,
    name: string,
    form: string,
    clock: Clock,
  ): Promise<DownloadOutcome> {
    const target = await chooseTarget(name)
    return target ? saveInto(target, url, clock, form) : CANCELED
  }

  async function saveInto(target: SaveTarget, url: URL, clock: Clock, form?: string) {
    const body = await ask(url, clock, form).catch(async (error: unknown) => {
      await target.discard()
      throw error
    })
    return save(body, target, clock, url.pathname)
  }

  /** Runs a request under a clock that stops when the request ends. */
  async function timed<Result>(run: (clock: Clock) => Promise<Result>) {
    const clock = createIdleTimeout()
    try {
      return await run(clock)
    } finally {
      clock.stop()
    }
  }

  return {
    async download(path: unknown, suggestedName: unknown, form?: unknown, id?: unknown) {
      const name = safeFileName(suggestedName)
      const fields = form == null ? null : downloadFormBody(form)
      const url = fileUrl(deps.serverUrl, path)
      return timed(async (clock) => {
        let cancelled = false
        cancels.set(id, () => {
          cancelled = true
          clock.cancel()
        })
        try {
          return await (fields === null
            ? saveFile(url, name, clock)
            : saveBuiltFile(url, name, fields, clock))
        } catch (error) {
          if (cancelled) return CANCELED
          throw error
        } finally {
          cancels.delete(id)
        }
      })
    },

    cancel: (id: unknown) => cancels.get(id)?.(),

    /** Returns the whole file, for the page to write into a folder. */
    async fetchBytes(path: unknown) {
      const url = fileUrl(deps.serverUrl, path)
      return timed(async (clock) => {
        const body = await ask(url, clock)
        try {
          return await buffer(clock.watch(body, idleTimeoutMs))
        } catch (error) {
          log.warn('Download cut off', { path: url.pathname, error: messageOf(error) })
          throw new Error(DOWNLOAD_CUT_OFF)
        }
      })
    },
  }
}

const CANCELED: DownloadOutcome = { canceled: true, path: null }
