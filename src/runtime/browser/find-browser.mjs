// Plain JavaScript: the set-up reads this file before anything is built.
import { accessSync, constants } from 'node:fs'
import { delimiter, join } from 'node:path'

// Chromium comes last: some systems have it only as a snap, or without the codecs for writing
// videos.
const COMMANDS = [
  'google-chrome',
  'google-chrome-stable',
  'microsoft-edge',
  'microsoft-edge-stable',
  'brave-browser',
  'brave',
  'chromium',
  'chromium-browser',
]

const MAC_APPS = ['Google Chrome', 'Chromium', 'Microsoft Edge', 'Brave Browser']

const WINDOWS_PROGRAMS = [
  'Google\\Chrome\\Application\\chrome.exe',
  'Chromium\\Application\\chrome.exe',
  'Microsoft\\Edge\\Application\\msedge.exe',
  'BraveSoftware\\Brave-Browser\\Application\\brave.exe',
]

/** The program file of a Chromium-family browser, or null when the machine has none. */
export function findBrowser(env = process.env, platform = process.platform, exists = isProgram) {
  if (env.CHROMIUM) return env.CHROMIUM
  return candidates(env, platform).find(exists) ?? null
}

/**
 * Resolves a start script, as on Debian, to the browser itself. The script takes 50 ms and loads
 * the machine's extensions, such as ad blockers, into the window.
 */
export function programBehind(command, exists = isProgram) {
  const program = command.replace(/^\/usr\/bin\/chromium$/, '/usr/lib/chromium/chromium')
  return exists(program) ? program : command
}

function candidates(env, platform) {
  if (platform === 'darwin') {
    return ['/Applications', join(env.HOME ?? '', 'Applications')].flatMap((folder) =>
      MAC_APPS.map((app) => `${folder}/${app}.app/Contents/MacOS/${app}`),
    )
  }
  if (platform === 'win32') {
    return [env.PROGRAMFILES, env['PROGRAMFILES(X86)'], env.LOCALAPPDATA]
      .filter(Boolean)
      .flatMap((folder) => WINDOWS_PROGRAMS.map((program) => `${folder}\\${program}`))
  }
  const folders = [...(env.PATH ?? '').split(delimiter), '/usr/bin', '/usr/local/bin', '/snap/bin']
  return COMMANDS.flatMap((command) => folders.map((folder) => join(folder, command)))
}

function isProgram(file) {
  try {
    accessSync(file, constants.X_OK)
    return true
  } catch {
    return false
  }
}
