import { once } from 'node:events'
import { rmSync } from 'node:fs'
import { join } from 'node:path'
import { createAdaptorServer } from '@hono/node-server'
import { createApp } from './app.ts'
import { createFaults } from './http/faults.ts'
import { openMedia } from './media/media-files.ts'
import { mediaFolder } from './media/media-folder.ts'
import type { Service } from './module.ts'
import { createModules } from './modules.ts'
import { runSteps } from './store/run-steps.ts'
import { createSecrets } from './store/secrets.ts'
import { openStore } from './store/store.ts'

interface ServiceOptions {
  /** Holds all that the service remembers. */
  dataDir: string
  /** 0 for any that is free. */
  port?: number
  /** Makes codes and tokens the same in every run. */
  seed?: string
  now?: () => number
  print?: (line: string) => void
}

/** Plays the maker's servers on this machine. */
export async function createService({
  dataDir,
  port = 0,
  seed,
  now = Date.now,
  print = () => {},
}: ServiceOptions) {
  const store = openStore({ folder: dataDir, seed, now })
  const filesFolder = join(dataDir, 'files')
  let url = ''
  const service: Service = {
    store,
    secrets: createSecrets(store.seed),
    media: openMedia(mediaFolder),
    faults: createFaults(),
    filesFolder,
    now,
    url: () => url,
    print,
    startAgain() {
      store.clear()
      rmSync(filesFolder, { recursive: true, force: true })
      makeFirstRecords()
    },
  }
  const modules = createModules(service)

  function makeFirstRecords() {
    for (const { name, seed: makeRecords } of modules) {
      if (store.get('seeded', name)) continue
      store.commit((change) => {
        makeRecords?.(change)
        change.put('seeded', { id: name })
      })
    }
  }
  makeFirstRecords()

  const app = createApp(service, modules)
  const server = createAdaptorServer({ fetch: app.fetch, overrideGlobalObjects: false })
  server.listen(port, '127.0.0.1')
  await once(server, 'listening')
  const address = server.address()
  url = `http://127.0.0.1:${typeof address === 'object' && address ? address.port : port}`

  const steps = Object.assign({}, ...modules.map((module) => module.steps))
  const stopSteps = runSteps(store, steps, now)
  return {
    url,
    service,
    async stop() {
      stopSteps()
      const closed = once(server, 'close')
      server.close()
      if ('closeAllConnections' in server) server.closeAllConnections()
      await closed
    },
  }
}
