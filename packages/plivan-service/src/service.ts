import { once } from 'node:events'
import { rmSync } from 'node:fs'
import { join } from 'node:path'
import { createAdaptorServer } from '@hono/node-server'
import { createApp } from './app.ts'
import type { OpenHidden } from './films/hidden-browser.ts'
import { createFaults } from './http/faults.ts'
import { openMedia } from './media/media-files.ts'
import { mediaFolder } from './media/media-folder.ts'
import { createPublicFiles } from './media/public-files.ts'
import type { Service } from './module.ts'
import { createModules } from './modules.ts'
import { makeFirstRecords, removeOldRecords } from './store/first-records.ts'
import { createSecrets } from './store/secrets.ts'
import { openStore } from './store/store.ts'

interface ServiceOptions {
  /** The folder for all files of the service. */
  dataDir: string
  /** 0 chooses any free port. */
  port?: number
  /** Makes codes and tokens the same in every run. */
  seed?: string
  now?: () => number
  print?: (line: string) => void
  openHidden?: OpenHidden | undefined
}

/** Simulates the maker's servers on this machine. */
export async function createService({
  dataDir,
  port = 0,
  seed,
  now = Date.now,
  print = () => {},
  openHidden,
}: ServiceOptions) {
  const store = openStore({ folder: dataDir, seed, now })
  const secrets = createSecrets(store.seed)
  const filesFolder = join(dataDir, 'files')
  const files = createPublicFiles(secrets, { media: mediaFolder, files: filesFolder })
  let url = ''
  const service: Service = {
    store,
    secrets,
    media: openMedia(mediaFolder, files.shopAddressOf),
    files,
    faults: createFaults(),
    now,
    url: () => url,
    print,
    openHidden,
    async startAgain() {
      await endWork()
      store.clear()
      rmSync(filesFolder, { recursive: true, force: true })
      makeFirstRecords(store, modules)
      endWork = startWork()
    },
  }
  const modules = createModules(service)

  function startWork() {
    const ends = modules.map((module) => module.start?.())
    return async () => {
      await Promise.all(ends.map(async (end) => end?.()))
    }
  }

  removeOldRecords(store, modules)
  makeFirstRecords(store, modules)
  const app = createApp(service, modules)
  const server = createAdaptorServer({ fetch: app.fetch, overrideGlobalObjects: false })
  server.listen(port, '127.0.0.1')
  await once(server, 'listening')
  const address = server.address()
  url = `http://127.0.0.1:${typeof address === 'object' && address ? address.port : port}`
  let endWork = startWork()

  return {
    url,
    service,
    async stop() {
      await endWork()
      const closed = once(server, 'close')
      server.close()
      if ('closeAllConnections' in server) server.closeAllConnections()
      await closed
    },
  }
}
