// Plain JavaScript: the start command reads this file before anything is built.
import { spawn } from 'node:child_process'
import { findBrowser } from './find-browser.mjs'
import { isRoot, machineFlags } from './machine-flags.mjs'

const NO_BROWSER_OPENED = 'No browser opened on this computer.'

/**
 * An opener that fails has ended by then. One that still runs is the browser itself, since some
 * systems start it in place of the opener.
 */
const FAILS_WITHIN_MS = 3000

/** Opens a web address in a browser. Fails when none opened. */
export async function openAddress(url, { env = process.env, root = isRoot() } = {}) {
  for (const command of waysToOpen(url, env, root)) {
    if (await opens(command, env)) return
  }
  throw new Error(NO_BROWSER_OPENED)
}

/** The system's own way comes first. The browser that shows the window can open pages as well. */
function waysToOpen(url, env, root) {
  const browser = findBrowser(env)
  const ownBrowser = browser ? [[browser, ...machineFlags(root), url]] : []
  if (process.platform === 'darwin') return [['open', url], ...ownBrowser]
  if (process.platform === 'win32') {
    return [['rundll32', 'url.dll,FileProtocolHandler', url], ...ownBrowser]
  }
  // Without the right flags most browsers refuse root, and many desktops do not report it.
  return root ? [...ownBrowser, ['xdg-open', url]] : [['xdg-open', url], ...ownBrowser]
}

function opens([program, ...args], env) {
  return new Promise((resolve) => {
    // The browser outlives this process.
    const opener = spawn(program, args, { env, stdio: 'ignore', detached: true })
    opener.unref()
    const timer = setTimeout(resolve, FAILS_WITHIN_MS, true)
    function settle(opened) {
      clearTimeout(timer)
      resolve(opened)
    }
    opener.on('error', () => settle(false))
    opener.on('exit', (code) => settle(code === 0))
  })
}
