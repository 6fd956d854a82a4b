import { readFileSync } from 'node:fs'
import { join } from 'node:path'
import { text } from 'node:stream/consumers'
import { z } from 'zod'
import { diskFailure } from '../files/disk-failure.ts'
import { log } from '../log.ts'
import { messageOf } from '../message-of.ts'
import type { UpdateEngine, UpdateReport } from '../updater.ts'
import { fetchRelease, openFile } from './fetch-release.ts'
import type { InstalledVersions } from './installed-versions.ts'
import { readRelease, thisPlatform } from './release.ts'
import { isNewer } from './version.ts'

const DID_NOT_START = (version: string) =>
  `Version ${version} did not start on this computer. The next one will be tried.`

/**
 * Packed into each version: where its releases are published, and the key that verifies their
 * signatures.
 */
const SourceSchema = z.object({ feedUrl: z.string(), publicKey: z.string() })

const readSource = (appPath: string) =>
  SourceSchema.parse(JSON.parse(readFileSync(join(appPath, 'resources/releases.json'), 'utf8')))

interface EngineDeps {
  /** The running version's own folder. */
  appPath: string
  /** The running version. */
  version: string
  versions: InstalledVersions
  /** Ends the application and starts it again. */
  restart: () => void
}

/** Fetches new releases into the data folder, where the next start finds them. */
export function createUpdateEngine(deps: EngineDeps): UpdateEngine {
  const { appPath, version: running, versions } = deps
  let otherFeedUrl: string | null = null
  let report: (report: UpdateReport) => void = () => {}
  let arriving: string | null = null
  let current: Promise<void> | undefined

  async function update() {
    const source = readSource(appPath)
    const feedUrl = otherFeedUrl ?? source.feedUrl
    const folder = new URL(`${feedUrl.replace(/\/+$/, '')}/`)
    const feed = await text(openFile(new URL(`latest-${thisPlatform}.json`, folder)))
    const release = readRelease(feed, source.publicKey)
    const { version } = release
    if (!isNewer(version, running)) return report({ kind: 'none', version })
    if (versions.hasFailed(version)) throw new Error(DID_NOT_START(version))
    arriving = version
    report({ kind: 'available', version })
    // An earlier run may have fetched this version already.
    if (!versions.has(version)) {
      await fetchRelease(release, new URL(release.file, folder), versions)
    }
    report({ kind: 'downloaded', version })
  }

  return {
    prepare(feedUrl, listen) {
      otherFeedUrl = feedUrl
      report = listen
    },
    check() {
      if (arriving) report({ kind: 'available', version: arriving })
      current ??= update()
        .catch((error: unknown) => {
          log.warn('Update failed', { error: messageOf(error) })
          report({ kind: 'error', message: diskFailure(error).message })
        })
        .finally(() => {
          arriving = null
          current = undefined
        })
      return current
    },
    quitAndInstall: deps.restart,
  }
}
