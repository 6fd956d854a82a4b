import { PLIVAN_CHANNELS as CHANNELS } from '@plivan/contract/bridge.ts'
import type { Desktop } from '../../runtime/runtime.ts'
import type { DesktopConfig } from '../config.ts'
import { createUpdater } from '../updater.ts'
import type { InstalledVersions } from './installed-versions.ts'
import { reportVersionWorks, restartOnExit } from './start-version.ts'
import { createUpdateEngine } from './update-engine.ts'

export interface OwnUpdates {
  versions: InstalledVersions
  appPath: string
  installation: string
}

/**
 * Keeps this application up to date. Without `updates`, it only tells the operator that it never
 * updates.
 */
export function createOwnUpdater(
  desktop: Desktop,
  { appName, version, isPackaged }: DesktopConfig,
  updates: OwnUpdates | null,
) {
  const engine = updates
    ? createUpdateEngine({
        ...updates,
        version,
        restart() {
          restartOnExit(updates.installation)
          void desktop.quit()
        },
      })
    : undefined
  return createUpdater({
    engine,
    packaged: isPackaged,
    appName,
    version,
    env: process.env,
    showMessageBox: desktop.showMessageBox,
  })
}

/**
 * Wraps `handle` to notice that an updated version works, which is proved once its page asks for
 * the session. Other calls may come from the bridge, which runs before the page and even without
 * it.
 */
export function withVersionProof(
  handle: Desktop['handle'],
  { version }: DesktopConfig,
  updates: OwnUpdates | null,
): Desktop['handle'] {
  if (!updates || updates.appPath === updates.installation) return handle
  let reported = false
  return (channel, answer) =>
    handle(channel, (caller, args) => {
      if (!reported && channel === CHANNELS.sessionGet) {
        reported = true
        reportVersionWorks(updates.versions, version)
      }
      return answer(caller, args)
    })
}
