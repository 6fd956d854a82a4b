import { spawnSync } from 'node:child_process'
import { existsSync, readFileSync } from 'node:fs'
import { join } from 'node:path'
import { findBrowser } from '../src/runtime/browser/find-browser.mjs'
import { makeFolder, projectFolder, run, stop } from './project.mjs'

/**
 * Prepares a machine that has only Node.js; on a prepared machine, this takes almost no time.
 * `tools` maps further required programs to their packages. Returns the programs that could not be
 * installed.
 */
export function setUp(tools = {}) {
  if (!nodeIsNewEnough()) {
    stop(
      `Please install the newest Node.js: version ${process.versions.node} cannot build the application.`,
    )
  }
  if (!packagesAreCurrent()) {
    makeFolder('node_modules')
    console.log('Installing the packages …')
    const installed = run('npm', ['ci', '--include=dev', '--no-audit', '--no-fund'])
    if (!installed) stop('The packages could not be installed.')
  }
  const browser = findBrowser() ?? installBrowser()
  // The tests drive the same browser as the application.
  process.env.CHROMIUM = browser

  const missing = Object.keys(tools).filter((tool) => !isInstalled(tool))
  return missing.length && installOnDebian(missing.map((tool) => tools[tool])) ? [] : missing
}

/**
 * Programs that give the walks their own key store and screen. Walks that need a missing program
 * are skipped.
 */
const WALK_TOOLS = {
  'dbus-run-session': 'dbus-daemon',
  'gnome-keyring-daemon': 'gnome-keyring',
  Xvfb: 'xvfb',
  openbox: 'openbox',
  xdotool: 'xdotool',
  zenity: 'zenity',
}

/** Installs everything that the tests need. */
export function setUpTests() {
  const missing = setUp(WALK_TOOLS)
  if (missing.length)
    console.log(`Not installed: ${missing.join(', ')}. Tests that need them are skipped.`)
}

const isInstalled = (tool) => spawnSync('which', [tool]).status === 0

/**
 * Whether package.json allows this version of Node.js. With any other, npm leaves out the programs
 * that build the application, and they would still be missing after an update of Node.js.
 */
function nodeIsNewEnough() {
  const { engines } = JSON.parse(readFileSync(join(projectFolder, 'package.json'), 'utf8'))
  const [major, minor] = process.versions.node.split('.').map(Number)
  // "^20.19.0" allows later versions of 20 only, ">=22.12.0" all later versions.
  return engines.node.split(' || ').some((range) => {
    const [firstMajor, firstMinor] = range.match(/\d+/g).map(Number)
    if (major === firstMajor) return minor >= firstMinor
    return major > firstMajor && range.startsWith('>=')
  })
}

/** Whether the installed packages match the lock file. */
function packagesAreCurrent() {
  const installed = readPackages('node_modules/.package-lock.json')
  // The folder may have been copied from a computer with another system.
  if (!Object.values(installed).every(runsHere)) return false
  return Object.entries(readPackages('package-lock.json')).every(([path, wanted]) => {
    if (wanted.link || !path.startsWith('node_modules/')) return true
    const found = installed[path]
    return found ? found.version === wanted.version : wanted.optional
  })
}

const runsHere = ({ os = [process.platform], cpu = [process.arch] }) =>
  os.includes(process.platform) && cpu.includes(process.arch)

function readPackages(file) {
  const path = join(projectFolder, file)
  return existsSync(path) ? JSON.parse(readFileSync(path, 'utf8')).packages : {}
}

function installBrowser() {
  if (installOnDebian(['chromium'])) {
    return findBrowser() ?? stop('Chromium was installed but cannot be found.')
  }
  return stop(
    'Please install Chromium, Google Chrome, Microsoft Edge or Brave: the application needs one of them for its window.',
  )
}

/**
 * False when the system is not Debian, when this user may not install packages, or when the
 * installation fails.
 */
function installOnDebian(packages) {
  if (!isDebian() || process.getuid() !== 0) return false
  console.log(`Installing ${packages.join(', ')} …`)
  return (
    runApt(['update', '--quiet']) &&
    runApt(['install', '--yes', '--no-install-recommends', ...packages])
  )
}

/** Ten minutes, with a try every five seconds. */
const LOCK_TRIES = 120

/**
 * Waits while another program installs packages, as the system's own updates do after the first
 * start. apt-get itself waits for only one of its three locks.
 */
function runApt(args, tries = LOCK_TRIES) {
  const { status, stderr } = spawnSync('apt-get', args, {
    stdio: ['inherit', 'inherit', 'pipe'],
    encoding: 'utf8',
    env: { ...process.env, LC_ALL: 'C' },
  })
  if (tries > 1 && stderr.includes('Could not get lock')) {
    if (tries === LOCK_TRIES) console.log('Waiting for another installation to finish …')
    spawnSync('sleep', ['5'])
    return runApt(args, tries - 1)
  }
  process.stderr.write(stderr)
  return status === 0
}

const isDebian = () =>
  existsSync('/etc/os-release') && /^ID=debian$/m.test(readFileSync('/etc/os-release', 'utf8'))
