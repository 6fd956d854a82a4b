import { existsSync, readFileSync } from 'node:fs'
import { join } from 'node:path'
import { fileURLToPath } from 'node:url'
import { missingForWindow } from '../runtime/browser/launch-browser.ts'
import { ComputerError } from '../runtime/computer-error.ts'
import { dataFolder } from '../runtime/data-folder.ts'
import { startDesktop } from '../runtime/desktop.ts'
import type { Desktop } from '../runtime/runtime.ts'
import { claimFolder } from '../runtime/single-instance.ts'
import { readBundledConfig, resolveDesktopConfig } from './config.ts'
import { log } from './log.ts'
import { messageOf } from './message-of.ts'
import { reportFatalError } from './report-fatal-error.ts'
import { openInstalledVersions } from './updates/installed-versions.ts'
import { ENV_INSTALLATION, EXIT_COMPUTER, runNewerVersion } from './updates/start-version.ts'
import { WINDOW_SIZE } from './window.ts'

const appPath = fileURLToPath(new URL('../..', import.meta.url))
// An installed application comes without its sources.
const packaged = !existsSync(join(appPath, 'src'))
const { env } = process
/**
 * The folder that the operator installed. Updates run from other folders but read their settings
 * here.
 */
const installation = env[ENV_INSTALLATION] ?? appPath
const { version } = JSON.parse(readFileSync(join(appPath, 'package.json'), 'utf8'))

async function run() {
  const bundled = packaged ? readBundledConfig(installation, log) : null
  const config = resolveDesktopConfig({ env, packaged, version, bundled, log })
  const dataDir = config.userDataDir ?? dataFolder(config.appName)
  const headless = !packaged && env.PLIVAN_HEADLESS === '1'

  const versions = packaged ? openInstalledVersions(dataDir) : null
  // Without a browser or a display, a newer version could not prove that it works.
  if (versions && installation === appPath && !missingForWindow(headless)) {
    if (await runNewerVersion(versions, installation, version)) return
  }

  let starting: Promise<Desktop> | undefined
  const first = await claimFolder(dataDir, () => starting?.then(({ focus }) => focus()))
  if (!first) {
    log.info(
      'The application is already running, and its window is now in front. To start it with other settings, close it first',
    )
    return
  }

  const devServer = packaged ? undefined : env.PLIVAN_PAGE_SERVER
  const built = (name: string) => join(appPath, 'dist', name)
  starting = startDesktop({
    id: 'zorvel-marketing',
    name: config.appName,
    version,
    // Shown in notices, and as the title until the page has its own.
    host: 'zorvel-marketing.localhost',
    dataDir,
    size: WINDOW_SIZE,
    page: devServer ? { devServer } : { folder: built('renderer') },
    scripts: { page: built('bridge/bridge.js'), layer: built('layer/layer.js') },
    automated: config.e2eSaveDir !== null,
    headless,
  })
  // The services load while the browser starts. `start` handles a failure of the browser; until
  // then it must not count as unhandled.
  starting.catch(() => {})
  const { start } = await import('./start.ts')
  const updates = versions && { versions, appPath, installation }
  await start({ config, dataDir, starting, updates })
}

// An unhandled rejection must not close the window.
process.on('unhandledRejection', (error) => {
  log.error('A failure was not handled', { error: messageOf(error) })
})

run().then(
  () => process.exit(),
  async (error: unknown) => {
    await reportFatalError(error)
    process.exit(error instanceof ComputerError ? EXIT_COMPUTER : 1)
  },
)
