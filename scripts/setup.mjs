import { existsSync, readFileSync } from 'node:fs'
import { join } from 'node:path'
import { findBrowser } from '../src/runtime/find-browser.mjs'
import { projectFolder, run, stop } from './project.mjs'

/** Makes a new machine ready, Node.js given. Costs next to nothing when it is. */
export function setUp() {
  if (!packagesAreCurrent()) {
    console.log('Installing the packages …')
    if (!run('npm', ['ci', '--no-audit', '--no-fund'])) stop('The packages could not be installed.')
  }
  const browser = findBrowser() ?? installBrowser()
  // The tests drive the same browser as the application.
  process.env.CHROMIUM = browser
}

/** Whether everything that the lock file asks for is installed as it says. */
function packagesAreCurrent() {
  const installed = readPackages('node_modules/.package-lock.json')
  return Object.entries(readPackages('package-lock.json')).every(([path, wanted]) => {
    if (wanted.link || !path.startsWith('node_modules/')) return true
    const found = installed[path]
    return found ? found.version === wanted.version : wanted.optional
  })
}

function readPackages(file) {
  const path = join(projectFolder, file)
  return existsSync(path) ? JSON.parse(readFileSync(path, 'utf8')).packages : {}
}

function installBrowser() {
  if (isDebian() && process.getuid() === 0) {
    console.log('Installing the browser that shows the window …')
    const installed =
      run('apt-get', ['update', '--quiet']) && run('apt-get', ['install', '--yes', 'chromium'])
    if (installed) return findBrowser() ?? stop('Chromium was installed, but cannot be found.')
  }
  return stop(
    'Please install Chromium, Google Chrome, Microsoft Edge or Brave: the application opens its window with it.',
  )
}

const isDebian = () =>
  existsSync('/etc/os-release') && /^ID=debian$/m.test(readFileSync('/etc/os-release', 'utf8'))
