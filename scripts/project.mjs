import { spawnSync } from 'node:child_process'
import { accessSync, constants, mkdirSync } from 'node:fs'
import { join } from 'node:path'
import { fileURLToPath } from 'node:url'

export const projectFolder = fileURLToPath(new URL('..', import.meta.url))

/** Runs a program in the project's folder and shows what it says. True when it went well. */
export function run(command, args, env = {}) {
  const options = { cwd: projectFolder, stdio: 'inherit', env: { ...process.env, ...env } }
  if (process.platform !== 'win32') return spawnSync(command, args, options).status === 0
  // npm is a script on Windows, and only a shell starts those. Without quotes it splits at blanks.
  const line = [command, ...args.map((arg) => `"${arg}"`)].join(' ')
  return spawnSync(line, { ...options, shell: true }).status === 0
}

/** Makes a folder of the project, or says how to get one back that a start with sudo has made. */
export function makeFolder(name) {
  const folder = join(projectFolder, name)
  try {
    mkdirSync(folder, { recursive: true })
    accessSync(folder, constants.W_OK)
  } catch ({ code }) {
    // Windows, write-protected disks and a Mac's own guard of folders have other codes.
    const isOthers = code === 'EACCES'
    const advice = isOthers ? ` To get access, run: sudo chown -R $USER "${projectFolder}"` : ''
    stop(`Cannot write to ${folder}.${advice}`)
  }
}

/** Ends everything with one sentence for whoever started it. */
export function stop(sentence) {
  console.error(sentence)
  process.exit(1)
}
