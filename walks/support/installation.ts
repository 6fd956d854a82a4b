import { execFileSync } from 'node:child_process'
import { mkdir, mkdtemp, rm, writeFile } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { attachToWindow, forgetWindow } from './attach-to-window.ts'
import { makeDrivenBrowser } from './driven-browser.ts'
import { startProgram } from './program.ts'

export type Installation = Awaited<ReturnType<typeof createInstallation>>

/** Packs versions of the application, and unpacks one as on a separate machine. */
export async function createInstallation() {
  const folder = await mkdtemp(join(tmpdir(), 'zorvel-installation-'))
  const dataDir = join(folder, 'data')
  await mkdir(dataDir)
  const browser = await makeDrivenBrowser(folder, '--headless=new')
  const windows: { close: () => Promise<void> }[] = []

  return {
    updates: join(dataDir, 'updates'),

    /** Packs the current build as a release of the given version. */
    pack(version: string) {
      const out = join(folder, version)
      const env = { ...process.env, PLIVAN_RELEASE_KEY_FILE: join(folder, 'key.pem') }
      const options = ['--version', version, '--out', out]
      execFileSync('node', ['scripts/package/make-release.mjs', ...options], { env })
      return out
    },

    unpack(release: string) {
      execFileSync('sh', ['-c', 'tar -xzf "$0"/*.tar.gz -C "$1"', release, folder])
    },

    /** Writes the settings file, as the person who installs the application would. */
    configure: (settings: Record<string, string>) =>
      writeFile(join(folder, 'zorvel-marketing/resources/config.json'), JSON.stringify(settings)),

    start: async (settings: Record<string, string> = {}) =>
      startProgram(join(folder, 'zorvel-marketing/zorvel-marketing'), [], {
        DISPLAY: ':0',
        DBUS_SESSION_BUS_ADDRESS: 'disabled:',
        PLIVAN_USER_DATA_DIR: dataDir,
        ...settings,
        CHROMIUM: browser,
      }),

    async window() {
      const window = await attachToWindow(dataDir)
      windows.push(window)
      return window
    },

    /** Call this before a restart, so that the walk does not attach to the old window. */
    forgetWindow: () => forgetWindow(dataDir),

    async remove() {
      await windows
        .at(-1)
        ?.close()
        .catch(() => {})
      await rm(folder, { recursive: true, force: true, maxRetries: 10 })
    },
  }
}
