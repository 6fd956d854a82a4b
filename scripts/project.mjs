import { spawnSync } from 'node:child_process'
import { fileURLToPath } from 'node:url'

export const projectFolder = fileURLToPath(new URL('..', import.meta.url))

/** Runs a program in the project's folder and shows what it says. True when it went well. */
export function run(command, args, env = {}) {
  const options = {
    cwd: projectFolder,
    stdio: 'inherit',
    env: { ...process.env, ...env },
    // npm is a script on Windows, and only a shell starts those.
    shell: process.platform === 'win32',
  }
  return spawnSync(command, args, options).status === 0
}

/** Ends everything with one sentence for whoever started it. */
export function stop(sentence) {
  console.error(sentence)
  process.exit(1)
}
