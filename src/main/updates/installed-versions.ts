import { existsSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { compareVersions, isNewer, VERSION } from './version.ts'

export type InstalledVersions = ReturnType<typeof openInstalledVersions>

/**
 * The versions that updates have installed, each in a folder named after it. They are kept in the
 * data folder: the installation itself may be write-protected, and remains as the version to fall
 * back on.
 */
export function openInstalledVersions(dataDir: string) {
  const folder = join(dataDir, 'updates')
  const failedFile = join(folder, 'failed')

  const all = () =>
    existsSync(folder) ? readdirSync(folder).filter((name) => VERSION.test(name)) : []
  const pathOf = (version: string) => join(folder, version)
  const provenFile = (version: string) => join(pathOf(version), 'proven')
  const remove = (version: string) => rmSync(pathOf(version), { recursive: true, force: true })

  return {
    folder,
    pathOf,
    has: (version: string) => existsSync(pathOf(version)),
    newest: () => all().toSorted(compareVersions).at(-1),
    isProven: (version: string) => existsSync(provenFile(version)),
    hasFailed: (version: string) =>
      existsSync(failedFile) && readFileSync(failedFile, 'utf8') === version,
    /** Called when the version has shown its page. Older versions are no longer needed then. */
    prove(version: string) {
      // Deletes the older versions first, because the disk may be full.
      for (const other of all()) if (isNewer(version, other)) remove(other)
      writeFileSync(provenFile(version), '')
    },
    giveUp(version: string) {
      remove(version)
      writeFileSync(failedFile, version)
    },
  }
}
