// Plain JavaScript: the start command reads this file before anything is built.
import { execFile, spawn } from 'node:child_process'
import { basename } from 'node:path'
import { findBrowser } from './find-browser.mjs'
import { isRoot, machineFlags } from './machine-flags.mjs'

const NO_BROWSER_OPENED = 'No browser could be opened on this computer.'

/**
 * A failing opener exits within this time. One that still runs is the browser itself, which some
 * systems start in the opener's process.
 */
const FAILS_WITHIN_MS = 3000

const DEFAULT_MAC_APP = `ObjC.import('AppKit')
  const page = $.NSURL.URLWithString('https://localhost')
  $.NSWorkspace.sharedWorkspace.URLForApplicationToOpenURL(page).lastPathComponent.js`

/** Opens a web address in a browser. Fails when none opened. */
export async function openAddress(
  url,
  { env = process.env, root = isRoot(), platform = process.platform } = {},
) {
  for (const command of await waysToOpen(url, env, root, platform)) {
    if (await opens(command, env)) return
  }
  throw new Error(NO_BROWSER_OPENED)
}

/**
 * The commands to try, in order. The system's own usually comes first; the browser that shows the
 * window can open pages too.
 */
async function waysToOpen(url, env, root, platform) {
  const browser = findBrowser(env, platform)
  const ownBrowser = browser ? [[browser, ...machineFlags(root), url]] : []
  if (platform === 'darwin') {
    // macOS gives the page to a running process of the default browser, which may be the one that
    // shows the window. A new process has the operator's own settings, and passes the page to their
    // browser if that is running.
    const app = browser?.match(/^.+?\.app(?=\/)/)?.[0]
    const showsWindow = app && [basename(app), ''].includes(await defaultMacApp(env))
    return [showsWindow ? ['open', '-n', '-a', app, '--args', url] : ['open', url], ...ownBrowser]
  }
  if (platform === 'win32') {
    return [['rundll32', 'url.dll,FileProtocolHandler', url], ...ownBrowser]
  }
  // Without the right flags most browsers refuse to run as root, and many desktops do not report
  // that.
  return root ? [...ownBrowser, ['xdg-open', url]] : [['xdg-open', url], ...ownBrowser]
}

/** The name of the default browser, such as "Safari.app", or an empty string if it is unknown. */
const defaultMacApp = (env) =>
  new Promise((resolve) => {
    const script = ['-l', 'JavaScript', '-e', DEFAULT_MAC_APP]
    execFile('osascript', script, { env, timeout: FAILS_WITHIN_MS }, (error, said) =>
      resolve(error ? '' : said.trim()),
    )
  })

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
