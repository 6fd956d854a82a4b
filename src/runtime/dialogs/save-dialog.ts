import type { ServerResponse } from 'node:http'
import { basename } from 'node:path'
import { pipeline } from 'node:stream/promises'
import type { BrowserPipe } from '../browser/browser-pipe.ts'
import { deferred } from '../deferred.ts'
import type { PageServer } from '../page/page-server.ts'
import type { ChooseSaveTarget } from '../runtime.ts'
import type { CallLayer } from '../window/layer.ts'

/**
 * The browser's own save dialog, opened by a download from this process. The browser replaces an
 * older file only once the download is complete.
 */
export function createSaveDialog(
  pipe: BrowserPipe,
  layer: CallLayer,
  server: PageServer,
): ChooseSaveTarget {
  const follow = followDownloads(pipe)

  return async (suggestedPath) => {
    const name = basename(suggestedPath)
    const asked = deferred<ServerResponse>()
    const address = server.once((_, response) => {
      sendHead(response, name)
      asked.resolve(response)
    })
    const { guid, chosen, ended } = follow(address)
    await layer('startDownload', address, name)
    const response = await asked.promise

    async function discard() {
      // Cancels the download first. Otherwise the browser would keep the partial file as a finished
      // one.
      await pipe.send('Browser.cancelDownload', { guid: await guid }).catch(() => {})
      response.destroy()
    }

    if (!(await chosen)) {
      response.destroy()
      return null
    }
    let path = suggestedPath
    return {
      get path() {
        return path
      },
      discard,
      async write(body) {
        try {
          await pipeline(body, response)
        } catch (error) {
          await discard()
          throw error
        }
        const saved = await ended
        if (saved === null) throw new Error('The file could not be saved.')
        path = saved
      },
    }
  }
}

/**
 * Sends the headers, which open the dialog. The content follows once the operator has chosen where
 * to save it.
 */
function sendHead(response: ServerResponse, name: string) {
  response.writeHead(200, {
    'content-type': 'application/octet-stream',
    'content-disposition': `attachment; filename*=UTF-8''${encodeURIComponent(name)}`,
    'x-content-type-options': 'nosniff',
  })
  response.flushHeaders()
}

/**
 * Follows a download by its address: the browser's id for it, whether the operator chose a place,
 * and the path of the saved file, or null if it was not saved.
 */
function followDownloads(pipe: BrowserPipe) {
  const expected = new Map<string, (guid: string) => void>()
  const reports = new Map<string, (state: string, path: string) => void>()

  pipe.on('Browser.downloadWillBegin', ({ guid, url }) => {
    const path = new URL(url).pathname
    expected.get(path)?.(guid)
    expected.delete(path)
  })
  pipe.on('Browser.downloadProgress', ({ guid, state, filePath = '' }) => {
    reports.get(guid)?.(state, filePath)
    if (state !== 'inProgress') reports.delete(guid)
  })

  return (address: string) => {
    const guid = deferred<string>()
    const chosen = deferred<boolean>()
    const ended = deferred<string | null>()
    let count = 0
    expected.set(address, (id) => {
      guid.resolve(id)
      reports.set(id, (state, path) => {
        count += 1
        // The first report comes with the dialog, the second with the operator's choice.
        if (count > 1 || state !== 'inProgress') chosen.resolve(state !== 'canceled')
        if (state !== 'inProgress') ended.resolve(state === 'completed' ? path : null)
      })
    })
    return { guid: guid.promise, chosen: chosen.promise, ended: ended.promise }
  }
}
