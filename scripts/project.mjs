import { spawnSync } from 'node:child_process'
import { accessSync, constants, mkdirSync } from 'node:fs'
import { join } from 'node:path'
import { fileURLToPath } from 'node:url'

export const projectFolder = fileURLToPath(new URL('..', import.meta.url))

/** Runs a program in the project's folder and shows its output. Returns true when it succeeds. */
export function run(command, args, env = {}) {
  const options = { cwd: projectFolder, stdio: 'inherit', env: { ...process.env, ...env } }
  if (process.platform !== 'win32') return spawnSync(command, args, options).status === 0
  // On Windows, npm is a script, which only a shell can start. The quotes keep an argument with
  // spaces in one piece.
  const line = [command, ...args.map((arg) => `"${arg}"`)].join(' ')
  return spawnSync(line, { ...options, shell: true }).status === 0
}

/**
 * Creates a folder in the project. If it belongs to root after a start with sudo, explains how to
 * regain access.
 */
export function makeFolder(name) {
  const folder = join(projectFolder, name)
  try {
    mkdirSync(folder, { recursive: true })
    accessSync(folder, constants.W_OK)
  } catch ({ code }) {
    // Windows, write-protected disks and folders that macOS protects fail with other codes.
    const isOthers = code === 'EACCES'
    const advice = isOthers ? ` To get access, run: sudo chown -R $USER "${projectFolder}"` : ''
    stop(`Cannot write to ${folder}.${advice}`)
  }
}

/** Prints an error message and ends the process. */
export function stop(sentence) {
  console.error(sentence)
  process.exit(1)
}
